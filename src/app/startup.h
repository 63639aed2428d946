#pragma once

#include <functional>

namespace plum {

/// What start-up needs of advertising. When nobody provides it, start-up waits for no consent.
class StartupAds {
public:
    virtual ~StartupAds() = default;

    /// The ad kit runs its own consent flow, and `KQEventId::UMPAgree` tells its end.
    virtual bool UseUMPFromMax() const = 0;
    /// Runs the consent manager, and calls `done` whatever the player answers.
    virtual void AskForConsent(std::function<void(bool consented)> done) = 0;
    /// Start-up gives up waiting for consent after a while, but not while the player is reading the form.
    virtual bool IsConsentFormOpen() const = 0;

    /// The remote value of that name.
    virtual bool ShowOpenAdAtStart() const = 0;
    /// With the placement "GameStart".
    virtual void ShowAppOpenAd(std::function<void()> onClose) = 0;
};

/// Tables, player record and texts, in the order in which they need each other.
void LoadGameData();
/// Sound, the day's quests and the first analytics. The lasting services must have been created.
void BeginSession();

bool IsReturningPlayer();
void MarkAsReturningPlayer();

} // namespace plum
