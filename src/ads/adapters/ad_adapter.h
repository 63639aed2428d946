#pragma once

#include "ads/ad_config.h"
#include "ads/ad_log.h"
#include "ads/adapters/ad_loader.h"
#include "core/text/date_time.h"
#include "engine/game.h"
#include "services/ad_kits.h"

namespace plum {

class Component;

using AdUnitCallback = std::function<void(const std::string& adUnitId)>;

/// Where a banner or rectangle goes. If both members are set, `adPosition` is used.
struct AdParameters {
    /// Empty when neither is set.
    std::optional<AdPlace> Place() const;

    std::optional<AdPosition> adPosition;
    /// The ad's top left corner, in screen units from the screen's top left corner.
    std::optional<Vec2> coordinatePosition;
};

/// Callbacks for every ad of a format.
struct AdCallbacks {
    std::function<void()> onAdLoaded;
    AdUnitCallback onAdFailToLoad;
    AdUnitCallback onAdShowed;
    AdUnitCallback onAdClicked;
};

/// Callbacks for the end of one shown ad. They are kept until the next ad is shown, so a reward that arrives
/// after the close still reaches the caller.
struct AdOutcome {
    AdUnitCallback onAdClose;
    AdUnitCallback onAdFailToDisplay;
    AdUnitCallback rewardToUser;
};

/// One network's ad of one format. It has at most one ad, tries its unit ids in order, and retries after a
/// delay. Subclasses talk to the SDK.
///
/// It holds the game from the moment a full-screen ad opens until it ends. An SDK may lose the report of that
/// end. So once the player is back in the game, the ad has a few seconds left to make it.
class BaseAdAdapter : public BaseAdLoader {
public:
    /// How long an ad may take to open, and to report its end after the player's return.
    static constexpr float kSilenceSeconds = 6;

    BaseAdAdapter(std::string name, AdFormat adFormat) : log{std::move(name)}, format(adFormat) {}

    /// Call it before every load. The adapter's routines run on `manager`.
    void Init(Component* manager, const AdNetworkItem& config, const AdParameters& parameters);

    void SetExtraParameters(const AdParameters& parameters) { extraParameters = parameters; }

    /// Does nothing while it is loading, waiting to retry, or has an ad.
    void LoadAd();

    /// Ends the pause before the next attempt, if there is one.
    void RetryNow() { retryTime = 0; }

    void Show(AdOutcome showOutcome);
    /// These two act only on an ad that is showing.
    void Hide();
    void Destroy();

    virtual bool Available() const { return ad != nullptr; }

    bool IsLoading() const { return isLoading; }

    bool IsShowing() const { return isShowingAd; }

    const AdNetworkItem& GetAdConfig() const { return adConfig; }

    /// Adds up revenue in US dollars across runs, and reports the sum whenever it reaches a cent.
    static void LogTroasFirebaseAdRevenueEvent(double revenue);

    const AdLog log;
    AdCallbacks callbacks;

protected:
    /// Asks the SDK to load one ad unit, and puts the result into `completionSource`.
    virtual void LoadAdInternal(const std::string& adId) = 0;
    virtual void ShowInternal() = 0;

    /// Called once, by the first `Init`.
    virtual void InitInternal() {}

    virtual void HideInternal() {}

    virtual void DestroyInternal() {}

    // Call these when the SDK reports on a full-screen ad. Only the first close or failure counts. Opening
    // again means that the ad is still there.
    void OnOpened();
    void OnClosed();
    void OnFailedToDisplay();

    /// Logs the position of a view that is placed by its corner.
    void LogCorner(std::string_view action, const AdPlace& place) const;

    const AdFormat format;
    Ref<Component> adManager;
    AdParameters extraParameters;
    AdOutcome outcome;
    AdRequest completionSource;
    std::shared_ptr<Object> ad;
    /// The unit id of the last ad that was loaded.
    std::string adUnitId;
    /// UTC.
    DateTime loadTime = DateTimeUtility::GetUtcNow();
    bool isShowingAd = false;

private:
    void LoadAd(const std::string& configuredId, AdRequest request) override;

    Routine LoadWithRetries();
    void Keep(AdResponse response);
    void OnPlayerReturned();
    void OnFrame();
    void EndWatch();
    void AbandonShow();

    AdNetworkItem adConfig;
    /// From the opening of a full-screen ad to its end.
    std::optional<GameHold> hold;
    /// Until the ad counts as ended; 0 while there is no hurry.
    int framesLeft = 0;
    /// Until the first frame after the return has heard all reports.
    bool hasJustReturned = false;
    int retryCount = 0;
    /// On the real clock.
    double retryTime = 0;
    bool initialized = false;
    bool isLoading = false;
};

} // namespace plum
