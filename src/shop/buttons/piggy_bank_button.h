#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Countdown;
class Label;

/// The piggy bank on the home screen. While the bank is for sale it counts the period down, and books the
/// miss when that runs out.
class PiggyBankButton : public Component {
public:
    void UpdateState();
    void SetVisible(bool visible);

    // Short cuts for developers: a won level's gems, and a smash that costs nothing.

    void Stash();
    void Smash();

private:
    void OnStart() override { UpdateState(); }

    void OnCreate() override;
    void OnDestroy() override;

    void ButtonPressed();
    void OnPeriodOver();

    /// The two faces.
    Ref<SceneObject> fullButton;
    Ref<SceneObject> normalButton;
    Ref<Countdown> countdown;
    /// The record at a glance, for developers: "65/60/80-1".
    Ref<Label> valueText;

    FIELDS(PiggyBankButton, fullButton, normalButton, countdown, valueText);
    HANDLERS(ButtonPressed, Stash, Smash);
};

} // namespace plum
