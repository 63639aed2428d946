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

/// The caller's callbacks for one `Show`.
struct ShowCallbacks {
    /// The reward was earned.
    AdUnitCallback onSuccess;
    std::function<void(AdError)> onFailure;
    /// Also called before a `NotLoaded` failure, with an empty unit id.
    AdUnitCallback onAdClose;
};

/// Manages one ad format, with an adapter for each network. It loads all networks in parallel, shows the
/// first in priority order that has an ad, and reloads after each ad.
class BaseAdManager : public Component {
public:
    BaseAdManager(std::string name, AdFormat adFormat) : format(adFormat), log{std::move(name)} {}

    /// Call it when a network's SDK is ready: loads that network's entries, if the list has any.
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
    /// Callbacks for every ad, whoever requested it.
    AdCallbacks callbacks;
    AdUnitCallback onAdFailToDisplay;

protected:
    /// Null for a network that does not serve this format.
    virtual std::unique_ptr<BaseAdAdapter> InitAdapters(AdNetwork adNetwork);
    /// Called by `Init` after it has stored the list.
    virtual void Prepare(AdNetwork adNetwork);

    /// Just before the adapter shows.
    virtual void ShowInternal(BaseAdAdapter& /*adapter*/) {}

    BaseAdAdapter* GetAdAdapter(AdNetwork adNetwork);
    /// The adapters, in the order of `networkItems`.
    std::vector<BaseAdAdapter*> Adapters();
    /// Prepares the entry's adapter for a load. Null if there is none, or it has an ad or is loading.
    BaseAdAdapter* HandOver(const AdNetworkItem& item);
    /// Logs a line if the manager is not initialised.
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
