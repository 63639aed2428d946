#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Countdown;
class Label;

/// The piggy bank's home button. While the bank is for sale it shows a countdown, and counts a miss when the
/// time is up.
class PiggyBankButton : public Component {
public:
    void UpdateState();
    void SetVisible(bool visible);

    // For developers: add the gems of one won level, and smash the bank for free.

    void Stash();
    void Smash();

private:
    void OnStart() override { UpdateState(); }

    void OnCreate() override;
    void OnDestroy() override;

    void ButtonPressed();
    void OnPeriodOver();

    /// The button's two looks.
    Ref<SceneObject> fullButton;
    Ref<SceneObject> normalButton;
    Ref<Countdown> countdown;
    /// For developers: gems, threshold, maximum and level, as "65/60/80-1".
    Ref<Label> valueText;

    FIELDS(PiggyBankButton, fullButton, normalButton, countdown, valueText);
    HANDLERS(ButtonPressed, Stash, Smash);
};

} // namespace plum
