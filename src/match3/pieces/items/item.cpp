/*
 * Carries a pooled piece through its use: `Init` loads its rules from a catalogue row, and hiding
 * it withdraws it from the counts and touches it took part in. Bursts pass a completion along, and
 * a burst with a partner looks up their combination and hands the work to the ability manager. The
 * partner noted there is read again when the goals are reported. Touches work through state shared
 * by all pieces: a press stores the first piece, and a slide onto a neighbour asks the match
 * manager for the swap. `Init` must run before anything that reads the catalogue row.
 */
#include "match3/pieces/items/item.h"

#include "boards/piece_sprite.h"
#include "engine/base/random.h"
#include "engine/graphics/clipping.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/abilities/ability_manager.h"
#include "match3/pieces/catalogue.h"
#include "match3/pieces/items/jelly_monster.h"
#include "match3/pieces/object_pool.h"

#include <algorithm>

namespace plum {

void Item::OnLoaded() {
    picture = Owner()->GetComponentInChildren<PieceSprite>();
    gate = Owner()->GetComponent<ClipRect>();
    m_SpriteRender = picture;
}

void Item::OnHide() {
    // Makes a fall that is still under way out of date, so that it stops instead of moving a piece
    // that is back in the pool.
    ++fallNumber;
    StopDropAnimCheck();
    SetCounted(nullptr);

    // A piece that disappears under the finger gets no release event.
    if (PieceState& touch = Pieces(); touch.Swap_A == this) {
        touch.SwitchStart = false;
    }
}

// Leaves the old counter before joining the new one, so a piece is in one counter at most. Setting
// the same counter again changes nothing in the end: 3 goes to 2 and back to 3. Null only leaves.
void Item::SetCounted(int* count) {
    if (liveCount) {
        --*liveCount;
    }
    liveCount = count;
    if (liveCount) {
        ++*liveCount;
    }
}

void Item::Init(Board* board, ItemType type, ColorType color, int val, bool /*copy*/) {
    // The row is read at once and without a test, so `type` must be in the catalogue.
    kind = FindPieceKind(type);
    Match = kind->flags.Match;
    Switch = kind->flags.Switch;
    Drop = kind->flags.Drop;
    m_Brust = kind->flags.m_Brust;
    ArountBrust = kind->flags.ArountBrust;
    HaveNextItem = kind->flags.HaveNextItem;
    DestoryScore = kind->score;
    SetCounted(Pieces().live.Of(type));

    m_Board = board;
    m_ItemType = type;
    m_Value = val;
    m_Conbinetype = m_CombineType = ItemType::None;
    m_BrustEffect = m_BrustScore = m_BrustArround = m_BrustSound = true;
    m_CreateAnim = false;
    m_WarpPassCount = 0;
    ItemDestoryTime = kUsualDestroySeconds;
    m_ItemDrop.Init();

    // The piece comes from the pool: stop what is still running from its last use.
    StopAllRoutines();
    KillTweens(Owner());
    Owner()->SetScale(1);
    Owner()->rotation = 0;
    ShowWhole();
    SetVisible(true);
    picture->Calm();
    // The first picture is the default. `SetColor` below replaces it only if the colour is a real
    // one and the kind has a picture for it, so a kind with a single picture keeps this one.
    picture->sprite = kind->pictures.At(0);

    SetColor(color == ColorType::Rnd ? GetColorRandom(true) : color);
}

void Item::Destroy() {
    Level().pool->Restore(Owner());
}

Vec3 Item::CellPosition() const {
    return m_Board->GetBoardPos();
}

// Bursts and goals

void Item::Brust(Completion complete, ItemType /*type*/) {
    Invoke(complete);
}

void Item::Take(Completion complete) {
    Invoke(complete);
}

bool Item::CheckCombine(ItemType combinetype) const {
    return kind->CombinationWith(combinetype) != nullptr;
}

void Item::CombineBrust(ItemType combinetype, SwappedPair pair, Completion complete) {
    // This one is overwritten even by `None`, so `MissionApply` will not report an old pair; the
    // other field keeps the last real partner.
    m_Conbinetype = combinetype;
    if (combinetype != ItemType::None) {
        m_CombineType = combinetype;
    }

    const Combination* combination = kind->CombinationWith(combinetype);
    if (!combination) {
        Invoke(complete);
        return;
    }

    AbilityManager* abilities = Level().abilities;

    // An ability that is given `complete` calls it. For the other abilities, this function does.
    switch (combination->ability) {
        using enum PairAbility;
    case BombLine: return abilities->Ability_BombLine(pair, m_Color, complete);
    case BombCross: return abilities->Ability_BombCross(pair, m_Color, complete);
    case BombBomb: return abilities->Ability_BombBomb(pair, 2, complete);
    case RainbowNormal: return abilities->Ability_RainbowNormal(pair, m_Board, complete);
    case RainbowRainbow: return abilities->Ability_RainbowRainbow(pair, m_Board, complete);
    case Ghost: return abilities->Ability_Ghost(m_Board, complete, pair.OtherThan(m_Board));

    // The butterfly pairs complete in this same call, without the frame of delay that the cases
    // ending in `break` get.
    case ButterflyButterfly: abilities->Ability_ButterflyButterfly(pair); return Invoke(complete);
    case LineXButterfly: abilities->Ability_LineXButterfly(pair); return Invoke(complete);
    case LineYButterfly: abilities->Ability_LineYButterfly(pair); return Invoke(complete);
    case CrossButterfly: abilities->Ability_CrossButterfly(pair); return Invoke(complete);
    case BombButterfly: abilities->Ability_BombButterfly(pair); return Invoke(complete);

    case LineLine: abilities->Ability_LineLine(pair); break;
    case CrossLine: abilities->Ability_CrossLine(pair); break;
    case RainbowButterfly: abilities->Ability_RainbowButterfly(pair, m_Board); break;
    case RainbowLine: abilities->Ability_RainbowLine(pair, m_Board); break;
    case RainbowCross: abilities->Ability_RainbowCross(pair, m_Board); break;
    case RainbowBomb: abilities->Ability_RainbowBomb(pair, m_Board); break;
    }
    // Reached only by the cases that break. The others have returned by now, so `complete` can be
    // moved without being called twice.
    StartRoutine(CompleteNextFrame(std::move(complete)));
}

Routine Item::CompleteNextFrame(Completion complete) {
    co_await NextFrame();
    Invoke(complete);
}

// One piece can report two goals: that of its own kind, and that of the combination it was last
// fired with. `CombineBrust` must therefore come first for a pair to count.
void Item::MissionApply() {
    const Combination* combination = kind->CombinationWith(m_Conbinetype);
    for (const MissionKind goal : {kind->goal, combination ? combination->goal : MissionKind::None}) {
        if (goal != MissionKind::None) {
            Level().missions->MissionApply(Owner(), FamilyOf(goal), goal);
        }
    }
}

int Item::GetDestoryScore(bool /*combo*/) const {
    return DestoryScore;
}

// Looks and colours

void Item::SetVisible(bool visible) {
    picture->Owner()->SetActive(visible);
}

bool Item::IsVisible() const {
    return picture->Owner()->IsActiveSelf();
}

void Item::Wobble() {
    picture->Squash(0.22f);
}

void Item::Strain(float seconds) {
    picture->Strain(seconds);
}

void Item::SetSprite(int index) {
    if (const Sprite sprite = kind->pictures.At(index)) {
        picture->sprite = sprite;
    }
}

// A colour that is not real, such as `None`, is stored but leaves the picture as it was. The aura
// is moved 45% of the way to white, so a channel of 0.2 becomes 0.2 + 0.8 * 0.45 = 0.56.
void Item::SetColor(ColorType color) {
    m_Color = color;
    if (IsRealColor(color)) {
        SetSprite(IndexOf(color));
    }
    if (picture->aura) {
        picture->auraColor = Lerp(EffectManager::GetColor(color), kWhite, 0.45f);
    }
}

void Item::SetColorRandom() {
    SetColor(GetColorRandom(true));
}

void Item::SetColorRandomOther() {
    SetColor(GetColorRandomOther(true));
}

ColorType Item::GetColorRandom(bool includecrazycolor) const {
    const MatchManager* match = Level().match;
    const int inPlay = static_cast<int>(match->m_AppearColor.size());
    if (inPlay == 0) {
        return ColorType::RED;
    }

    // The rare colour is the last of the list, and the probability is in tenths. With 5 colours
    // and a probability of 3, the last one is allowed in 3 draws of 10 and then has 1 chance in 5,
    // so it comes up 6% of the time. At 0 or below it is a colour like the others.
    const bool rareToo = match->m_CrazyColorProb <= 0 ||
                         (includecrazycolor && RulesRandom().Range(0, 10) < match->m_CrazyColorProb);
    return match->m_AppearColor[RulesRandom().Range(0, rareToo ? inPlay : inPlay - 1)];
}

ColorType Item::GetColorRandomOther(bool includecrazycolor) const {
    // Enough draws to get the rare colour when it is the only other one.
    constexpr int kDraws = 100;

    // Starting from its own colour makes the loop draw at least once. With two colours and a
    // probability of 1, the rare one has a 5% chance per draw, and 100 draws all miss it in about
    // 0.6% of cases.
    ColorType color = m_Color;
    for (int draw = 0; draw < kDraws && color == m_Color; ++draw) {
        color = GetColorRandom(includecrazycolor);
    }
    return color;
}

// Touches

bool Item::CheackNeighbor(const Item* other) const {
    // Compares what the neighbouring cells hold, not positions, so a piece that has left its cell
    // is no neighbour. A side without a cell is null and is skipped.
    return other && std::ranges::any_of(m_Board->Sides(), [other](const Board* cell) {
               return cell && cell->Piece() == other;
           });
}

bool Item::IsTouchable() const {
    // A piece can still point to a cell that now holds another piece or none; such a leftover must
    // not react to the finger.
    return m_Board && m_Board->Piece() == this && Level().match->AcceptsTouch();
}

void Item::OnTouchBegin() {
    PieceState& touch = Pieces();
    // While one press is open, a press on a second piece is ignored, so it cannot replace
    // `Swap_A`.
    if (!IsTouchable() || touch.SwitchStart) {
        return;
    }

    const TouchState state = Level().match->m_TouchState;
    // Here the press picks the target of a cash item. It returns before `Swap_A` is set, so it
    // cannot also begin a swap.
    if (state == TouchState::CashItemUse) {
        if (TheTutorial().CanTouchingItem(m_Board)) {
            TheHud().CashItemUse(m_Board);
        }
        return;
    }

    touch.Swap_A = this;
    touch.SwitchingTouch = false;
    // Only a press in the `Switching` state opens a slide; `OnTouchEnter` does nothing without
    // this flag.
    touch.SwitchStart = state == TouchState::Switching;
    picture->Squash(0.12f);
}

void Item::OnPointerEnter(const PointerEvent& event) {
    // A pointer that passes over the piece with nothing pressed is not a slide.
    if (event.held) {
        OnTouchEnter();
    }
}

void Item::OnTouchEnter() {
    PieceState& touch = Pieces();
    if (!touch.SwitchStart || !IsTouchable() || touch.Swap_A == this) {
        return;
    }

    MatchManager* match = Level().match;
    if (match->m_TouchState == TouchState::JellyMonDrop) {
        touch.Swap_B = this;
        touch.SwitchingTouch = true;
    } else if (match->m_TouchState == TouchState::Switching && CheackNeighbor(touch.Swap_A)) {
        touch.Swap_B = this;
        // If the tutorial refuses the pair, the press stays open and the finger can go on to
        // another neighbour. If it agrees, `SwitchStart` is cleared before the swap begins, so one
        // press cannot start a second swap.
        if (TheTutorial().CanSwitchingItem(touch.Swap_A->m_Board, m_Board)) {
            touch.SwitchingTouch = true;
            touch.SwitchStart = false;
            match->Switching(touch.Swap_A, touch.Swap_B);
        }
    }
}

void Item::OnTouchRelease() {
    // Also done while the board is busy. Otherwise the next touch would count as part of this one.
    Pieces().SwitchStart = false;

    if (IsTouchable() && Level().match->m_TouchState == TouchState::JellyMonDrop) {
        JellyMon::JellyMonDrop(m_Board);
    }
}

} // namespace plum
