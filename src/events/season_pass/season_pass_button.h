#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Countdown;

/// The season pass's button on the home screen, with the season's time and a badge for news.
class SeasonPassButton : public Component {
public:
    /// The popup calls it as it closes, whoever has opened it.
    void Refresh();

private:
    void OnStart() override;
    void ButtonPressed();

    Ref<Countdown> countdown;
    Ref<SceneObject> noti;

    FIELDS(SeasonPassButton, countdown, noti);
    HANDLERS(ButtonPressed);
};

} // namespace plum
