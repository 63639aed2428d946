#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Countdown;

/// The season pass's home button, with a countdown and a badge for new progress.
class SeasonPassButton : public Component {
public:
    /// The popup calls this when it closes.
    void Refresh();

private:
    void OnStart() override;
    void OnPause(bool) override;
    void ButtonPressed();

    Ref<Countdown> countdown;
    Ref<SceneObject> noti;

    FIELDS(SeasonPassButton, countdown, noti);
    HANDLERS(ButtonPressed);
};

} // namespace plum
