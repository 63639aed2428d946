#pragma once

#include "ads/managers/ad_manager.h"

namespace plum {

/// Manages a format that stays on the screen. It uses one network at a time, and tries the next only when the
/// previous one has failed. Nothing is loaded before the first `Show`.
class BaseBannerAdManager : public BaseAdManager {
public:
    using BaseAdManager::BaseAdManager;
    using BaseAdManager::Init;
    using BaseAdManager::Show;

    void Init(const AdNetworkItems& adConfigs, AdNetwork adNetwork, const AdParameters& place);
    void LoadAd() override;

    /// Whether an ad has arrived in this run, be it shown, hidden or destroyed by now.
    bool HasLoaded() const { return hasLoaded; }

    void ShowAt(const AdParameters& place);
    /// The margin is in screen units.
    void ShowAt(AdPosition anchor, Vec2 marginEdge);

    /// The top left corner of an ad of `size` on a screen of `screen`, all in screen units.
    static Vec2 CornerOf(AdPosition anchor, Vec2 margin, Vec2 size, Vec2 screen);

protected:
    virtual bool ShouldShowOnLoad() const = 0;

private:
    void Prepare(AdNetwork /*adNetwork*/) override {}

    /// Takes a copy of the list, because another network's `Init` may replace it meanwhile.
    Routine LoadInOrder(AdNetworkItems items);

    bool isLoading = false;
    bool hasLoaded = false;
};

} // namespace plum
