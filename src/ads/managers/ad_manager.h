#pragma once

#include "ads/adapters/ad_adapter.h"
#include "engine/scene/component.h"

namespace plum {

enum class AdError {
    NotInitialized = 401,
    AlreadyShowing = 402,
    NotLoaded = 403,
    FailToDisplay = 404
};

std::string_view MessageOf(AdError error);

/// The caller's side of one `Show`.
struct ShowCallbacks {
    /// The reward was earned.
    AdUnitCallback onSuccess;
    std::function<void(AdError)> onFailure;
    /// Also before `NotLoaded`, and then without a unit id.
    AdUnitCallback onAdClose;
};

/// One ad format: its networks in the order they are tried, with an adapter for each. It loads them side by
/// side, shows the first that is ready, and reloads after every ending.
class BaseAdManager : public Component {
public:
    BaseAdManager(std::string name, AdFormat adFormat) : format(adFormat), log{std::move(name)} {}

    /// A network's kit is ready: loads that network's entries. Without one in the list nothing happens.
    void Init(const AdNetworkItems& adConfigs, AdNetwork adNetwork);

    bool IsInitialized() const { return initialized; }

    bool Available();
    virtual bool IsShowing();

    virtual void LoadAd();
    void Show(const ShowCallbacks& caller = {});
    virtual void Hide();
    virtual void Destroy();
    /// Hides after real seconds.
    Routine IEHide(float delay);

    const AdFormat format;
    /// What is reported of every ad, whoever asked for it.
    AdCallbacks callbacks;
    AdUnitCallback onAdFailToDisplay;

protected:
    /// Null for a network that does not serve this format.
    virtual std::unique_ptr<BaseAdAdapter> InitAdapters(AdNetwork adNetwork);
    /// What `Init` does with the list it has accepted.
    virtual void Prepare(AdNetwork adNetwork);

    /// Just before the adapter shows.
    virtual void ShowInternal(BaseAdAdapter& /*adapter*/) {}

    BaseAdAdapter* GetAdAdapter(AdNetwork adNetwork);
    /// Those of the list, in its order.
    std::vector<BaseAdAdapter*> Adapters();
    /// Readies the entry's adapter for a load; null when there is none, or it has an ad or is loading.
    BaseAdAdapter* HandOver(const AdNetworkItem& item);
    /// Logs it when the answer is no.
    bool CheckInitialized() const;

    const AdLog log;
    AdNetworkItems networkItems;
    AdParameters extraParameters;
    bool hideOnLoaded = false;
    bool showOnLoaded = false;

private:
    BaseAdAdapter* FirstAvailable();
    AdOutcome OutcomeFor(const BaseAdAdapter& adapter, const ShowCallbacks& caller);
    void OnAdLoaded();

    std::map<AdNetwork, std::unique_ptr<BaseAdAdapter>> adAdapterInstances;
    bool initialized = false;
};

} // namespace plum
