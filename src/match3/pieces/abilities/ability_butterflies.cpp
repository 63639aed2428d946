// The butterfly's flight, alone and carrying another piece's ability.

#include "boards/decoration.h"
#include "core/events.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/abilities/butterfly_targets.h"
#include "match3/pieces/abilities/cell_hits.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item_kinds.h"

#include <cmath>

namespace plum {

namespace {

constexpr float kFlightTime = 1;

/// A reserved cell is left alone by every other rule, and the board does not settle.
void SetReserved(Board* cell, bool on) {
    cell->m_ItemBrusting = on;
    cell->m_PanelBrusting = on;
    cell->m_DropAnim = on;
}

/// Straight for the target, swinging out to the left, across to the right and back, while it sinks from twice
/// its size.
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
    Board* target = GetFlyTargetBoard(jam);
    if (!target) {
        return;
    }

    const Ref<ButterFlyItem> butterfly =
        dynamic_cast<ButterFlyItem*>(board->CreateItem(ItemType::Butterfly, color));
    PlayLevelSound("butterfly_ready");
    TheHud().ThunderEnergyCharge(board);
    SetReserved(target, true);

    if (ShowsDecoration()) {
        butterfly->Animation_Fly();
        ShowFlight(butterfly->Owner(), InFront(board->GetBoardPos()), InFront(target->GetBoardPos()));
        EffectManager::Instance()->ButterflyEffect(butterfly->Owner(), color);
    }
    After(kFlightTime, [=, this] { ButterflyArrives(butterfly, target, combine, jam); });
}

void AbilityManager::ButterflyArrives(Item* butterfly, Board* target, ItemType carried, bool jam) {
    const ColorType color = butterfly->m_Color;
    const Completion strike = [target, carrier = Ref(butterfly)] {
        SetReserved(target, false);
        ComboHit(target);
        EffectManager::Instance()->PounderEffect(target->GetBoardPos(), carrier->m_Color);
        carrier->Destroy();
    };

    if (jam) {
        target->JamPanelCreate();
    }
    if (carried == ItemType::Bomb) {
        Ability_Bomb(target, butterfly, 1, strike);
        return;
    }

    strike();
    switch (carried) {
    case ItemType::Line_X: Ability_LineX(target, color); break;
    case ItemType::Line_Y: Ability_LineY(target, color); break;
    case ItemType::Line_C: Ability_Cross(target, color); break;
    default: break;
    }
}

void AbilityManager::Ability_ButterflyButterfly() {
    Board* start = Pieces().Swap_B->m_Board;
    const ColorType touched = Pieces().Swap_A->m_Color;
    const ColorType other = Pieces().Swap_B->m_Color;

    RemovePair();
    for (const ColorType color : {touched, touched, other}) {
        Ability_Butterfly(start, color, ItemType::None);
    }
}

void AbilityManager::CarryOnButterfly(ItemType carried) {
    const PieceState& pair = Pieces();
    Board* start = pair.Swap_B->m_Board;
    const ColorType color = (pair.Swap_A->m_ItemType == carried ? pair.Swap_B : pair.Swap_A)->m_Color;

    RemovePair();
    Ability_Butterfly(start, color, carried);
}

void AbilityManager::Ability_LineXButterfly() {
    CarryOnButterfly(ItemType::Line_X);
}

void AbilityManager::Ability_LineYButterfly() {
    CarryOnButterfly(ItemType::Line_Y);
}

void AbilityManager::Ability_CrossButterfly() {
    CarryOnButterfly(ItemType::Line_C);
}

void AbilityManager::Ability_BombButterfly() {
    CarryOnButterfly(ItemType::Bomb);
}

} // namespace plum
