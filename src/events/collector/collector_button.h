#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Slider;

/// The collector's button on the home screen, with the way to the next prize and a badge for news.
class CollectorButton : public Component {
public:
    /// The popup calls it as it closes, whoever has opened it.
    void RefreshProgress();

private:
    void OnShow() override { RefreshProgress(); }

    void ButtonPressed();

    Ref<Slider> progress;
    Ref<SceneObject> noti;

    FIELDS(CollectorButton, progress, noti);
    HANDLERS(ButtonPressed);
};

} // namespace plum
