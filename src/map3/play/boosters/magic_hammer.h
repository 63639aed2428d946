#pragma once

#include "map3/play/boosters/aimed_booster.h"

namespace plum {

/// Crushes one cell.
class BoosterMagicHammer : public AimedBooster {
public:
    /// From arming the hammer until it is disarmed, or its hit is over.
    static bool IsMagicHammerUsing();

    void ForceStart() override;

private:
    SFXIndex PressSound() const override;
    bool Accepts(const Slot& target) const override;
    Routine Strike(Ref<Slot> target) override;
};

} // namespace plum
