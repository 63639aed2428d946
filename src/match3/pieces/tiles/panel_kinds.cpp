// The tiles that cover one cell, except the belt and the bottle.

#include "match3/pieces/tiles/panel_kinds.h"

#include "boards/decoration.h"
#include "boards/picture_set.h"
#include "boards/piece_sprite.h"
#include "engine/base/random.h"
#include "match3/engine/match_manager.h"
#include "match3/pieces/effects/effect_manager.h"
#include "match3/pieces/items/item.h"
#include "match3/pieces/items/item_manager.h"

namespace plum {

REGISTER_COMPONENT(DefaultPanel);
REGISTER_COMPONENT(EmptyPanel);
REGISTER_COMPONENT(FixedPanel);
REGISTER_COMPONENT(BreadPanel);
REGISTER_COMPONENT(WaferPanel);
REGISTER_COMPONENT(IceCagePanel);
REGISTER_COMPONENT(LollyCagePanel);
REGISTER_COMPONENT(S_TreePanel);
REGISTER_COMPONENT(IceCreamPanel);
REGISTER_COMPONENT(IceCreamCreatorPanel);
REGISTER_COMPONENT(CrackerPanel);
REGISTER_COMPONENT(RingPanel);
REGISTER_COMPONENT(JamPanel);
REGISTER_COMPONENT(MagicColorPanel);
REGISTER_COMPONENT(CreatorPanel);
REGISTER_COMPONENT(CreatorEmptyPanel);
REGISTER_COMPONENT(WarpInPanel);
REGISTER_COMPONENT(WarpOutPanel);
REGISTER_COMPONENT(FoodArvPanel);

namespace {

/// The piece of each `S_TreeItemType`.
constexpr std::array<PieceSpec, static_cast<size_t>(S_TreeItemType::Last)> kTreePieces{{
    {ItemType::Normal},
    {ItemType::Line_X},
    {ItemType::Line_Y},
    {ItemType::Line_C},
    {ItemType::Bomb},
    {ItemType::Rainbow, ColorType::None},
    {ItemType::Donut, ColorType::None},
    {ItemType::Spiral, ColorType::None},
    {ItemType::JellyBear},
    {ItemType::TimeBomb},
    {ItemType::Mystery},
    {ItemType::Chameleon},
    {ItemType::JellyMon},
    {ItemType::Ghost, ColorType::None},
    {ItemType::Key},
}};

} // namespace

void DefaultPanel::Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) {
    Panel::Init(board, type, def, val, addInfo);
    // Replaces the picture that `Panel::Init` chose by defence. Cell (0, 0) gets picture 1, cell
    // (2, 3) gets 5 % 2 + 1 = 2, so neighbours always differ.
    SetSprite((board->X + board->Y) % 2 + 1);
}

void StagedPanel::Brust(Board* /*arroundRoot*/, HitCompletion complete) {
    // The stage is taken off first, so the callback already sees the new defence. Removing the
    // tile at 0 is not done here.
    LoseStage();
    Invoke(complete, true, this);
}

void S_TreePanel::Brust(Board* /*arroundRoot*/, HitCompletion complete) {
    LoseStage();
    // Tests for exactly 0, so a further hit, which would bring the defence to -1, leaves no second
    // piece.
    if (Defence == 0) {
        const S_TreeItemType outcome = Level().items->m_S_TreeData.Draw(m_Board->m_CSD->S_Tree_SettingType);
        // The drawn outcome is used as an index, so the table must keep the order of
        // `S_TreeItemType`.
        const PieceSpec& piece = kTreePieces.at(static_cast<size_t>(outcome));
        m_Board->GenItem(piece.type, piece.color)->Wobble();
    }
    Invoke(complete, true, this);
}

void IceCreamPanel::Brust(Board* /*arroundRoot*/, HitCompletion complete) {
    LoseStage();
    // Tells the ice-cream step that a hit took place, which keeps the ice cream from spreading
    // after this move.
    Pieces().m_IceCreamBrust = true;
    Invoke(complete, true, this);
}

void IceCreamPanel::OnShow() {
    // Counted by visibility and not in `Init`, so that a tile returning to the pool is taken off
    // again by `OnHide`.
    ++Pieces().live.iceCreams;
}

void IceCreamPanel::OnHide() {
    --Pieces().live.iceCreams;
}

void IceCreamCreatorPanel::CreateAnimation() {
    SpriteRenderer* flash = Owner()->Find("Flash")->GetComponent<SpriteRenderer>();
    // A new flash replaces one that is still running, or both would change the same alpha. It
    // rises for 0.25 s and fades for 0.75 s, one second in all.
    KillTweens(flash);
    Sequence(flash)
        .Append(TweenAlpha(flash, 1, 0.25f).SetEase(Ease::Linear))
        .Append(TweenAlpha(flash, 0, 0.75f).SetEase(Ease::Linear));
}

void IceCreamCreatorPanel::OnShow() {
    ++Pieces().live.iceCreamCreators;
}

void IceCreamCreatorPanel::OnHide() {
    --Pieces().live.iceCreamCreators;
}

void ColoredPanel::Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) {
    Panel::Init(board, type, def, val, addInfo);

    // For these tiles `def` is a colour and not a number of hits, though `Panel::Init` has stored
    // it as the defence too.
    m_Color = static_cast<ColorType>(def);
    // If no colours are in play yet, the tile keeps `Rnd`.
    if (const auto& inPlay = Level().match->m_AppearColor; m_Color == ColorType::Rnd && !inPlay.empty()) {
        m_Color = RulesRandom().Pick(inPlay);
    }
    // Pictures are ordered by colour: colour 3 shows the picture at index 2.
    SetSprite(static_cast<int>(m_Color));
}

void CrackerPanel::Brust(Board* arroundRoot, HitCompletion complete) {
    // A null neighbour means a direct hit, which breaks any colour. A neighbour whose cell is
    // empty does not match.
    const bool breaks = !arroundRoot || (arroundRoot->Piece() && arroundRoot->Piece()->m_Color == m_Color);
    if (breaks) {
        // The defence holds a colour, so counting it down by one would mean nothing; the cracker
        // breaks at once.
        Defence = 0;
        ShowHit(0, IndexOf(m_Color));
    }
    Invoke(complete, breaks, this);
}

void RingPanel::Brust(Board* source, HitCompletion complete) {
    StartRoutine(Combine(source));
    // Reports success without waiting for the piece to be pulled in. `Combine` does the rest and
    // removes the ring itself.
    Invoke(complete, true, this);
}

Routine RingPanel::Combine(Board* source) {
    Board* cell = m_Board;

    // Held for the whole routine, so that the cell stays claimed while the piece moves in and is
    // exchanged.
    const CellReservation reserved = cell->ReservePiece();
    cell->ItemDrop(source, false);
    co_await Until([cell] { return !cell->IsPieceMoving(); });

    Level().effects->ItemChangeEffect(CellPosition());
    PlayLevelSound(LevelClip::PieceChange);
    // The pulled-in piece is replaced by a line piece, with equal chances for the two directions.
    // Its colour is the ring's.
    cell->GenItem(RulesRandom().Chance(0.5f) ? ItemType::Line_Y : ItemType::Line_X, m_Color)->Wobble();
    Level().match->ScoreTextShow(DestoryScore, cell, m_Color);
    cell->RequestMatchCheck();
    // Comes last, because the steps above still read the ring's score and colour.
    cell->PanelDestroy(this);
}

void JamPanel::Create() {
    // Only the growth is decoration. Effect, sound and goal follow in any case.
    if (ShowsDecoration()) {
        TweenScale(Owner(), 1, 0.3f).From(0.3f).SetEase(Ease::OutBack);
    }
    Level().effects->Play(BoardEffect::JamEffect, CellPosition());
    PlayLevelSound(LevelClip::Spread);
    // Jam counts for its goal when it appears, not when it is hit.
    MissionApply();
}

void MagicColorPanel::SetRotate(bool on) {
    constexpr float rotate_speed = 500;

    // Clears the running animation first, so that a stop leaves no half-turned picture.
    picture->Calm();
    picture->spin = on ? -rotate_speed : 0;
}

void CreatorPanel::AddAction() {
    picture->Squash(0.08f);
    // The machines share this class and not each has a handle, so a missing one is skipped. The
    // turn starts from 0 again even if the last one was cut short.
    if (SceneObject* handle = Owner()->Find("Handle"); handle && ShowsDecoration()) {
        KillTweens(handle);
        TweenRotate(handle, -360, 0.5f).From(0.0f).SetEase(Ease::OutQuart);
    }
}

void FoodArvPanel::ArvAnim() {
    // A food that arrives during the squash starts it anew. The tile is flat by 0.2 s, holds until
    // 0.5 s, is stretched by 0.8 s and has its normal size again at 0.9 s.
    KillTweens(Owner());
    Sequence(Owner())
        .Insert(0, TweenScale(Owner(), Vec2(1.2f, 0.7f), 0.2f).SetEase(Ease::OutQuart))
        .Insert(0.5f, TweenScale(Owner(), Vec2(0.9f, 1.1f), 0.3f).SetEase(Ease::OutQuart))
        .Insert(0.8f, TweenScale(Owner(), 1, 0.1f).SetEase(Ease::Linear));
}

} // namespace plum
