#pragma once

#include "ads/managers/ad_manager.h"
#include "ads/native/native_ad_ui.h"

namespace plum {

/// The native ad of one place on a screen: first a placeholder, then a view that the in-house adapter fills.
class NativeAdManager : public BaseAdManager {
public:
    NativeAdManager() : BaseAdManager("NativeAdManager", AdFormat::NATIVEAD) { showOnLoaded = true; }

    /// Replaces all children of `parent`.
    void ShowIn(SceneObject* parent, NativeAdUIType viewType);

    /// The in-house ad is the only native ad. It never counts as showing, so every request places it again.
    bool IsShowing() override { return false; }

    void Hide() override;
    void Destroy() override;

    // Not used yet: the refresh period in seconds, and when the last view was placed (UTC).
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
