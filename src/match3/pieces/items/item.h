#pragma once

#include "engine/input/pointer_handler.h"
#include "engine/scene/component.h"
#include "match3/engine/level_member.h"
#include "match3/pieces/items/item_drop.h"
#include "match3/pieces/piece_state.h"
#include "match3/pieces/swapped_pair.h"
#include "match3/stage/stage_enums.h"

namespace plum {

class Board;
class ClipRect;
class PieceSprite;
class SpriteRenderer;
struct PieceKind;

/// A piece: the thing that stands in a cell and is matched, swapped, dropped and burst.
///
/// It is a pooled object that `Init` prepares for a cell. Flags, pictures, goals and combinations come from
/// its row of the piece catalogue; a subclass adds what happens when it bursts. Whoever hands it a completion
/// hears back exactly once.
class Item : public Component, public PointerHandler, public LevelMember {
public:
    static constexpr float SerialBrustDelay = 0.05f;
    static constexpr float kUsualDestroySeconds = 0.25f;

    /// `copy` says that it continues another piece, behind a warp or at the start of a belt.
    virtual void Init(Board* board, ItemType type, ColorType color, int val, bool copy);

    /// `type` is the special piece whose ability hit it, `None` for a match.
    virtual void Brust(Completion complete, ItemType type);
    /// It has reached a food exit.
    virtual void Take(Completion complete);
    bool CheckCombine(ItemType combinetype) const;
    /// Fires it together with a partner of that kind; with `None` it only leaves.
    void CombineBrust(ItemType combinetype, SwappedPair pair, Completion complete);
    /// Reports to the goals that it has left the field.
    virtual void MissionApply();
    virtual int GetDestoryScore(bool combo) const;
    /// Back to the pool.
    void Destroy();

    void SetVisible(bool visible);
    bool IsVisible() const;
    /// An index outside the kind's pictures keeps what is shown.
    virtual void SetSprite(int index);
    void SetColor(ColorType color);
    void SetColorRandom();
    void SetColorRandomOther();
    ColorType GetColorRandom(bool includecrazycolor) const;
    /// Its own colour when no other is in play.
    ColorType GetColorRandomOther(bool includecrazycolor) const;

    void SetBrustSound(bool sound) { m_BrustSound = sound; }

    bool CheackNeighbor(const Item* other) const;

    /// Falls to `des`; the cell starts this on itself. `bd` receives the piece, and is null for a fall into a
    /// warp. `onComplete` runs even when the fall cannot take place.
    Routine DropAnim(Vec3 des, bool create, bool side, Board* bd, Completion onComplete, DROP_DIR drop_Dir);

    /// The bounce of a piece that has just come into being.
    void Wobble();
    /// Swells and trembles for that long, as before a blast.
    void Strain(float seconds);
    /// Cuts off what lies beyond one edge of the cell at `cell`, for passing a gate. `side` is a unit step.
    void HideBeyond(Vec2 cell, Vec2 side);
    void ShowWhole();

    // The finger goes down on it, slides onto it while down, and is lifted after going down on it.

    void OnTouchBegin();
    void OnTouchEnter();
    virtual void OnTouchRelease();

    /// Its row of the catalogue.
    const PieceKind& Kind() const { return *kind; }

    int CreateScore = 0;
    int DestoryScore = 0;
    bool Match = true;
    bool Switch = true;
    bool Drop = true;
    bool m_Brust = true;
    /// It bursts when a neighbour does.
    bool ArountBrust = false;
    /// It leaves a piece of its own behind, so a match puts its special piece elsewhere.
    bool HaveNextItem = false;

    SpriteRenderer* m_SpriteRender = nullptr;
    Board* m_Board = nullptr;
    ItemType m_ItemType = ItemType::None;
    ColorType m_Color = ColorType::None;
    /// A time bomb's countdown.
    int m_Value = 0;
    /// The partner of the last `CombineBrust`, and the last one that was not `None`.
    ItemType m_Conbinetype = ItemType::None;
    ItemType m_CombineType = ItemType::None;
    ItemDrop m_ItemDrop;

    // What the next burst does. `Init` switches all four on.

    bool m_BrustEffect = true;
    bool m_BrustScore = true;
    bool m_BrustArround = true;
    bool m_BrustSound = true;

    /// It is growing in; a drop waits for that.
    bool m_CreateAnim = false;
    int m_WarpPassCount = 0;
    /// How long the cell keeps the hidden piece after its burst.
    float ItemDestoryTime = kUsualDestroySeconds;

protected:
    void OnCreate() override;
    void OnHide() override;

    /// Where its cell is.
    Vec3 CellPosition() const;

    /// Its cell holds it, and the board takes touches.
    bool IsTouchable() const;

    /// `m_SpriteRender`, with its motions.
    PieceSprite* picture = nullptr;

private:
    void OnPointerDown(const PointerEvent&) override { OnTouchBegin(); }

    void OnPointerUp(const PointerEvent&) override { OnTouchRelease(); }

    void OnPointerEnter(const PointerEvent& event) override;

    void SetCounted(int* count);
    void HideOutsideCells(Vec3 start, Vec3 des, bool emerges, bool vanishes);
    void StartDropAnimCheck();
    void StopDropAnimCheck();
    Routine DropAnimCheck();
    void BeginDrop(bool create, bool side);
    /// `end` is a local position.
    void EndDrop(Vec3 end, bool side, Board* bd);
    Routine CompleteNextFrame(Completion complete);

    const PieceKind* kind = nullptr;
    /// The live count that it is part of.
    int* liveCount = nullptr;
    ClipRect* gate = nullptr;
    /// Tells one fall from the next; a fall whose number has passed gives up.
    int fallNumber = 0;
    RoutineHandle dropCheck;
    int permissibleFrame = 2;
};

} // namespace plum
