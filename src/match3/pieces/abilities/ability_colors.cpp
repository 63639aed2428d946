// The colour bomb, its pairs, and the three boosters.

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

/// Whether a colour bomb that was swapped with a piece of kind `type` changes `piece` into one.
bool IsChangedInto(ItemType piece, ItemType type) {
    return piece == ItemType::Normal || piece == type ||
           (type == ItemType::Line_X && piece == ItemType::Line_Y);
}

} // namespace

void AbilityManager::Ability_Rainbow(Board* board, Completion complete) {
    const ColorType color = RulesRandom().Pick(MatchManager::Instance()->m_AppearColor);
    StartRoutine(Co_Ability_RainBowColorBrust(board, color, std::move(complete)));
}

void AbilityManager::Ability_RainbowNormal(Board* board, Completion complete) {
    const ColorType color = PartnerCell(board)->m_Item->m_Color;
    StartRoutine(Co_Ability_RainBowColorBrust(board, color, std::move(complete)));
}

Routine AbilityManager::Co_Ability_RainBowColorBrust(Board* board, ColorType color, Completion complete) {
    Item* bomb = board->m_Item;
    co_await ColorSweep(dynamic_cast<RainbowItem*>(bomb), board, color, true);
    Invoke(complete);
}

Routine AbilityManager::ColorSweep(Ref<RainbowItem> bomb, Board* board, ColorType color, bool skipBursting) {
    constexpr float kSpinUpTime = 0.6f;
    constexpr float kTopSpinSpeed = 59;

    bomb->Owner()->position.z -= 2;
    bomb->SetCharged(true);
    bomb->SpinUp(kTopSpinSpeed, kSpinUpTime);
    TweenScale(bomb->Owner(), 2.5f, 0.3f).SetEase(Ease::OutBack);
    PlayLevelSound("line_ready");
    co_await Seconds(kSpinUpTime);

    for (Board* cell : MatchManager::Instance()->m_ListBoard) {
        Item* target = cell->m_Item;
        if (!target || target->m_Color != color || (skipBursting && cell->m_ItemBrusting)) {
            continue;
        }

        PlainHit(cell, 0.8f);
        PlayLevelSound("lightning");
        EffectManager::Instance()->RainbowEffect(bomb->Owner(), target, 0.5f);
        co_await Seconds(0.05f);

        if (board->m_IsJamBoard) {
            cell->JamPanelCreate(0.15f);
        }
    }
    co_await Seconds(0.85f);

    Sequence(bomb->Owner())
        .Append(TweenScale(bomb->Owner(), 3, 0.2f))
        .Append(TweenScale(bomb->Owner(), 0, 0.2f).SetEase(Ease::InQuad));
    co_await Seconds(0.4f);

    EffectManager::Instance()->CashItemEffect(bomb->Owner()->WorldPosition());
}

void AbilityManager::Ability_RainbowButterfly(Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(board, ItemType::Butterfly));
}

void AbilityManager::Ability_RainbowLine(Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(board, ItemType::Line_X));
}

void AbilityManager::Ability_RainbowCross(Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(board, ItemType::Line_C));
}

void AbilityManager::Ability_RainbowBomb(Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(board, ItemType::Bomb));
}

Routine AbilityManager::Co_Ability_RainBowChangeItem(Board* board, ItemType type) {
    MatchManager* match = MatchManager::Instance();
    const Board* center = Pieces().Swap_B->m_Board;
    const ColorType color = PartnerCell(board)->m_Item->m_Color;

    const ActivityHold matching = match->HoldMatching();
    EffectManager::Instance()->CashItemEffect(center->GetBoardPos());

    std::vector<Ref<Item>> changed;
    for (Board* cell : match->m_ListBoard) {
        const Item* old = cell->m_Item;
        if (!old || cell->m_ItemBrusting || old->m_Color != color || !IsChangedInto(old->m_ItemType, type)) {
            continue;
        }

        PlayLevelSound("tm");
        const bool upright = type == ItemType::Line_X && RulesRandom().Chance(0.5f);
        changed.emplace_back(cell->GenItem(upright ? ItemType::Line_Y : type, color));
        EffectManager::Instance()->ItemChangeEffect(cell->GetBoardPos());
        if (center->m_IsJamBoard) {
            cell->JamPanelCreate();
        }
        co_await Seconds(0.07f);
    }

    for (const Ref<Item>& piece : changed) {
        TweenScale(piece->Owner(), 1.3f, 0.4f).SetLoops(2, Loop::Yoyo);
    }
    co_await Seconds(0.6f);

    float delay = 0;
    for (const Ref<Item>& piece : changed) {
        KillTweens(piece->Owner());
        PlainHit(piece->m_Board, delay);
        delay += Item::SerialBrustDelay;
    }
}

void AbilityManager::Ability_RainbowRainbow(Board* board, Completion complete) {
    StartRoutine(Co_Ability_RainbowRainbow(board, std::move(complete)));
}

Routine AbilityManager::Co_Ability_RainbowRainbow(Board* board, Completion complete) {
    constexpr int kWholeField = 8;

    Item* touched = Pieces().Swap_A;
    Board* center = Pieces().Swap_B->m_Board;
    Board* partner = PartnerCell(board);

    const ActivityHold matching = MatchManager::Instance()->HoldMatching();
    PlayLevelSound("rainbow_rainbow");
    co_await SwellAndFlash(touched, partner);

    EffectManager::Instance()->Play(BoardEffect::RainBowX2Effect, partner->GetBoardPos());
    Invoke(complete);
    RemovePair();
    co_await StartRoutine(Wave(RingsAround(center, kWholeField), center, ItemType::None, 0.1f));
}

Routine AbilityManager::Hammer(Board* board, Completion complete) {
    PlayLevelSound("bomb");
    StartRoutine(Co_Shake(0.02f));
    PlainHit(board);
    Invoke(complete);
    co_await NextFrame();
}

Routine AbilityManager::CrossBomb(Board* board, Completion complete) {
    PlayLevelSound("bomb2");
    StartRoutine(Co_Shake(0.05f));
    PlainHit(board);
    Ability_LineX(board, ColorType::None);
    Ability_LineY(board, ColorType::None);
    Invoke(complete);
    co_await NextFrame();
}

Routine AbilityManager::ColorThunder(Board* board, Completion complete) {
    // A swap made since the player took aim may have emptied the cell: the next piece to land in it decides.
    const auto hasColor = [board] { return board->m_Item && board->m_Item->m_Color != ColorType::None; };
    while (!hasColor() && MatchManager::Instance()->m_StepType != StepType::Wait) {
        co_await NextFrame();
    }
    if (!hasColor()) {
        Invoke(complete);
        co_return;
    }

    const ActivityHold endOfMove = MatchManager::Instance()->HoldEndOfMove();
    const ColorType color = board->m_Item->m_Color;
    const Ref<RainbowItem> bomb =
        dynamic_cast<RainbowItem*>(board->CreateItem(ItemType::Rainbow, ColorType::None));

    EffectManager::Instance()->CashItemEffect(board->GetBoardPos());
    co_await ColorSweep(bomb, board, color, false);

    Invoke(complete);
    bomb->Destroy();
}

} // namespace plum
