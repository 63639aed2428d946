#pragma once

#include <cstdint>
#include <optional>

union SDL_Event;

namespace plum {

class Device;
class Game;

/// Turns what happens to the window into the game's input, pause, focus and quit.
class WindowEvents {
public:
    WindowEvents(Game& runningGame, const Device& windowDevice) : game(runningGame), device(windowDevice) {}

    /// Handles all that has happened since the last call.
    void Poll();
    void Handle(const SDL_Event& event);

    /// Minimised or hidden.
    bool IsOutOfSight() const { return outOfSight; }

private:
    void HandleWindow(const SDL_Event& event);
    void HandleMouse(const SDL_Event& event);
    void HandleFinger(const SDL_Event& event);
    void HandleKey(const SDL_Event& event);
    void SetOutOfSight(bool on);
    void OfferKeyboard();

    Game& game;
    const Device& device;
    /// The one finger that counts: the first that came down.
    std::optional<int64_t> finger;
    bool outOfSight = false;
    bool isHidden = false;
    bool isKeyboardOffered = false;
};

} // namespace plum
