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
    const ColorType color = RulesRandom().Pick(Level().match->m_AppearColor);
    StartRoutine(Co_Ability_RainBowColorBrust(board, color, std::move(complete)));
}

void AbilityManager::Ability_RainbowNormal(SwappedPair pair, Board* board, Completion complete) {
    const ColorType color = pair.OtherThan(board)->Piece()->m_Color;
    StartRoutine(Co_Ability_RainBowColorBrust(board, color, std::move(complete)));
}

Routine AbilityManager::Co_Ability_RainBowColorBrust(Board* board, ColorType color, Completion complete) {
    Item* bomb = board->Piece();
    co_await ColorSweep(dynamic_cast<RainbowItem*>(bomb), board, color, true);
    Invoke(complete);
}

Routine AbilityManager::ColorSweep(Ref<RainbowItem> bomb, Board* board, ColorType color, bool skipBursting) {
    constexpr float kBoltPause = 0.05f;
    constexpr float kBoltSeconds = 0.5f;
    constexpr float kHitDelay = 0.8f;
    constexpr float kJamDelay = 0.15f;
    constexpr float kAfterLastBolt = 0.85f;
    constexpr float kVanishSeconds = 0.4f;
    constexpr float kSpinUpTime = 0.6f;
    constexpr float kTopSpinSpeed = 59;

    bomb->Owner()->position.z -= 2;
    bomb->SetCharged(true);
    bomb->SpinUp(kTopSpinSpeed, kSpinUpTime);
    TweenScale(bomb->Owner(), 2.5f, 0.3f).SetEase(Ease::OutBack);
    PlayLevelSound(LevelClip::WindUp);
    co_await Seconds(kSpinUpTime);

    for (Board* cell : Level().match->m_ListBoard) {
        Item* target = cell->Piece();
        if (!target || target->m_Color != color || (skipBursting && cell->IsPieceBursting())) {
            continue;
        }

        PlainHit(cell, kHitDelay);
        PlayLevelSound(LevelClip::Lightning);
        Level().effects->RainbowEffect(bomb->Owner(), target, kBoltSeconds);
        co_await Seconds(kBoltPause);

        if (board->m_IsJamBoard) {
            cell->JamPanelCreate(kJamDelay);
        }
    }
    co_await Seconds(kAfterLastBolt);

    Sequence(bomb->Owner())
        .Append(TweenScale(bomb->Owner(), 3, kVanishSeconds / 2))
        .Append(TweenScale(bomb->Owner(), 0, kVanishSeconds / 2).SetEase(Ease::InQuad));
    co_await Seconds(kVanishSeconds);

    Level().effects->CashItemEffect(bomb->Owner()->WorldPosition());
}

void AbilityManager::Ability_RainbowButterfly(SwappedPair pair, Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(pair, board, ItemType::Butterfly));
}

void AbilityManager::Ability_RainbowLine(SwappedPair pair, Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(pair, board, ItemType::Line_X));
}

void AbilityManager::Ability_RainbowCross(SwappedPair pair, Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(pair, board, ItemType::Line_C));
}

void AbilityManager::Ability_RainbowBomb(SwappedPair pair, Board* board) {
    StartRoutine(Co_Ability_RainBowChangeItem(pair, board, ItemType::Bomb));
}

Routine AbilityManager::Co_Ability_RainBowChangeItem(SwappedPair pair, Board* board, ItemType type) {
    constexpr float kChangePause = 0.07f;
    constexpr float kPauseBeforeFiring = 0.6f;

    MatchManager* match = Level().match;
    const Board* center = pair.target;
    const ColorType color = pair.OtherThan(board)->Piece()->m_Color;

    const ActivityHold matching = match->HoldMatching();
    Level().effects->CashItemEffect(center->GetBoardPos());

    std::vector<Ref<Item>> changed;
    for (Board* cell : match->m_ListBoard) {
        const Item* old = cell->Piece();
        if (!old || cell->IsPieceBursting() || old->m_Color != color ||
            !IsChangedInto(old->m_ItemType, type)) {
            continue;
        }

        PlayLevelSound(LevelClip::PieceChange);
        const bool upright = type == ItemType::Line_X && RulesRandom().Chance(0.5f);
        changed.emplace_back(cell->GenItem(upright ? ItemType::Line_Y : type, color));
        Level().effects->ItemChangeEffect(cell->GetBoardPos());
        if (center->m_IsJamBoard) {
            cell->JamPanelCreate();
        }
        co_await Seconds(kChangePause);
    }

    for (const Ref<Item>& piece : changed) {
        TweenScale(piece->Owner(), 1.3f, 0.4f).SetLoops(2, Loop::Yoyo);
    }
    co_await Seconds(kPauseBeforeFiring);

    float delay = 0;
    for (const Ref<Item>& piece : changed) {
        PlainHit(piece->m_Board, delay);
        delay += Item::SerialBrustDelay;
    }
}

void AbilityManager::Ability_RainbowRainbow(SwappedPair pair, Board* board, Completion complete) {
    StartRoutine(Co_Ability_RainbowRainbow(pair, board, std::move(complete)));
}

Routine AbilityManager::Co_Ability_RainbowRainbow(SwappedPair pair, Board* board, Completion complete) {
    constexpr float kRingPause = 0.1f;
    constexpr int kWholeField = 8;

    Item* touched = pair.touched->Piece();
    Board* center = pair.target;
    Board* partner = pair.OtherThan(board);

    const ActivityHold matching = Level().match->HoldMatching();
    PlayLevelSound(LevelClip::BigBlastWindUp);
    co_await SwellAndFlash(touched, partner);

    Level().effects->Play(BoardEffect::RainBowX2Effect, partner->GetBoardPos());
    Invoke(complete);
    RemovePair(pair);
    co_await StartRoutine(Wave(RingsAround(center, kWholeField), center, ItemType::None, kRingPause));
}

Routine AbilityManager::Hammer(Board* board, Completion complete) {
    PlayLevelSound(LevelClip::Bomb);
    StartRoutine(Co_Shake(0.02f));
    PlainHit(board);
    Invoke(complete);
    co_await NextFrame();
}

Routine AbilityManager::CrossBomb(Board* board, Completion complete) {
    PlayLevelSound(LevelClip::CrossBomb);
    StartRoutine(Co_Shake(0.05f));
    PlainHit(board);
    Ability_LineX(board, ColorType::None);
    Ability_LineY(board, ColorType::None);
    Invoke(complete);
    co_await NextFrame();
}

Routine AbilityManager::ColorThunder(Board* board, Completion complete) {
    // A swap may have emptied the cell since the player touched it. The next piece that lands there then
    // gives the colour.
    const auto hasColor = [board] { return board->Piece() && board->Piece()->m_Color != ColorType::None; };
    while (!hasColor() && Level().match->m_StepType != StepType::Wait) {
        co_await NextFrame();
    }
    if (!hasColor()) {
        Invoke(complete);
        co_return;
    }

    const ActivityHold endOfMove = Level().match->HoldEndOfMove();
    const ColorType color = board->Piece()->m_Color;
    const Ref<RainbowItem> bomb =
        dynamic_cast<RainbowItem*>(board->CreateItem(ItemType::Rainbow, ColorType::None));

    Level().effects->CashItemEffect(board->GetBoardPos());
    co_await ColorSweep(bomb, board, color, false);

    Invoke(complete);
    bomb->Destroy();
}

} // namespace plum
