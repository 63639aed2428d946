/*
 * Turns presses and drags into taps, swaps and candy rolls. In each frame OnUpdate gives a new
 * press to HandlePress and a held pointer to HandleHold. Both lead to CheckSwap, which compares
 * the way from pressPoint with a minimum length and chooses between a tap and a swap. The selected
 * chip is kept between frames, so a swap can be one drag or two presses on neighbouring cells.
 * Drag enters the same path without a pointer.
 */
#include "map3/board/input/control_assistant.h"

#include "engine/graphics/camera.h"
#include "engine/input/input.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/bomb_mix_effect.h"
#include "map3/board/chips/special_chips.h"
#include "map3/board/input/animation_assistant.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/loop/map_turns.h"
#include "services/device.h"

namespace plum {

namespace {

Slot* MapCellUnderPointer() {
    const BoardManager* board = BoardManager::Main();
    const Camera* camera = board && board->slotGroup ? Camera::For(board->slotGroup) : nullptr;
    return camera ? board->GetSlotAtWorldPoint(camera->ScreenToWorld(GameInput().PointerPosition()))
                  : nullptr;
}

bool AreLinkedStraight(const Slot* cell, const Slot* other) {
    return cell &&
           std::ranges::any_of(Utils::straightSides, [&](Side side) { return cell->Near(side) == other; });
}

/// The drag is at most 45 degrees away from a straight side.
bool DragPointsTowards(Vec2 move, Side side) {
    const Vec2 direction = BoardManager::OffsetTowards(side, 1);
    // The dot product is at least the cross product up to 45 degrees. A move of (4, 3) gives 4
    // against 3 for a side along x and passes, but 3 against 4 along y and fails. An exact
    // diagonal passes for two sides.
    return glm::dot(move, direction) >= std::abs(move.x * direction.y - move.y * direction.x);
}

/// A candy combines with a special chip, and otherwise rolls, whatever stands in its way.
void DragCandy(CandyChip& candy, Side side) {
    const Slot* cell = candy.Cell();
    const Slot* neighbour = cell->Near(side);
    const Chip* other = neighbour ? neighbour->GetChip() : nullptr;
    if (cell->GetBlock() || !neighbour || !neighbour->canBeControl ||
        (other && other->chipType == ChipType::MouseChip)) {
        return;
    }

    // A special chip under a block does not combine; the candy rolls at it instead.
    if (other && !neighbour->GetBlock() &&
        BombMixEffect::ContainsPair(ChipType::CandyChip, other->chipType)) {
        candy.Swap(side);
        return;
    }

    MapTurns& turns = GameMain::Main().Turns();
    turns.TurnStart();
    candy.Roll(side);
    turns.TurnEnd();
}

} // namespace

REGISTER_COMPONENT(ControlAssistant);

void ControlAssistant::OnCreate() {
    const DeviceService* device = FindService<DeviceService>();
    // Without a device service the mouse rules apply.
    isMobilePlatform = device && device->IsMobilePlatform();
}

void ControlAssistant::OnShow() {
    WaitingKeyTime = 0;
}

void ControlAssistant::OnUpdate() {
    constexpr float waitingLimitTime = 1;

    const GameMain* game = GameMain::Instance();
    if (!game || GameClock().timeScale == 0) {
        return;
    }

    // HandleHold is skipped in a frame whose press has already been dealt with, or has hit nothing
    // to select.
    if (!game->isGameResult && (!GameInput().WasPointerPressed() || HandlePress())) {
        HandleHold();
    }
    if (!game->isPlaying) {
        return;
    }

    const float seconds = GameClock().DeltaTime();
    if (game->CanIWait()) {
        WaitingKeyTime += seconds;
    }
    // The time is added inside the condition, so it runs only while firstTap is set. After more
    // than a second the selection lapses.
    if (firstTap && (waitingTimeAfterFirstTap += seconds) > waitingLimitTime) {
        firstTap = false;
        ReleasePressedChip();
    }
}

Slot* ControlAssistant::GetSlotFromTouch() const {
    const Input& input = GameInput();
    // A finger has a place only while it touches or has just been lifted; a mouse always has one.
    const bool hasPointer = !isMobilePlatform || input.IsPointerHeld() || input.WasPointerReleased();
    return hasPointer ? MapCellUnderPointer() : nullptr;
}

void ControlAssistant::ReleasePressedChip() {
    pressedChip = nullptr;
}

void ControlAssistant::Drag(Chip* chip, Side side) {
    pressedChip = chip;
    // The offset is built from the minimum length because CheckSwap takes anything shorter for a
    // tap.
    CheckSwap(BoardManager::OffsetTowards(side, swapMinimumMagnitude));
}

bool ControlAssistant::HandlePress() {
    const Slot* cell = MapCellUnderPointer();
    if (!cell || (pressedChip && !cell->GetChip())) {
        return false;
    }

    const Vec2 point = GameInput().PointerPosition();
    // The second press of a swap by two presses. The move runs from the first press to this one,
    // and returning false keeps HandleHold from judging it again.
    if (pressedChip && AreLinkedStraight(pressedChip->Cell(), cell)) {
        CheckSwap(point - pressPoint);
        return false;
    }

    pressedChip = cell->GetChip();
    pressPoint = point;
    if (pressedChip) {
        firstTap = true;
        waitingTimeAfterFirstTap = 0;
    }
    return true;
}

void ControlAssistant::HandleHold() {
    const Input& input = GameInput();
    if (!pressedChip || (!input.IsPointerHeld() && !input.WasPointerReleased())) {
        return;
    }
    // A lifted finger leaves the chip selected, a released mouse button does not.
    if (!isMobilePlatform && !input.IsPointerHeld()) {
        ReleasePressedChip();
        return;
    }

    const Slot* cell = MapCellUnderPointer();
    if (!cell || cell->GetBlock()) {
        AnimationAssistant::ShakeChip(pressedChip);
    }
    if (cell) {
        CheckSwap(input.PointerPosition() - pressPoint);
    } else {
        ReleasePressedChip();
    }
}

void ControlAssistant::CheckSwap(Vec2 move) {
    const GameMain& game = GameMain::Main();
    if (!pressedChip || !game.AcceptsSwap()) {
        ReleasePressedChip();
        return;
    }

    WaitingKeyTime = 0;
    // A tap returns before the release at the end, so the chip can stay selected while the drag
    // grows long enough. In a tutorial each move, however long, is a tap.
    if (glm::length(move) < swapMinimumMagnitude || game.isTutorial) {
        Tap();
        return;
    }

    if (EnableDiagonicSwap) {
        SwapDiagonally(move);
    } else {
        for (const Side side : Utils::straightSides) {
            // Asked again for each side, as the chip may be gone after the first swap.
            if (pressedChip && DragPointsTowards(move, side)) {
                SwapStraight(side);
            }
        }
    }
    ReleasePressedChip();
}

void ControlAssistant::Tap() {
    const Slot* cell = pressedChip->Cell();
    if (!cell || cell->canBeControl) {
        pressedChip->OnClick();
    } else {
        ReleasePressedChip();
    }
}

void ControlAssistant::SwapDiagonally(Vec2 move) {
    const auto closeness = [move](Side side) {
        // Normalized, or the longer diagonal offsets would win too often: for a move of (4, 1),
        // the offset (1, 1) scores 5 against 4 for (1, 0), but only about 3.5 at length 1.
        return glm::dot(move, glm::normalize(BoardManager::OffsetTowards(side, 1)));
    };
    pressedChip->Swap(std::ranges::max(Utils::allSides, {}, closeness));
}

void ControlAssistant::SwapStraight(Side side) {
    const Slot* cell = pressedChip->Cell();
    if (!cell) {
        return;
    }

    auto* candy = dynamic_cast<CandyChip*>(pressedChip.Get());
    // When no match may be made now, a candy is treated like an ordinary chip.
    if (candy && GameMain::Main().CanIMatch()) {
        DragCandy(*candy, side);
    } else if (const Slot* neighbour = cell->Near(side); neighbour && neighbour->canBeControl) {
        pressedChip->Swap(side);
    }
}

} // namespace plum
