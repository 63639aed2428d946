#include "ads/managers/ad_manager.h"

#include "ads/adapters/network_adapters.h"
#include "engine/base/lists.h"

#include <algorithm>

namespace plum {

std::string_view MessageOf(AdError error) {
    switch (error) {
    case AdError::NotInitialized: return "Ad has not been initialized";
    case AdError::AlreadyShowing: return "Ad is already showing";
    case AdError::NotLoaded: return "Ad is not loaded, something went wrong";
    case AdError::FailToDisplay: return "Ad fail to display";
    }
    return "";
}

void BaseAdManager::Init(const AdNetworkItems& adConfigs, AdNetwork adNetwork) {
    const bool listed = Contains(adConfigs, adNetwork, &AdNetworkItem::adNetwork);
    if (adNetwork == AdNetwork::ALL ? adConfigs.empty() : !listed) {
        return;
    }

    networkItems = adConfigs;
    initialized = true;
    if (BaseAdAdapter* adapter = GetAdAdapter(adNetwork)) {
        // Before it was ready, it refused every request.
        adapter->RetryNow();
    }
    Prepare(adNetwork);
    log.ToBoth(" " + EnumName(adNetwork) + " has been initialized");
}

void BaseAdManager::Prepare(AdNetwork adNetwork) {
    for (const AdNetworkItem& item : networkItems) {
        BaseAdAdapter* adapter = HandOver(item);
        if (adapter && (adNetwork == AdNetwork::ALL || item.adNetwork == adNetwork)) {
            adapter->LoadAd();
        }
    }
}

void BaseAdManager::LoadAd() {
    if (CheckInitialized()) {
        Prepare(AdNetwork::ALL);
    } else {
        Invoke(callbacks.onAdFailToLoad, "");
    }
}

std::unique_ptr<BaseAdAdapter> BaseAdManager::InitAdapters(AdNetwork adNetwork) {
    switch (adNetwork) {
    case AdNetwork::ADMOB: return MakeAdmobAdapter(format);
    case AdNetwork::MAX: return MakeMaxAdapter(format);
    default: return nullptr;
    }
}

BaseAdAdapter* BaseAdManager::GetAdAdapter(AdNetwork adNetwork) {
    std::unique_ptr<BaseAdAdapter>& adapter = adAdapterInstances[adNetwork];
    if (!adapter) {
        adapter = InitAdapters(adNetwork);
    }
    return adapter.get();
}

std::vector<BaseAdAdapter*> BaseAdManager::Adapters() {
    std::vector<BaseAdAdapter*> adapters;
    for (const AdNetworkItem& item : networkItems) {
        if (BaseAdAdapter* adapter = GetAdAdapter(item.adNetwork)) {
            adapters.push_back(adapter);
        }
    }
    return adapters;
}

BaseAdAdapter* BaseAdManager::HandOver(const AdNetworkItem& item) {
    BaseAdAdapter* adapter = GetAdAdapter(item.adNetwork);
    if (!adapter || adapter->Available() || adapter->IsLoading()) {
        return nullptr;
    }

    adapter->Init(this, item, extraParameters);
    adapter->callbacks = callbacks;
    adapter->callbacks.onAdLoaded = [this] { OnAdLoaded(); };
    return adapter;
}

void BaseAdManager::OnAdLoaded() {
    // One that was hidden while it loaded stays hidden.
    if (hideOnLoaded) {
        Guarded(log.name, [this] { Hide(); });
    } else if (showOnLoaded) {
        Guarded(log.name, [this] { Show(); });
    }
    Invoke(callbacks.onAdLoaded);
}

bool BaseAdManager::CheckInitialized() const {
    if (!initialized) {
        log(" {}", MessageOf(AdError::NotInitialized));
    }
    return initialized;
}

bool BaseAdManager::Available() {
    return CheckInitialized() && FirstAvailable();
}

BaseAdAdapter* BaseAdManager::FirstAvailable() {
    for (const AdNetworkItem& item : networkItems) {
        BaseAdAdapter* adapter = GetAdAdapter(item.adNetwork);
        if (adapter && adapter->Available()) {
            return adapter;
        }
    }
    return nullptr;
}

bool BaseAdManager::IsShowing() {
    return std::ranges::any_of(Adapters(), &BaseAdAdapter::IsShowing);
}

void BaseAdManager::Show(const ShowCallbacks& caller) {
    hideOnLoaded = false;
    log(" Request to Show Ad");

    if (!initialized || IsShowing()) {
        const AdError error = initialized ? AdError::AlreadyShowing : AdError::NotInitialized;
        log(" {}", MessageOf(error));
        Invoke(onAdFailToDisplay, "");
        Invoke(caller.onFailure, error);
        return;
    }

    log.ToCrashReport(" show ad");
    BaseAdAdapter* adapter = FirstAvailable();
    if (!adapter) {
        log(" not loaded, try to load ad");
        LoadAd();
        Invoke(caller.onAdClose, "");
        Invoke(caller.onFailure, AdError::NotLoaded);
        return;
    }

    adapter->SetExtraParameters(extraParameters);
    ShowInternal(*adapter);
    adapter->Show(OutcomeFor(*adapter, caller));
}

AdOutcome BaseAdManager::OutcomeFor(const BaseAdAdapter& adapter, const ShowCallbacks& caller) {
    const auto reloadAndClose = [this, &adapter, onAdClose = caller.onAdClose](const std::string& id) {
        adapter.log(" ad closed, reload ad");
        Guarded(log.name, [this] { LoadAd(); });
        Invoke(onAdClose, id);
    };
    const auto reloadAndFail = [this, &adapter, onFailure = caller.onFailure](const std::string& id) {
        adapter.log(" ad fail to display, reload ad");
        Guarded(log.name, [this] { LoadAd(); });
        Invoke(onAdFailToDisplay, id);
        Invoke(onFailure, AdError::FailToDisplay);
    };
    return {
        .onAdClose = reloadAndClose, .onAdFailToDisplay = reloadAndFail, .rewardToUser = caller.onSuccess};
}

void BaseAdManager::Hide() {
    hideOnLoaded = true;
    log(" hide ad");
    for (BaseAdAdapter* adapter : Adapters()) {
        if (adapter->IsShowing()) {
            adapter->Hide();
        }
    }
}

void BaseAdManager::Destroy() {
    hideOnLoaded = true;
    log(" destroy ad");
    for (BaseAdAdapter* adapter : Adapters()) {
        if (adapter->IsShowing()) {
            adapter->Destroy();
        }
    }
}

Routine BaseAdManager::IEHide(float delay) {
    hideOnLoaded = true;
    co_await RealSeconds(delay);
    log(" hide ad after delay");
    Hide();
}

} // namespace plum
