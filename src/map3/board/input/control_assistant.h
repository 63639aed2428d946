#pragma once

#include "core/singleton.h"
#include "engine/base/math.h"
#include "engine/data/fields.h"
#include "map3/board/level/map_enums.h"

namespace plum {

class Chip;
class Slot;

/// Turns the pointer into moves on the map engine's board. A drag from a chip swaps it, and so does a tap on
/// it followed by a tap on its neighbour. A dragged candy rolls.
class ControlAssistant : public OptionalSingleton<ControlAssistant> {
public:
    /// The shortest drag that is a swap, in screen pixels.
    static constexpr float swapMinimumMagnitude = 30;

    /// Null outside the map scene.
    static ControlAssistant* Main() { return Instance(); }

    /// The cell under the pointer. On a touch screen there is a pointer only up to the frame of its release.
    Slot* GetSlotFromTouch() const;
    void ReleasePressedChip();
    /// Does what a press on the chip and a drag towards the side would do: for bots and tests.
    void Drag(Chip* chip, Side side);

    Chip* PressedChip() const { return pressedChip; }

    bool EnableDiagonicSwap = false;
    /// Seconds for which the board has waited for the player.
    float WaitingKeyTime = 0;

    FIELDS(ControlAssistant, EnableDiagonicSwap);

private:
    void OnCreate() override;
    void OnShow() override;
    void OnUpdate() override;

    /// False when the press is used up, so that no hold follows in this frame.
    bool HandlePress();
    void HandleHold();
    void CheckSwap(Vec2 move);
    void Tap();
    void SwapDiagonally(Vec2 move);
    void SwapStraight(Side side);

    bool isMobilePlatform = false;
    Ref<Chip> pressedChip;
    Vec2 pressPoint{0};
    /// A chip is selected for a second from its press.
    bool firstTap = false;
    float waitingTimeAfterFirstTap = 0;
};

} // namespace plum
