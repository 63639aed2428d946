#pragma once

#include "ads/managers/ad_manager.h"
#include "ads/native/native_ad_ui.h"

namespace plum {

/// The native ad of one place on a screen: first a placeholder, then a view that the in-house adapter fills.
class NativeAdManager : public BaseAdManager {
public:
    NativeAdManager() : BaseAdManager("NativeAdManager", AdFormat::NATIVEAD) { showOnLoaded = true; }

    /// Replaces all that is under `parent`.
    void ShowIn(SceneObject* parent, NativeAdUIType viewType);

    /// The in-house ad, the only native one, never counts as showing: every request places it anew.
    bool IsShowing() override { return false; }

    void Hide() override;
    void Destroy() override;

    // For a refresh that may come: seconds, and the universal time at which the last view was placed.
    float refreshPeriod = 120;
    DateTime lastTimeShowAd;

private:
    std::unique_ptr<BaseAdAdapter> InitAdapters(AdNetwork adNetwork) override;
    void ShowInternal(BaseAdAdapter& adapter) override;

    bool CheckParentVisible() const;

    Ref<NativeAdUI> currentAdUI;
    Ref<SceneObject> adParent;
    NativeAdUIType type = NativeAdUIType::Big;
};

} // namespace plum
