#pragma once

#include "engine/scene/binding.h"

namespace plum {

/// Takes the player to the game's page on a social network: in that network's app, or else in the browser.
class SocialPage : public Component {
public:
    void Open();

private:
    void OnPause(bool) override { leftApp = true; }

    Routine TryAppThenBrowser();

    bool leftApp = false;
};

} // namespace plum
