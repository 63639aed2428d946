#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Slider;

/// The collector's home button, with the progress to the next prize and a badge for new items.
class CollectorButton : public Component {
public:
    /// The popup calls this when it closes.
    void RefreshProgress();

private:
    void OnShow() override { RefreshProgress(); }

    /// The next event may have begun while the game was away.
    void OnPause(bool) override { RefreshProgress(); }

    void ButtonPressed();

    Ref<Slider> progress;
    Ref<SceneObject> noti;

    FIELDS(CollectorButton, progress, noti);
    HANDLERS(ButtonPressed);
};

} // namespace plum
