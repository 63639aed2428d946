// The butterfly's flight, alone and carrying another piece's ability.

#include "boards/decoration.h"
#include "core/events.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/abilities/butterfly_targets.h"
#include "match3/pieces/abilities/cell_hits.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_kinds.h"

#include <cmath>

namespace plum {

namespace {

constexpr float kFlightTime = 1;

/// The butterfly flies towards the target in an S curve, and shrinks from twice its size.
void ShowFlight(SceneObject* butterfly, Vec3 from, Vec3 to) {
    constexpr float kSwing = 0.5f;
    constexpr float kBankDegrees = 22;

    const Vec2 way = to - from;
    const Vec2 side = glm::length(way) > 0.00001f ? Rotated(glm::normalize(way), 90) : Vec2(0);
    const float facing = way.x >= 0 ? -1 : 1;

    const auto place = [=](float progress) {
        const float turn = 2 * kPi * progress;
        const float size = progress < 0.5f ? Lerp(2.0f, 1.5f, ApplyEase(Ease::OutCubic, 2 * progress))
                                           : Lerp(1.5f, 1.0f, ApplyEase(Ease::InCubic, 2 * progress - 1));
        butterfly->SetWorldPosition(Lerp(from, to, progress) + Vec3(side * kSwing * std::sin(turn), 0));
        butterfly->scale = Vec2(facing * size, size);
        butterfly->rotation = kBankDegrees * std::sin(kPi * progress) * (facing + std::cos(turn));
    };
    place(0);
    TweenValue(butterfly, 0, 1, kFlightTime, place).SetEase(Ease::Linear);
}

} // namespace

void AbilityManager::Ability_Butterfly(Board* board, ColorType color, ItemType combine) {
    GlobalEventObserver::InvokeTriggerSpecialAbilityEvent(ItemType::Butterfly);

    const bool jam = board->m_IsJamBoard;
    Board* target = GetFlyTargetBoard(Level().match->m_ListBoard, Level().missions->List_MsInfo_PC, jam);
    if (!target) {
        return;
    }

    const Ref<ButterFlyItem> butterfly =
        dynamic_cast<ButterFlyItem*>(board->CreateItem(ItemType::Butterfly, color));
    PlayLevelSound(LevelClip::Butterfly);
    TheHud().ThunderEnergyCharge(board);

    if (ShowsDecoration()) {
        butterfly->Animation_Fly();
        ShowFlight(butterfly->Owner(), InFront(board->GetBoardPos()), InFront(target->GetBoardPos()));
        Level().effects->ButterflyEffect(butterfly->Owner(), color);
    }
    StartRoutine(FlyButterfly(butterfly.Get(), target, combine, jam));
}

Routine AbilityManager::FlyButterfly(Ref<Item> butterfly, Board* target, ItemType carried, bool jam) {
    CellReservation reserved = target->ReservePieceAndTiles();
    co_await Seconds(kFlightTime);

    const ColorType color = butterfly->m_Color;
    const Completion strike = [&] {
        reserved.Release();
        ComboHit(target);
        Level().effects->PounderEffect(target->GetBoardPos(), color);
        butterfly->Destroy();
    };

    if (jam) {
        target->JamPanelCreate();
    }
    if (carried == ItemType::Bomb) {
        co_await Co_Ability_Bomb(target, butterfly, 1, strike);
        co_return;
    }

    strike();
    switch (carried) {
    case ItemType::Line_X: Ability_LineX(target, color); break;
    case ItemType::Line_Y: Ability_LineY(target, color); break;
    case ItemType::Line_C: Ability_Cross(target, color); break;
    default: break;
    }
}

void AbilityManager::Ability_ButterflyButterfly(SwappedPair pair) {
    Board* start = pair.target;
    const ColorType touched = pair.touched->Piece()->m_Color;
    const ColorType other = pair.target->Piece()->m_Color;

    RemovePair(pair);
    for (const ColorType color : {touched, touched, other}) {
        Ability_Butterfly(start, color, ItemType::None);
    }
}

void AbilityManager::CarryOnButterfly(SwappedPair pair, ItemType carried) {
    Board* start = pair.target;
    const ColorType color = (pair.touched->Holds(carried) ? pair.target : pair.touched)->Piece()->m_Color;

    RemovePair(pair);
    Ability_Butterfly(start, color, carried);
}

void AbilityManager::Ability_LineXButterfly(SwappedPair pair) {
    CarryOnButterfly(pair, ItemType::Line_X);
}

void AbilityManager::Ability_LineYButterfly(SwappedPair pair) {
    CarryOnButterfly(pair, ItemType::Line_Y);
}

void AbilityManager::Ability_CrossButterfly(SwappedPair pair) {
    CarryOnButterfly(pair, ItemType::Line_C);
}

void AbilityManager::Ability_BombButterfly(SwappedPair pair) {
    CarryOnButterfly(pair, ItemType::Bomb);
}

} // namespace plum
