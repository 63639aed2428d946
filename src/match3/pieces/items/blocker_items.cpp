// The pieces that a level places as obstacles and goals.

#include "boards/piece_sprite.h"
#include "engine/graphics/label.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/catalogue.h"
#include "match3/pieces/items/item_kinds.h"
#include "match3/pieces/tiles/panel_kinds.h"
#include "match3/stage/stage_record.h"

namespace plum {

REGISTER_COMPONENT(DonutItem);
REGISTER_COMPONENT(SpiralItem);
REGISTER_COMPONENT(TimeBombItem);
REGISTER_COMPONENT(MysteryItem);
REGISTER_COMPONENT(ChameleonItem);
REGISTER_COMPONENT(JellyBearItem);
REGISTER_COMPONENT(KeyItem);
REGISTER_COMPONENT(FoodItem);

namespace {

/// From this count down a time bomb ticks, and glows in warning.
constexpr int kTicksFrom = 5;

} // namespace

// The completion is called in the same call, so the burst does not wait for its effects to end.
// The line bomb effect is added only when an ability hit the donut, since `type` is `None` for a
// match.
void DonutItem::Brust(Completion complete, ItemType type) {
    Level().effects->NormalEffect(this);
    Level().effects->Play(BoardEffect::DonutEffect, CellPosition());
    if (type != ItemType::None) {
        Level().effects->LineBombEffect(CellPosition(), ColorType::None);
    }
    PlayLevelSound(Kind().burstSound);
    Invoke(complete);
}

void SpiralItem::Brust(Completion complete, ItemType /*type*/) {
    Level().effects->NormalEffect(this);
    Level().effects->Play(BoardEffect::SpiralEffect, CellPosition());
    PlayLevelSound(Kind().burstSound);
    Invoke(complete);
}

// A new bomb ignores `val` and takes its first count from the stage record of its board; a copy
// keeps the count it had reached. The count is shown again here because the pooled object may
// still carry the label and alarm of its last use: a copy with 4 left shows 4 and has its alarm
// on.
void TimeBombItem::Init(Board* board, ItemType type, ColorType color, int val, bool copy) {
    Item::Init(board, type, color, copy ? val : board->m_CSD->TimeBomb_FirstCount, copy);
    ShowCount();
}

void TimeBombItem::Brust(Completion complete, ItemType /*type*/) {
    Level().effects->NormalEffect(this);
    Level().effects->TimeBombEffect(CellPosition(), m_Color);
    PlayLevelSound(Kind().burstSound);
    Invoke(complete);
}

void TimeBombItem::OnShow() {
    Level().match->SwitchingApply.Add(this, &TimeBombItem::SwitchingApply);
}

// A pooled bomb is hidden, not deleted, so without this it would go on counting down in the pool.
// The manager is looked up through `Instance` and tested, because it may already be gone when the
// piece is hidden.
void TimeBombItem::OnHide() {
    Item::OnHide();
    if (MatchManager* match = MatchManager::Instance()) {
        match->SwitchingApply.RemoveAllOf(this);
    }
}

void TimeBombItem::SwitchingApply() {
    SetTimeBombCnt(m_Value - 1);
}

// The label is brought up to date before the warning. Going from 7 to 6 only changes the number;
// from 6 to 5 it also pulses and ticks, and so does each later count. The two yoyo loops go up to
// 1.5 and back, so the bomb ends at its normal size.
void TimeBombItem::SetTimeBombCnt(int count) {
    m_Value = count;
    ShowCount();
    if (count <= kTicksFrom) {
        TweenScale(Owner(), 1.5f, 0.3f).From(1.0f).SetLoops(2, Loop::Yoyo);
        PlayLevelSound(LevelClip::TimeBombTick);
    }
}

// Needs a `Label` at or below the piece and a child named "Alarm". The alarm is switched both
// ways, so a reused bomb with a high count loses the old glow.
void TimeBombItem::ShowCount() {
    Owner()->GetComponentInChildren<Label>()->SetNumber(m_Value);
    Owner()->Find("Alarm")->SetActive(m_Value <= kTicksFrom);
}

// Effect and sound obey the switches that `Init` turns on for each use, so a caller that wants a
// silent burst must clear them after `Init`. The strain and the completion come in either case.
void MysteryItem::Brust(Completion complete, ItemType /*type*/) {
    if (m_BrustEffect) {
        Level().effects->BrustEffet_NotPiece(CellPosition(), m_Color);
    }
    if (m_BrustSound) {
        PlayLevelSound(Kind().burstSound);
    }
    Strain(0.2f);
    Invoke(complete);
}

void ChameleonItem::Brust(Completion complete, ItemType type) {
    if (m_BrustEffect) {
        Level().effects->ChameleonEffect(Owner()->WorldPosition());
        if (type != ItemType::None) {
            Level().effects->LineBombEffect(CellPosition(), ColorType::None);
        }
    }
    Invoke(complete);
}

// Measures the red strip whatever the piece's colour is, so the strips of all colours need the
// same number of frames. With 12 frames, 2 skipped and a rate of 10, the result is 1 second;
// skipping more frames than there are gives 0.
float ChameleonItem::GetAnimTime(int skipframe) const {
    const int frames = static_cast<int>(Kind().strip.Of(ColorType::RED).size());
    return static_cast<float>(std::max(frames - skipframe, 0)) / Kind().stripRate;
}

// The skip is capped at the strip's length, because `subspan` must not start beyond the end. A
// larger skip leaves an empty strip.
void ChameleonItem::Animation_Change(int skipframe) {
    const std::span<const Sprite> frames = Kind().strip.Of(m_Color);
    picture->PlayStrip(frames.subspan(std::min<size_t>(skipframe, frames.size())), Kind().stripRate);
    PlayLevelSound(LevelClip::ChameleonChange);
}

// Played backwards, the strip begins with its last frames, so the skipped ones are cut from the
// end: 12 frames with a skip of 2 leave frames 0 to 9.
void ChameleonItem::Animation_Change_Reverse(int skipframe) {
    const std::span<const Sprite> frames = Kind().strip.Of(m_Color);
    picture->PlayStrip(frames.first(frames.size() - std::min<size_t>(skipframe, frames.size())),
                       -Kind().stripRate);
}

void JellyBearItem::Brust(Completion complete, ItemType /*type*/) {
    Level().effects->NormalEffect(this);
    Level().effects->BrustEffet_NotPiece(CellPosition(), m_Color);
    PlayLevelSound(Kind().burstSound);
    Invoke(complete);
}

void JellyBearItem::playAnim() {
    picture->PlayStrip(Kind().strip.Of(m_Color), Kind().stripRate);
    picture->Squash(0.2f);
}

void KeyItem::Brust(Completion complete, ItemType /*type*/) {
    if (m_BrustEffect) {
        Level().effects->BrustEffect(CellPosition(), m_Color);
    }
    if (m_BrustSound) {
        PlayLevelSound(Kind().burstSound);
    }
    BottleBrust();
    Invoke(complete);
}

// Every bottle on the board is offered this key, and the bottle itself decides what to do with it.
void KeyItem::BottleBrust() {
    // Backwards, because a bottle removes itself from the list when its last key is sent.
    const std::vector<BottleCagePanel*>& bottles = Board::Lists().m_ListBottlePanel;
    for (size_t index = bottles.size(); index-- > 0;) {
        bottles[index]->BottleBrust(this);
    }
}

void FoodItem::Take(Completion complete) {
    constexpr float kTakeTime = 0.5f;

    // The food hops, and drops into the basket.
    const Vec3 exit = CellPosition() - m_Board->GetDropVector() * (kCellSize / 2);
    // `InBack` first moves a little the wrong way, which makes the hop, and swells the food
    // slightly before it shrinks. Both tweens last as long as the timer below, so the completion
    // comes when the food has arrived.
    TweenMove(Owner(), exit, kTakeTime).SetEase(Ease::InBack);
    TweenScale(Owner(), 0.6f, kTakeTime).SetEase(Ease::InBack);

    Level().abilities->After(kTakeTime, [complete = std::move(complete)] {
        PlayLevelSound(LevelClip::Collected);
        Invoke(complete);
    });
}

} // namespace plum
