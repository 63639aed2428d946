#pragma once

#include <functional>

namespace plum {

/// What start-up needs from advertising. Without this service, start-up does not wait for consent.
class StartupAds {
public:
    virtual ~StartupAds() = default;

    /// The ad SDK asks for consent itself, and `KQEventId::UMPAgree` is raised when it is done.
    virtual bool UseUMPFromMax() const = 0;
    /// Runs the consent manager, and calls `done` whatever the player answers.
    virtual void AskForConsent(std::function<void(bool consented)> done) = 0;
    /// Start-up gives up waiting for consent after a while, but not while the player is reading the form.
    virtual bool IsConsentFormOpen() const = 0;

    /// The remote value of that name.
    virtual bool ShowOpenAdAtStart() const = 0;
    /// Shows the app-open ad with the placement "GameStart".
    virtual void ShowAppOpenAd(std::function<void()> onClose) = 0;
};

/// Loads the tables, the player data and the texts, in that order.
void LoadGameData();
/// Starts sound, the daily quests and analytics. The service objects must already exist.
void BeginSession();

bool IsReturningPlayer();
void MarkAsReturningPlayer();

} // namespace plum
