#include "map3/board/board/board_outline.h"

#include "engine/graphics/sprite_renderer.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/input/content_assistant.h"
#include "map3/board/level/map_data.h"
#include "map3/play/effects/spawn_tables.h"

namespace plum {

namespace {

using FramePiece = BoardOutlineType;

/// By the cells around a corner point: 1 upper left, 2 upper right, 4 lower left, 8 lower right.
constexpr std::array<FramePiece, 16> kFramePieceByCells{
    FramePiece::Null,    FramePiece::RoundRB, FramePiece::RoundLB, FramePiece::HB,
    FramePiece::RoundRT, FramePiece::VR,      FramePiece::LT_RB,   FramePiece::LT,
    FramePiece::RoundLT, FramePiece::RT_LB,   FramePiece::VL,      FramePiece::RT,
    FramePiece::HT,      FramePiece::LB,      FramePiece::RB,      FramePiece::Null};

/// From the corner point to the pivot of its piece. Straight pieces lie on the point itself; the pivot of a
/// corner lies inside a cell, 15 or 20 units from that cell's middle along both axes.
Vec2 FramePieceOffset(FramePiece piece) {
    constexpr float kInner = BoardManager::slotoffset / 2 - 15;
    constexpr float kOuter = BoardManager::slotoffset / 2 - 20;

    switch (piece) {
    case FramePiece::LT: return {kInner, -kInner};
    case FramePiece::RoundLT: return {kOuter, -kOuter};
    case FramePiece::RT: return {-kInner, -kInner};
    case FramePiece::RoundRT: return {-kOuter, -kOuter};
    case FramePiece::LB:
    case FramePiece::RT_LB: return {kInner, kInner};
    case FramePiece::RoundLB: return {kOuter, kOuter};
    case FramePiece::RB:
    case FramePiece::LT_RB: return {-kInner, kInner};
    case FramePiece::RoundRB: return {-kOuter, kOuter};
    default: return {0, 0};
    }
}

/// A digging board has square corners, since it goes on beyond its edge.
FramePiece SquaredFramePiece(FramePiece piece) {
    switch (piece) {
    case FramePiece::RoundLT: return FramePiece::LT_Edge;
    case FramePiece::RoundRT: return FramePiece::RT_Edge;
    case FramePiece::RoundLB: return FramePiece::LB_Edge;
    case FramePiece::RoundRB: return FramePiece::RB_Edge;
    default: return piece;
    }
}

/// Beside a gate, an outer corner becomes a straight piece that leads out of the board.
FramePiece OpenFrameAtGate(FramePiece piece, BoardPosition corner, BoardPosition gate) {
    const auto is = [&](FramePiece round, int dx, int dy) {
        return piece == round && corner == BoardPosition(gate.x + dx, gate.y + dy);
    };
    const bool topLeft = is(FramePiece::RoundLT, 0, 1);
    const bool topRight = is(FramePiece::RoundRT, 1, 1);
    const bool bottomLeft = is(FramePiece::RoundLB, 0, 0);
    const bool bottomRight = is(FramePiece::RoundRB, 1, 0);

    if (gate.y == kGridSize - 1) {
        return topLeft ? FramePiece::VL : topRight ? FramePiece::VR : piece;
    }
    if (gate.y == 0) {
        return bottomLeft ? FramePiece::VL : bottomRight ? FramePiece::VR : piece;
    }
    if (gate.x == 0) {
        return topLeft ? FramePiece::HT : bottomLeft ? FramePiece::HB : piece;
    }
    if (gate.x == kGridSize - 1) {
        return topRight ? FramePiece::HT : bottomRight ? FramePiece::HB : piece;
    }
    return piece;
}

} // namespace

BoardOutlineType BoardOutline::GetOutlineType(int x, int y) const {
    const MapBoardData& data = *board.boardData;
    const int cells = (data.GetSlot(x - 1, y) ? 1 : 0) | (data.GetSlot(x, y) ? 2 : 0) |
                      (data.GetSlot(x - 1, y - 1) ? 4 : 0) | (data.GetSlot(x, y - 1) ? 8 : 0);
    FramePiece piece = kFramePieceByCells[cells];

    if (MapData::Main().target == GoalTarget::Candlewyn) {
        piece = OpenFrameAtGate(piece, {x, y}, {data.gateEnterX, data.gateEnterY});
        if (!board.IsLastBoard()) {
            piece = OpenFrameAtGate(piece, {x, y}, {data.gateExitX, data.gateExitY});
        }
    }
    return piece;
}

void BoardOutline::DrawBoardOutline() {
    if (BoardOutlineGroup) {
        BoardOutlineGroup->Destroy();
    }
    BoardOutlineGroup = SceneObject::Create("outline", board.slotGroup);

    const bool isDigging = MapData::Main().target == GoalTarget::Digging;
    for (int x = 0; x <= kGridSize; ++x) {
        for (int y = 0; y <= kGridSize; ++y) {
            const FramePiece piece = GetOutlineType(x, y);
            if (piece == FramePiece::Null) {
                continue;
            }

            const Vec2 corner = Vec2(BoardManager::GetSlotLocalPosition(x, y)) - BoardManager::slotoffset / 2;
            ContentAssistant::GetItem("Outline_" + EnumName(isDigging ? SquaredFramePiece(piece) : piece),
                                      BoardOutlineGroup, corner + FramePieceOffset(piece));
        }
    }
}

void BoardOutline::OffBoardOutline() {
    SetAlpha(0);
}

void BoardOutline::FadeBoardOutline(bool isFadeIn) {
    fade.Stop();
    fade = board.StartRoutine(Fade(isFadeIn));
}

Routine BoardOutline::Fade(bool isFadeIn) {
    constexpr float kFadeSeconds = 0.42f;

    for (float elapsed = 0; elapsed < kFadeSeconds; elapsed += GameClock().DeltaTime()) {
        SetAlpha(isFadeIn ? elapsed / kFadeSeconds : 1 - elapsed / kFadeSeconds);
        co_await NextFrame();
    }
}

void BoardOutline::SetAlpha(float alpha) {
    if (!BoardOutlineGroup) {
        return;
    }
    for (SpriteRenderer* picture : BoardOutlineGroup->GetComponentsInChildren<SpriteRenderer>()) {
        picture->color = kWhite.WithAlpha(alpha);
    }
}

void BoardOutline::DrawGroupOutlineEffect(CellGroup& group) const {
    struct BarPose {
        Side side;
        float degrees;
    };

    constexpr BarPose kBars[] = {{Side::Left, 0}, {Side::Right, 180}, {Side::Top, 270}, {Side::Bottom, 90}};

    group.ClearEffects();
    const CellArea area = group.Area();
    for (const BoardPosition position : area.Positions()) {
        const Slot* cell = board.GetSlot(position);
        for (const auto [side, degrees] : kBars) {
            const BoardPosition beyond = position.Step(side);
            if (!cell || (area.Contains(beyond.x, beyond.y) && board.GetSlot(beyond))) {
                continue;
            }

            if (SceneObject* bar = SpawnStringGamePlaying::GetSpawnObject(
                    SpawnStringGamePlayingType::MovableBoardEffect, cell->Owner())) {
                bar->position = Vec3(BoardManager::OffsetTowards(side, BoardManager::slotoffset / 2), 0);
                bar->rotation = degrees;
                group.listEffects.emplace_back(bar);
            }
        }
    }
}

} // namespace plum
