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

/// A piece: the thing in a cell that is matched, swapped, dropped and burst.
///
/// It is a pooled object that `Init` prepares for a cell. Its flags, pictures, goals and combinations come
/// from the piece catalogue; a subclass adds what happens when it bursts. A completion that is passed to it
/// is called exactly once.
class Item : public Component, public PointerHandler, public LevelMember {
public:
    static constexpr float SerialBrustDelay = 0.05f;
    static constexpr float kUsualDestroySeconds = 0.25f;

    /// `copy` is true for the copy of a piece that comes out of a warp or at the start of a belt.
    virtual void Init(Board* board, ItemType type, ColorType color, int val, bool copy);

    /// `type` is the special piece whose ability hit it, `None` for a match.
    virtual void Brust(Completion complete, ItemType type);
    /// It has reached a food exit.
    virtual void Take(Completion complete);
    bool CheckCombine(ItemType combinetype) const;
    /// Fires the piece together with a partner of that kind. With `None` it is removed without firing.
    void CombineBrust(ItemType combinetype, SwappedPair pair, Completion complete);
    /// Reports to the goals that it has left the field.
    virtual void MissionApply();
    virtual int GetDestoryScore(bool combo) const;
    /// Returns the piece to the pool.
    void Destroy();

    void SetVisible(bool visible);
    bool IsVisible() const;
    /// An index for which the kind has no picture changes nothing.
    virtual void SetSprite(int index);
    void SetColor(ColorType color);
    void SetColorRandom();
    void SetColorRandomOther();
    ColorType GetColorRandom(bool includecrazycolor) const;
    /// A random colour other than its own; its own when there is no other.
    ColorType GetColorRandomOther(bool includecrazycolor) const;

    void SetBrustSound(bool sound) { m_BrustSound = sound; }

    bool CheackNeighbor(const Item* other) const;

    /// Lets the piece fall to `des`. The cell runs this routine. `bd` is the cell that receives the piece, or
    /// null for a fall into a warp. `onComplete` is called even when the fall cannot start.
    Routine DropAnim(Vec3 des, bool create, bool side, Board* bd, Completion onComplete, DROP_DIR drop_Dir);

    /// The bounce of a piece that has just appeared.
    void Wobble();
    /// Swells and trembles for that long, as before a blast.
    void Strain(float seconds);
    /// Hides the part of the piece that is beyond one edge of the cell at position `cell`. `side` is a unit
    /// vector towards that edge.
    void HideBeyond(Vec2 cell, Vec2 side);
    void ShowWhole();

    // Touches: the finger goes down on the piece, slides onto it, or is lifted after going down on it.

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
    /// It turns into another piece when it bursts, so a special piece that a match earns goes to another
    /// cell.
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
    void OnLoaded() override;
    void OnHide() override;

    /// Where its cell is.
    Vec3 CellPosition() const;

    /// Its cell holds it, and the board takes touches.
    bool IsTouchable() const;

    /// The same object as `m_SpriteRender`, with its animations.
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
    /// The counter in `LiveCounts` that includes this piece, or null.
    int* liveCount = nullptr;
    ClipRect* gate = nullptr;
    /// Counts the falls, so that an earlier fall can see that it has been replaced and stop.
    int fallNumber = 0;
    RoutineHandle dropCheck;
    int permissibleFrame = 2;
};

} // namespace plum
