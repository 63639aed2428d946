#pragma once

#include "ads/ad_config.h"
#include "ads/ad_log.h"
#include "ads/adapters/ad_loader.h"
#include "core/text/date_time.h"
#include "services/ad_kits.h"

namespace plum {

class Component;

using AdUnitCallback = std::function<void(const std::string& adUnitId)>;

/// Where a banner or rectangle goes. Of the two the anchor wins.
struct AdParameters {
    /// Nothing when neither is set.
    std::optional<AdPlace> Place() const;

    std::optional<AdPosition> adPosition;
    /// The top left corner, in screen units from that of the screen.
    std::optional<Vec2> coordinatePosition;
};

/// What is reported of all ads of a format.
struct AdCallbacks {
    std::function<void()> onAdLoaded;
    AdUnitCallback onAdFailToLoad;
    AdUnitCallback onAdShowed;
    AdUnitCallback onAdClicked;
};

/// How one showing ended. These stay until the next showing, so a reward that comes after the close still
/// finds who asked.
struct AdOutcome {
    AdUnitCallback onAdClose;
    AdUnitCallback onAdFailToDisplay;
    AdUnitCallback rewardToUser;
};

/// One network's ad of one format. It holds at most one ad, tries its unit ids in order, and retries after a
/// delay. Subclasses talk to the kit.
class BaseAdAdapter : public BaseAdLoader {
public:
    /// A full-screen ad holds the game. If the game runs this long beside one, the kit has gone silent.
    static constexpr float kSilenceSeconds = 6;

    BaseAdAdapter(std::string name, AdFormat adFormat) : log{std::move(name)}, format(adFormat) {}

    /// Before every load. `manager` hosts the routines.
    void Init(Component* manager, const AdNetworkItem& config, const AdParameters& parameters);

    void SetExtraParameters(const AdParameters& parameters) { extraParameters = parameters; }

    /// Does nothing while it is loading, waiting to retry, or has an ad.
    void LoadAd();
    void Show(AdOutcome showOutcome);
    /// These two act only on an ad that is showing.
    void Hide();
    void Destroy();

    virtual bool Available() const { return ad != nullptr; }

    bool IsLoading() const { return isLoading; }

    bool IsShowing() const { return isShowingAd; }

    const AdNetworkItem& GetAdConfig() const { return adConfig; }

    /// Adds up US dollars across runs, and reports the sum whenever it reaches a cent.
    static void LogTroasFirebaseAdRevenueEvent(double revenue);

    const AdLog log;
    AdCallbacks callbacks;

protected:
    /// Asks the kit for one unit, and answers `completionSource`.
    virtual void LoadAdInternal(const std::string& adId) = 0;
    virtual void ShowInternal() = 0;

    /// Once, at the first `Init`.
    virtual void InitInternal() {}

    virtual void HideInternal() {}

    virtual void DestroyInternal() {}

    // What the kit reports of a full-screen ad. An ending counts once.
    void OnOpened();
    void OnClosed();
    void OnFailedToDisplay();

    /// Tells a view's place to the log if it is a corner.
    void LogCorner(std::string_view action, const AdPlace& place) const;

    const AdFormat format;
    Ref<Component> adManager;
    AdParameters extraParameters;
    AdOutcome outcome;
    AdRequest completionSource;
    std::shared_ptr<Object> ad;
    /// Of the last ad that was loaded.
    std::string adUnitId;
    /// Universal.
    DateTime loadTime = DateTimeUtility::GetUtcNow();
    bool isShowingAd = false;

private:
    void LoadAd(const std::string& configuredId, AdRequest request) override;

    Routine LoadWithRetries();
    void Keep(AdResponse response);
    void StartWatching(bool opened);
    Routine EndAfterSilence(bool opened);
    void AbandonShow();

    AdNetworkItem adConfig;
    RoutineHandle watch;
    int retryCount = 0;
    bool initialized = false;
    bool isLoading = false;
};

} // namespace plum
