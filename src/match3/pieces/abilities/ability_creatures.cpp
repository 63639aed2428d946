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
std::vector<Board*> ChooseOwlTargets(const Cells& field) {
    constexpr size_t kOwls = 3;

    std::vector<Board*> cells;
    for (Board* cell : field) {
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
    constexpr float kFuseSeconds = 0.3f;
    constexpr float kRingPause = 0.15f;
    constexpr int kWholeField = 7;
    const Vec3 middle = board->GetBoardPos() + Vec3(kCellSize, -kCellSize, 0) * 0.5f;

    const ActivityHold matching = Level().match->HoldMatching();
    Level().effects->BombBigEffect(middle);
    co_await Seconds(kFuseSeconds);

    Invoke(complete);
    Level().effects->Play(BoardEffect::RainBowX2Effect, middle);
    Pieces().IsCakeAbility = true;
    for (int distance = 1; distance <= kWholeField; ++distance) {
        std::vector<Board*> ring = board->GetBoardAround2X2(distance, true);
        std::erase_if(ring, [](const Board* cell) { return cell->m_IsCakeBoard; });
        HitRing(ring, board, ItemType::None);
        co_await Seconds(kRingPause);
    }

    Pieces().IsCakeAbility = false;
}

void AbilityManager::Ability_JellyMon(Board* board, int range, Completion complete) {
    StartRoutine(Co_Ability_JellyMon(board, range, std::move(complete)));
}

Routine AbilityManager::Co_Ability_JellyMon(Board* board, int range, Completion complete) {
    MatchManager* match = Level().match;

    const ActivityHold matching = match->HoldMatching();
    Level().effects->Play(BoardEffect::SmokeEffect, board->GetBoardPos());
    StartRoutine(Co_Shake(0.05f));
    PlayLevelSound(LevelClip::Bomb);

    // A mystery could turn into a block, so the monster replaces it without opening it.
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
        co_await Until([board] { return !board->IsPieceBursting(); });
        Invoke(complete);
    }

    match->EnsureMatching();
}

void AbilityManager::Ability_Ghost(Board* board, Completion complete, Board* partner) {
    StartRoutine(Co_Ability_Ghost(board, std::move(complete), partner));
}

Routine AbilityManager::Co_Ability_Ghost(Board* board, Completion complete, Board* partner) {
    constexpr float kRiseSeconds = 0.19f;
    constexpr float kCallSeconds = 1.11f;
    constexpr float kOwlPause = 0.1f;
    constexpr float kOwlFlightSeconds = 0.5f;
    constexpr float kAfterLastOwl = 1;

    MatchManager* match = Level().match;
    Item* piece = board->Piece();
    const Ref<GhostItem> ghost = dynamic_cast<GhostItem*>(piece);

    const ActivityHold matching = match->HoldMatching();
    if (partner) {
        ComboHit(partner);
    }
    ghost->SetBrustSprite();
    if (match->hints.FocusContainsItem(ItemType::Ghost)) {
        match->hints.FocusInit();
    }
    ghost->Owner()->position.z -= 2.5f;
    TweenScale(ghost->Owner(), 2, 0.3f).SetEase(Ease::OutBack);
    co_await Seconds(kRiseSeconds);

    ghost->StartSound();
    ghost->Animation_play();
    co_await Seconds(kCallSeconds);

    const std::vector<Board*> targets = ChooseOwlTargets(match->m_ListBoard);
    for (Board* target : targets) {
        if (board->m_IsJamBoard) {
            target->JamPanelCreate();
        }
        PlayLevelSound(LevelClip::Lightning);
        Level().effects->OwlEffect(ghost->Owner(), target, kOwlFlightSeconds);
        co_await Seconds(kOwlPause);
    }
    TweenScale(ghost->Owner(), 0, 0.3f).SetDelay(0.7f).SetEase(Ease::InBack);
    co_await Seconds(kAfterLastOwl);

    Invoke(complete);
    ghost->InitSprite();
}

} // namespace plum
