// The cake, the jelly monster and the ghost.

#include "engine/base/random.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/abilities/cell_hits.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_kinds.h"

namespace plum {

namespace {

/// Up to three cells with a plain piece.
std::vector<Board*> ChooseOwlTargets() {
    constexpr size_t kOwls = 3;

    std::vector<Board*> cells;
    for (Board* cell : MatchManager::Instance()->m_ListBoard) {
        if (cell->Holds(ItemType::Normal)) {
            cells.push_back(cell);
        }
    }
    if (cells.size() > kOwls) {
        RulesRandom().Shuffle(cells);
        cells.resize(kOwls);
    }
    return cells;
}

} // namespace

void AbilityManager::Ability_CakePanel(Board* board, Completion complete) {
    StartRoutine(Co_Ability_CakePanel(board, std::move(complete)));
}

Routine AbilityManager::Co_Ability_CakePanel(Board* board, Completion complete) {
    constexpr int kWholeField = 7;
    const Vec3 middle = board->GetBoardPos() + Vec3(kCellSize, -kCellSize, 0) * 0.5f;

    const ActivityHold matching = MatchManager::Instance()->HoldMatching();
    EffectManager::Instance()->BombBigEffect(middle);
    co_await Seconds(0.3f);

    Invoke(complete);
    EffectManager::Instance()->Play(BoardEffect::RainBowX2Effect, middle);
    Pieces().IsCakeAbility = true;
    for (int distance = 1; distance <= kWholeField; ++distance) {
        std::vector<Board*> ring = board->GetBoardAround2X2(distance, true);
        std::erase_if(ring, [](const Board* cell) { return cell->m_IsCakeBoard; });
        HitRing(ring, board, ItemType::None);
        co_await Seconds(0.15f);
    }

    Pieces().IsCakeAbility = false;
}

void AbilityManager::Ability_JellyMon(Board* board, int range, Completion complete) {
    StartRoutine(Co_Ability_JellyMon(board, range, std::move(complete)));
}

Routine AbilityManager::Co_Ability_JellyMon(Board* board, int range, Completion complete) {
    MatchManager* match = MatchManager::Instance();

    const ActivityHold matching = match->HoldMatching();
    EffectManager::Instance()->Play(BoardEffect::SmokeEffect, board->GetBoardPos());
    StartRoutine(Co_Shake(0.05f));
    PlayLevelSound("bomb");

    // A mystery would turn into something that the monster cannot stand on, so it is sat on unopened.
    const bool sitsAtOnce = board->IsItemHaveNextItem();
    if (sitsAtOnce) {
        Invoke(complete);
    } else {
        AreaHit(board);
    }
    for (const std::vector<Board*>& ring : RingsAround(board, range)) {
        HitRing(ring, board, ItemType::None);
    }
    if (!sitsAtOnce) {
        co_await Until([board] { return !board->m_ItemBrusting; });
        Invoke(complete);
    }

    match->EnsureMatching();
}

void AbilityManager::Ability_Ghost(Board* board, Completion complete, bool iscombine) {
    StartRoutine(Co_Ability_Ghost(board, std::move(complete), iscombine));
}

Routine AbilityManager::Co_Ability_Ghost(Board* board, Completion complete, bool iscombine) {
    MatchManager* match = MatchManager::Instance();
    Item* piece = board->m_Item;
    const Ref<GhostItem> ghost = dynamic_cast<GhostItem*>(piece);

    const ActivityHold matching = match->HoldMatching();
    if (iscombine) {
        ComboHit(PartnerCell(board));
    }
    ghost->SetBrustSprite();
    if (match->FocusContainsItem(ItemType::Ghost)) {
        match->FocusInit();
    }
    ghost->Owner()->position.z -= 2.5f;
    TweenScale(ghost->Owner(), 2, 0.3f).SetEase(Ease::OutBack);
    co_await Seconds(0.19f);

    ghost->StartSound();
    ghost->Animation_play();
    co_await Seconds(1.11f);

    const std::vector<Board*> targets = ChooseOwlTargets();
    for (Board* target : targets) {
        if (board->m_IsJamBoard) {
            target->JamPanelCreate();
        }
        PlayLevelSound("lightning");
        EffectManager::Instance()->OwlEffect(ghost->Owner(), target, 0.5f);
        co_await Seconds(0.1f);
    }
    TweenScale(ghost->Owner(), 0, 0.3f).SetDelay(0.7f).SetEase(Ease::InBack);
    co_await Seconds(1);

    Invoke(complete);
    ghost->InitSprite();
}

} // namespace plum
