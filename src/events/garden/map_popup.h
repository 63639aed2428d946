#pragma once

#include "events/event_screen.h"

namespace plum {

struct User;

/// Base of the garden events' maps. A map fills the screen and animates what has happened since the last
/// visit. When the event is over it opens the result popup, and closes together with it.
class GardenMapPopup : public EventScreen {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

protected:
    /// Lays out the current state before the opening animation. Called again after a temporary hide.
    virtual void Arrange() = 0;
    /// Runs from the end of the opening animation until the result. It decides when the map can be closed.
    virtual Routine Play() = 0;

    /// At zero the countdown shows "Finished" and sets `timeIsUp`. `Play` decides what happens next.
    void StartCountdown(std::function<double()> secondsLeft);
    /// Opens the result popup over the map. When that closes, `onClosed` runs and the map closes too.
    PopupBase* OpenEnding(PopupType ending, std::function<void()> onClosed = {});

    bool timeIsUp = false;

private:
    bool hasEnded = false;
};

/// The player as shown in the garden events: the current avatar, and the name "You".
User PlayerAsContestant();

} // namespace plum
