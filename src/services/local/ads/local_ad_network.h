#pragma once

#include "services/ad_kits.h"
#include "services/local/stand_in.h"

namespace plum {

class AdPanel;

/// The base of both stand-in ad networks: when they have an ad, and how they show it on the `AdSurface`.
///
/// Options: `loadSeconds`, `neverFills`, `failsToDisplay` and `notReady` (loaded ads expire). In the modes
/// `fails` and `offline` it starts, but never has an ad.
class LocalAdNetwork : public StandIn {
public:
    struct Showing {
        std::function<void()> opened;
        /// After each return from the background.
        std::function<void()> stillOpen;
        std::function<void(const std::string& reason)> failed;
        std::function<void()> clicked;
        /// After the player has left the ad.
        std::function<void(bool rewardEarned)> ended;
    };

    using StandIn::AnswerLater;
    using StandIn::Note;
    using StandIn::StandIn;

    void Start(Callback<> done);

    bool IsStarted() const { return started; }

    bool KeepsAdsReady() const { return !Option("notReady").AsBool(); }

    /// Answers with the reason when there is no ad, else with an empty text.
    void Request(const std::string& adUnitId, std::function<void(const std::string& error)> answer) const;
    void ShowFullScreen(AdFormat format, const std::string& adUnitId, const Showing& showing) const;

private:
    bool started = false;
};

/// One banner or rectangle. It is on the screen while it has loaded and is wanted.
class LocalAdSlot : public Object {
public:
    LocalAdSlot(AdFormat format, AdPlace place);
    ~LocalAdSlot() override;

    AdPanel& Panel() const { return *panel; }

    void SetLoaded();
    void SetWanted(bool on);

    /// Raised the first time that it appears on the screen.
    Event<> seen;

private:
    void Refresh();

    Ref<AdPanel> panel;
    bool loaded = false;
    bool wanted = false;
    bool wasSeen = false;
};

} // namespace plum
