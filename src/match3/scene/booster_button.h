#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Button;
class Label;

/// The look of one booster on the head-up display: locked, with its count, or with a plus sign when the
/// player has none. The lock cover has a button of its own.
class BoosterButton : public Component {
public:
    void SetLocked(bool locked);
    bool IsLocked() const;
    /// `count` is what the label says; `inStock` decides between it and the plus sign.
    void ShowCount(int count, bool inStock);
    /// The shine of a booster that is new.
    void ShowUnlockEffect(bool on);
    /// While it is being aimed.
    void ShowSelected(bool on);

private:
    Ref<Button> button;
    Ref<SceneObject> badge;
    Ref<Label> count;
    Ref<SceneObject> plus;
    Ref<SceneObject> lockCover;
    Ref<SceneObject> unlockEffect;
    Ref<SceneObject> selectedEffect;

    FIELDS(BoosterButton, button, badge, count, plus, lockCover, unlockEffect, selectedEffect);
};

} // namespace plum
