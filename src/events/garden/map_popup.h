#pragma once

#include "events/event_screen.h"

namespace plum {

struct User;

/// What the maps of the garden events share. A map fills the screen, plays what has happened since it was
/// last seen, and opens the one popup that ends its event; it closes together with that popup.
class GardenMapPopup : public EventScreen {
public:
    void Show() override;
    void Close(bool forceDestroying) override;

protected:
    /// The event as it stands, before the map has arrived. It comes again after a temporary hide.
    virtual void Arrange() = 0;
    /// Everything from the map's arrival to its ending. It decides when closing is allowed.
    virtual Routine Play() = 0;

    /// At zero the countdown reads "Finished" and `timeIsUp` is set; what follows is up to `Play`.
    void StartCountdown(std::function<double()> secondsLeft);
    /// Opens the ending over the map. `onClosed` runs when it has gone, and then the map closes.
    PopupBase* OpenEnding(PopupType ending, std::function<void()> onClosed = {});

    bool timeIsUp = false;

private:
    bool hasEnded = false;
};

/// The player as the garden events show them: with today's avatar, and called "You".
User PlayerAsContestant();

} // namespace plum
