/*
 * Carries pieces through one cell of a conveyor belt. `Init` reads the cell's course from its
 * record and sets picture and gate by it. For a move, all cells of a chain have to lift their
 * pieces first, and only then may `ConveyerBeltMove` let each one fetch the lifted piece of the
 * cell before it. At the two ends of a chain the piece is doubled: the end slides the original out
 * and destroys it, while the start slides a copy in.
 */
#include "match3/pieces/tiles/belt.h"

#include "boards/piece_sprite.h"
#include "match3/engine/cells/board.h"
#include "match3/pieces/items/jelly_monster.h"

namespace plum {

REGISTER_COMPONENT(ConveyerBeltPanel);

namespace {

// Each piece travels exactly one cell, so all cells of a chain finish together.
constexpr float kMoveTime = kCellSize / ConveyerBeltPanel::ConveyerBeltSpeed;

/// A unit step in the world towards that side.
Vec2 Towards(ConveyerBeltDir side) {
    const Point step = StepOf(side);
    // Rows count downwards but the world's y axis points up, so a step of (0, 1) becomes (0, -1).
    return {step.x, -step.y};
}

Vec3 OneCellTowards(ConveyerBeltDir side) {
    return {Towards(side) * kCellSize, 0};
}

/// The rotation that turns a picture drawn for the left side to this side.
float AngleOf(ConveyerBeltDir side) {
    return -90.0f * static_cast<float>(side);
}

} // namespace

void ConveyerBeltPanel::Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) {
    Panel::Init(board, type, def, val, addInfo);
    // The tile is pooled and may still know the end of an earlier chain. Whoever links the chain
    // must set this after `Init`.
    EndBoard = nullptr;

    const std::optional<ConveyerBeltInfo> info = ParseRecord<ConveyerBeltInfo>(addInfo);
    if (!info) {
        LogError("The belt in cell {},{} has no readable course", board->X, board->Y);
    }
    m_ConveyerBeltInfo = info.value_or(ConveyerBeltInfo());

    ShowShape();
    ShowGate();
    SetArrow(false);
}

void ConveyerBeltPanel::ShowShape() {
    const int in = static_cast<int>(m_ConveyerBeltInfo.Dir_In);
    const int out = static_cast<int>(m_ConveyerBeltInfo.Dir_Out);

    // The straight belt is drawn from left to right, the corner from left to bottom.
    isStraight = m_ConveyerBeltInfo.Dir_Out == Opposite(m_ConveyerBeltInfo.Dir_In);
    // With Dir_In 0, a Dir_Out of 3 gives (3 + 1) % 4 = 0 and fits the drawn corner; a Dir_Out of
    // 1 gives 2, so the corner is flipped.
    const bool mirrored = !isStraight && (out + 1) % 4 != in;
    SetSprite(isStraight ? 1 : 2);
    picture->Owner()->rotation = AngleOf(m_ConveyerBeltInfo.Dir_In);
    picture->Owner()->scale = Vec2(1, mirrored ? -1 : 1);
}

void ConveyerBeltPanel::ShowGate() {
    const ConveyerBeltInfo& info = m_ConveyerBeltInfo;

    SceneObject* gate = Owner()->Find("Gate");
    gate->SetActive(info.Type != ConveyerBeltType::Mid);
    // The gate stands where pieces enter at the start of a chain, and where they leave at its end.
    gate->rotation = AngleOf(info.Type == ConveyerBeltType::Start ? info.Dir_In : info.Dir_Out);
}

void ConveyerBeltPanel::SetArrow(bool on) {
    Owner()->Find("StraightArrows")->SetActive(on && isStraight);
    Owner()->Find("CornerArrow")->SetActive(on && !isStraight);
}

void ConveyerBeltPanel::ConveyerBeltInItSetting() {
    m_Board->LiftPiece();
    SetArrow(true);
}

void ConveyerBeltPanel::ConveyerBeltMove(Completion complete) {
    StartRoutine(Move(std::move(complete)));
}

Item* ConveyerBeltPanel::TakeIncomingPiece() {
    const ConveyerBeltDir in = m_ConveyerBeltInfo.Dir_In;
    const bool isStart = m_ConveyerBeltInfo.Type == ConveyerBeltType::Start;
    // A start has no belt cell before it, so it looks at the far end of its own chain. Without a
    // source, or without a lifted piece there, nothing comes in.
    const Board* source = isStart ? EndBoard : m_Board->At(in);

    Item* lifted = source ? source->LiftedPiece() : nullptr;
    if (!lifted) {
        return nullptr;
    }
    if (!isStart) {
        // Inside a chain the piece itself changes cells; no copy is made.
        m_Board->ReceivePiece(lifted);
        return lifted;
    }

    // The end cell still needs the original for its own slide and destroys it afterwards, so the
    // start has to make a second piece.
    Item* copy =
        m_Board->GenItem(lifted->m_ItemType, lifted->m_Color, {.value = lifted->m_Value, .copy = true});
    if (const auto* monster = dynamic_cast<const JellyMon*>(lifted)) {
        // The cast holds because the copy was made with the same item type. What the monster has
        // eaten is not part of the value passed above.
        static_cast<JellyMon*>(copy)->CopyJellyMon(monster->m_EatCnt);
    }
    // The copy starts one cell outside and is hidden there, so it seems to come out of the gate.
    copy->Owner()->SetWorldPosition(CellPosition() + OneCellTowards(in));
    copy->HideBeyond(CellPosition(), Towards(in));
    return copy;
}

void ConveyerBeltPanel::Carry(Item* piece, Vec3 to) {
    TweenMove(piece->Owner(), to, kMoveTime).SetEase(Ease::InOutQuad).SetOwner(this);
}

Routine ConveyerBeltPanel::Move(Completion complete) {
    const ConveyerBeltDir out = m_ConveyerBeltInfo.Dir_Out;
    Item* incoming = TakeIncomingPiece();
    Item* leaving = m_ConveyerBeltInfo.Type == ConveyerBeltType::End ? m_Board->LiftedPiece() : nullptr;

    if (incoming) {
        Carry(incoming, CellPosition());
    }
    if (leaving) {
        leaving->HideBeyond(CellPosition(), Towards(out));
        Carry(leaving, CellPosition() + OneCellTowards(out));
    }
    if (incoming || leaving) {
        co_await Seconds(kMoveTime);
    }

    // `Carry` made this tile the owner of its tweens, so this ends them before the exact position
    // is set.
    KillTweens(this);
    if (incoming) {
        incoming->Owner()->SetWorldPosition(CellPosition());
        incoming->ShowWhole();
        m_Board->RequestMatchCheck();
    }
    if (leaving) {
        leaving->Destroy();
    }
    // Runs even if nothing moved, then without any wait, so a caller that counts finished cells is
    // not left waiting.
    Invoke(complete);
}

} // namespace plum
