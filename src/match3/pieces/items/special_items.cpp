// The plain piece, and the special pieces that fire an ability when they burst.

#include "boards/decoration.h"
#include "boards/piece_sprite.h"
#include "core/events.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/catalogue.h"
#include "match3/pieces/items/item_kinds.h"

namespace plum {

REGISTER_COMPONENT(NormalItem);
REGISTER_COMPONENT(LineXItem);
REGISTER_COMPONENT(LineYItem);
REGISTER_COMPONENT(LineCItem);
REGISTER_COMPONENT(BombItem);
REGISTER_COMPONENT(RainbowItem);
REGISTER_COMPONENT(ButterFlyItem);
REGISTER_COMPONENT(GhostItem);
REGISTER_COMPONENT(BonusCrossItem);
REGISTER_COMPONENT(BonusBombItem);

void NormalItem::Brust(Completion complete, ItemType type) {
    if (m_BrustEffect && ShowsDecoration()) {
        Level().effects->NormalEffect(this);
        Level().effects->PieceEffect(CellPosition(), m_Color);
        // The extra effect is for a burst that was given a type; with `None` only the two plain
        // effects show.
        if (type != ItemType::None) {
            Level().effects->LineBombEffect(CellPosition(), m_Color);
        }
    }
    Invoke(complete);
}

void NormalItem::MissionApply() {
    // A piece without a real colour has no colour goal to count towards.
    if (IsRealColor(m_Color)) {
        Level().missions->MissionApply(Owner(), MissionType::OrderN, GoalOfColor(m_Color));
    }
}

int NormalItem::GetDestoryScore(bool combo) const {
    if (!m_BrustScore) {
        return 0;
    }
    // With a `ComboCnt` of 3, a combo burst scores three times `DestoryScore`.
    return combo ? DestoryScore * Level().match->ComboCnt : DestoryScore;
}

void LineXItem::Brust(Completion complete, ItemType /*type*/) {
    GlobalEventObserver::InvokeTriggerSpecialAbilityEvent(ItemType::Line_X);
    Level().abilities->Ability_LineX(m_Board, m_Color);
    // Reports as soon as the ability call returns. The bomb, the rainbow and the ghost hand their
    // callback to the ability instead, which then decides when the burst is over.
    Invoke(complete);
}

void LineYItem::Brust(Completion complete, ItemType /*type*/) {
    Level().abilities->Ability_LineY(m_Board, m_Color);
    Invoke(complete);
}

void LineCItem::Brust(Completion complete, ItemType /*type*/) {
    Level().abilities->Ability_Cross(m_Board, m_Color);
    Invoke(complete);
}

void BombItem::Brust(Completion complete, ItemType /*type*/) {
    // `complete` is moved away, so nothing here may invoke it afterwards.
    Level().abilities->Ability_Bomb(m_Board, this, 1, std::move(complete));
}

void RainbowItem::Init(Board* board, ItemType type, ColorType color, int val, bool copy) {
    Item::Init(board, type, color, val, copy);
    // Pieces are reused, so the picture set by `SetThunder` and the rays of an earlier use must be
    // undone.
    SetSprite(0);
    SetCharged(false);
}

void RainbowItem::Brust(Completion complete, ItemType /*type*/) {
    Level().abilities->Ability_Rainbow(m_Board, std::move(complete));
}

void RainbowItem::SpinUp(float speed, float seconds) {
    picture->SpinUp(speed, seconds);
}

void RainbowItem::SetCharged(bool on) {
    // The two objects exclude each other: exactly one is active after each call.
    Owner()->Find("Sparkles")->SetActive(!on);
    Owner()->Find("Halo")->SetActive(on);
}

void ButterFlyItem::Brust(Completion complete, ItemType /*type*/) {
    Level().abilities->Ability_Butterfly(m_Board, m_Color, ItemType::None);
    Invoke(complete);
}

void ButterFlyItem::SetSprite(int index) {
    constexpr float kFlapEvery = 4;

    Item::SetSprite(index);
    // Started after the base class has set the still picture. The last argument is the period, so
    // the strip plays once every 4 seconds.
    picture->PlayStrip(Kind().idleStrip.Of(m_Color), Kind().stripRate, kFlapEvery);
}

void ButterFlyItem::Animation_Fly() {
    const std::span<const Sprite> frames = Kind().strip.Of(m_Color);
    // The period equals the strip's own length, so the wings beat without a pause: 8 frames at 16
    // a second repeat every half second.
    picture->PlayStrip(frames, Kind().stripRate, static_cast<float>(frames.size()) / Kind().stripRate);
}

void GhostItem::Init(Board* board, ItemType type, ColorType color, int val, bool copy) {
    Item::Init(board, type, color, val, copy);
    InitSprite();
}

void GhostItem::Brust(Completion complete, ItemType /*type*/) {
    Level().abilities->Ability_Ghost(m_Board, std::move(complete), nullptr);
}

void GhostItem::InitSprite() {
    // Undoes what `SetBrustSprite` and the animation leave behind: the motion stops, and the
    // drawing order and the picture go back to their resting values.
    picture->Calm();
    picture->order = 0;
    SetSprite(0);
}

void GhostItem::SetBrustSprite() {
    constexpr int kAboveItsOwnBlast = 14;

    // Raised so that the ghost stays visible over its own blast. `InitSprite` must run before the
    // piece is used as an ordinary one again.
    picture->order = kAboveItsOwnBlast;
    SetSprite(1);
}

void GhostItem::StartSound() {
    PlayLevelSound(Kind().burstSound);
    Level().effects->BombEffect(Owner()->WorldPosition(), ColorType::None);
}

void GhostItem::Animation_play() {
    picture->PlayStrip(Kind().strip.all, Kind().stripRate);
}

void BonusCrossItem::Brust(Completion complete, ItemType /*type*/) {
    Level().abilities->Ability_BonusCross(m_Board);
    Invoke(complete);
}

void BonusBombItem::Brust(Completion complete, ItemType /*type*/) {
    Level().abilities->Ability_BonusBomb(m_Board);
    // The strain lasts as long as the wait below, so the piece shows tension right up to the
    // report.
    Strain(AbilityManager::kBonusBombFuse);
    // The timer belongs to the ability manager and not to the piece, so the report does not depend
    // on the piece staying alive.
    Level().abilities->After(AbilityManager::kBonusBombFuse, std::move(complete));
}

} // namespace plum
