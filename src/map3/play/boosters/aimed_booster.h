#pragma once

#include "map3/play/boosters/booster.h"

namespace plum {

class Chip;
class Slot;
enum class SFXIndex;

/// A booster that is armed by its button and then used on a cell that the player taps. A second press, the
/// back key, a result or a busy board disarm it.
class AimedBooster : public Booster {
public:
    void UseBooster(bool isTutorial) override;
    void CancelBooster() override;

    /// Makes this cell the next target, in place of a tap. A lesson aims with it.
    void SetForceTarget(int x, int y);

    bool IsArmed() const { return onSelect; }

protected:
    virtual SFXIndex PressSound() const;

    virtual bool Accepts(const Slot& /*target*/) const { return true; }

    /// What the booster does. Play is off meanwhile.
    virtual Routine Strike(Ref<Slot> target) = 0;

    /// From arming until it is disarmed, or `Strike` has ended.
    bool IsInUse() const { return aiming.IsRunning(); }

    /// Makes room in a cell for a chip that the booster puts there: hits the block once, or crushes the chip.
    /// Returns the chip that has to be put back afterwards: one under a block, or a piece to bring down.
    Chip* MakeRoomIn(Slot& cell);

private:
    Routine Aim();
    /// The cell that was chosen in this frame, or null.
    Slot* ReadTarget();

    bool onSelect = false;
    bool isStriking = false;
    Ref<Slot> tutorialForceTarget;
    RoutineHandle aiming;
};

} // namespace plum
