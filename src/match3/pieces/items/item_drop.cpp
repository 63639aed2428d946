// How a piece falls.

#include "match3/pieces/items/item_drop.h"

#include "boards/decoration.h"
#include "boards/piece_sprite.h"
#include "engine/graphics/clipping.h"
#include "match3/engine/cells/board.h"
#include "match3/pieces/items/item.h"

namespace plum {

namespace {

constexpr float kTopSpeed = 20;
// Base speed of a diagonal slide, to which `BeginDrop` adds the number of slides in a row.
constexpr float kSlideSpeed = 2.4f;

/// The cell that takes its pieces from `cell` along its flow, or null.
const Board* Downstream(const Board* cell) {
    if (cell->m_IsWarpInBoard) {
        return cell->m_WarpOutBoard;
    }
    // The flow is stored backwards: a cell knows through `Drop` which cell feeds it, so the search
    // asks each neighbour. A warp exit is skipped because its pieces come through the warp.
    for (const Board* next : cell->Sides()) {
        if (next && next->Drop() == cell && !next->m_IsWarpOutBoard) {
            return next;
        }
    }
    return nullptr;
}

/// Whether the piece in `cell` will fall on, because the line of pieces ahead of it has room to move.
bool HasRoomAhead(const Board* cell) {
    // The bound ends the walk when warps join the flow into a ring. A ring without an empty cell
    // counts as having no room.
    for (int steps = 0; steps < kCellCount; ++steps) {
        cell = Downstream(cell);
        // A gap is walked across although it holds nothing. Any other cell has to let its piece
        // drop, or the line is stuck there.
        if (!cell || cell->IsPieceBursting() || (!cell->IsGap() && !cell->IsCondItemDrop())) {
            return false;
        }
        if (cell->IsNowItemEmpty()) {
            return true;
        }
    }
    return false;
}

/// How far a piece would go in the whole frames that it needs for `length`.
float ReachOfWholeFrames(ItemDrop drop, float length) {
    // `drop` is a copy, so this rehearsal leaves the piece's real speed alone. With a length of 1
    // and steps of 0.3, 0.4 and 0.5, the result is 1.2, never less than `length`.
    float reach = 0;
    while (reach < length) {
        reach += drop.Accelerate() / kTicksPerSecond;
    }
    return reach;
}

} // namespace

void ItemDrop::Init() {
    *this = {.consecutively = consecutively};
}

void ItemDrop::Init_Side() {
    // Both speeds stay as they are; the next slide sets `E_Speed` anew in `BeginDrop`.
    Accel = 0;
    CreateDrop = false;
    FirstBoardDrop = false;
}

float ItemDrop::Accelerate() {
    if (CreateDrop) {
        // The gain itself grows, so a new piece goes from 8.8 to 8.83, 8.89 and 8.98.
        Accel += 0.03f;
        C_Speed = std::min(C_Speed + Accel, kTopSpeed);
        return C_Speed;
    }

    constexpr float kGain = 0.08f;
    // During the first drop the gain grows too: 0.5 becomes 0.58, 0.74, 0.98. From the second cell
    // on, each frame adds a flat 0.08.
    if (FirstBoardDrop) {
        Accel += kGain;
    }
    E_Speed = std::min(E_Speed + (FirstBoardDrop ? Accel : kGain), kTopSpeed);
    return E_Speed;
}

bool ItemDrop::Arrive(DROP_DIR drop_Dir, Vec3 position, Vec3 des) {
    // The direction names the side that the piece comes from: one fed from `U` moves towards
    // smaller y, and has arrived once its y is no greater than the target's.
    switch (drop_Dir) {
    case DROP_DIR::U: return des.y >= position.y;
    case DROP_DIR::D: return des.y <= position.y;
    case DROP_DIR::L: return des.x <= position.x;
    case DROP_DIR::R: return des.x >= position.x;
    default: return false;
    }
}

Routine Item::DropAnim(Vec3 des, bool create, bool side, Board* bd, Completion onComplete,
                       DROP_DIR drop_Dir) {
    constexpr float kWarpReach = 0.2f;
    constexpr float kAstray = 10;

    // When a falling piece is removed, its cell may get another piece. This fall must then stop without
    // reporting.
    const int fall = ++fallNumber;
    // The clipping starts before the wait below, so a new piece does not show outside its cell
    // while its creation animation runs.
    if (create && bd && ShowsDecoration()) {
        HideBeyond(des, bd->GetDropVector());
    }
    while (m_CreateAnim) {
        co_await NextFrame();
        if (fall != fallNumber) {
            co_return;
        }
    }
    if (!Owner()->IsActive()) {
        LogWarning("A piece that is not on the field was told to fall");
        // The caller still gets its report, or it would wait for a fall that does not happen.
        Invoke(onComplete);
        co_return;
    }

    BeginDrop(create, side);

    const Vec3 start = Owner()->WorldPosition();
    // `des` is a world position but the piece is moved by its local one; this offset converts
    // between them.
    const Vec3 toLocal = Owner()->position - start;
    const float length = glm::distance(start, des);
    const bool shown = !side && ShowsDecoration();

    // Crossing a cell takes a whole number of frames. The distance is spread evenly over them; otherwise the
    // last frame would move less, and a long fall would stutter at every cell.
    const float reach = ReachOfWholeFrames(m_ItemDrop, length);

    for (float covered = 0;;) {
        // One call for each frame, as in `ReachOfWholeFrames`, or the rehearsed reach would not
        // fit the real fall.
        covered += m_ItemDrop.Accelerate() * GameClock().DeltaTime();
        const float left = length - covered;
        if (left <= (bd ? 0 : kWarpReach)) {
            break;
        }
        // `covered` only grows, so this catches a fall that was too long from its start. The piece
        // is still put down at `des` and reported.
        if (left > kAstray) {
            LogError("A piece fed from {} has gone astray", EnumName(drop_Dir));
            break;
        }

        // Dividing by `reach` instead of `length` does the spreading: with a length of 1 and a
        // reach of 1.2, a covered 0.6 puts the piece exactly half-way.
        const Vec3 position = Lerp(start, des, covered / reach);
        if (ItemDrop::Arrive(drop_Dir, position, des)) {
            break;
        }
        Owner()->position = position + toLocal;
        if (shown) {
            HideOutsideCells(start, des, create || (bd && bd->m_IsWarpOutBoard), !bd);
        }

        co_await NextFrame();
        if (fall != fallNumber) {
            co_return;
        }
    }

    // The piece is in place and its speed settled before the callback runs, since that may start
    // the next fall.
    EndDrop(des + toLocal, side, bd);
    Invoke(onComplete);
}

void Item::BeginDrop(bool create, bool side) {
    if (side) {
        // This raises `consecutively` before the next line reads it: the first slide in a row
        // starts at 3.4, the second at 4.4.
        StartDropAnimCheck();
        m_ItemDrop.E_Speed = static_cast<float>(m_ItemDrop.consecutively) + kSlideSpeed;
    } else {
        StopDropAnimCheck();
    }
    // Once set, the flag holds for the following cells too, until `Init` or `Init_Side` clears it.
    m_ItemDrop.CreateDrop |= create;
    picture->Squash(0);
}

void Item::EndDrop(Vec3 end, bool side, Board* bd) {
    const float ownDepth = Owner()->position.z;
    Owner()->position = end;
    if (m_ItemType == ItemType::Rainbow) {
        Owner()->position.z = ownDepth;
    }

    // Without a target cell the clipping stays on, so a piece that has gone into a warp does not
    // reappear here.
    if (!bd) {
        m_ItemDrop.Init();
        return;
    }

    ShowWhole();
    if (!HasRoomAhead(bd)) {
        const float speed = m_ItemDrop.CreateDrop ? m_ItemDrop.C_Speed : m_ItemDrop.E_Speed;
        // A speed of 5 gives 0.15. The cap is reached at about 8.6, so a newly created piece
        // always lands with the full 0.2.
        picture->Squash(std::min(0.08f + 0.014f * speed, 0.2f), -bd->GetDropVector());
        m_ItemDrop.Init();
    } else if (side) {
        m_ItemDrop.Init_Side();
    } else if (m_ItemDrop.CreateDrop && Downstream(bd)->IsItemExist()) {
        // A new piece is faster than those ahead, and has caught up with them.
        m_ItemDrop.Init();
    } else {
        // The speed is kept for the next cell.
        m_ItemDrop.FirstBoardDrop = false;
    }
}

void Item::HideOutsideCells(Vec3 start, Vec3 des, bool emerges, bool vanishes) {
    const Vec2 way = des - start;
    const Vec2 here = Owner()->WorldPosition();
    const bool overHoles = glm::length(way) > 1.5f * kCellSize;
    const bool nearStart = glm::distance(here, Vec2(start)) < glm::distance(here, Vec2(des));

    // A vanishing piece is cut off at the cell it leaves, an emerging one at the cell it enters.
    // On a way of more than one and a half cells, the nearer end decides, so the piece is hidden
    // over the holes between.
    if (vanishes || (overHoles && nearStart && !emerges)) {
        HideBeyond(start, glm::normalize(way));
    } else if (emerges || overHoles) {
        HideBeyond(des, -glm::normalize(way));
    }
}

void Item::HideBeyond(Vec2 cell, Vec2 side) {
    constexpr float kReach = 2;

    // The centre lies 2 units back from the cell's border and the area reaches 2 units each way,
    // so its edge falls on the border towards `side`.
    gate->fixedArea = Rect::Around(cell + side * (kCellSize / 2 - kReach), Vec2(2 * kReach));
    gate->SetEnabled(true);
}

void Item::ShowWhole() {
    if (gate->IsEnabled()) {
        gate->SetEnabled(false);
    }
}

void Item::StartDropAnimCheck() {
    // Every slide renews the allowance, also while the check is already running.
    permissibleFrame = 2;
    ++m_ItemDrop.consecutively;
    if (!dropCheck.IsRunning()) {
        dropCheck = StartRoutine(DropAnimCheck());
    }
}

void Item::StopDropAnimCheck() {
    if (m_ItemDrop.consecutively != 0) {
        dropCheck.Stop();
        m_ItemDrop.consecutively = 0;
    }
}

Routine Item::DropAnimCheck() {
    // Counting from 2 down past 0 takes three frame ends without movement. Frames in which a piece
    // moves do not count, but do not restart the count either.
    while (permissibleFrame >= 0) {
        co_await EndOfFrame();
        if (!m_Board->IsPieceMoving()) {
            --permissibleFrame;
        }
    }
    m_ItemDrop.consecutively = 0;
}

} // namespace plum
