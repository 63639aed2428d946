#pragma once

#include "ads/managers/ad_manager.h"

namespace plum {

/// A format that stays on the screen at a place, and needs one network at a time: the next is asked only
/// when the one before has given up. Nothing is loaded before the first `Show`.
class BaseBannerAdManager : public BaseAdManager {
public:
    using BaseAdManager::BaseAdManager;
    using BaseAdManager::Init;
    using BaseAdManager::Show;

    void Init(const AdNetworkItems& adConfigs, AdNetwork adNetwork, const AdParameters& place);
    void LoadAd() override;

    void ShowAt(const AdParameters& place);
    /// The margin is in screen units.
    void ShowAt(AdPosition anchor, Vec2 marginEdge);

    /// The top left corner of an ad of `size` on a screen of `screen`, all in screen units.
    static Vec2 CornerOf(AdPosition anchor, Vec2 margin, Vec2 size, Vec2 screen);

protected:
    virtual bool ShouldShowOnLoad() const = 0;

private:
    void Prepare(AdNetwork /*adNetwork*/) override {}

    /// Walks a copy of the list, which another network's `Init` may replace meanwhile.
    Routine LoadInOrder(AdNetworkItems items);

    bool isLoading = false;
};

} // namespace plum
