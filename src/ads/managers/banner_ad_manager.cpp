#include "ads/managers/banner_ad_manager.h"

#include "engine/graphics/camera.h"

namespace plum {

void BaseBannerAdManager::Init(const AdNetworkItems& adConfigs, AdNetwork adNetwork,
                               const AdParameters& place) {
    extraParameters = place;
    Init(adConfigs, adNetwork);
}

void BaseBannerAdManager::LoadAd() {
    if (!IsInitialized()) {
        log(" has not been initialized");
        Invoke(callbacks.onAdFailToLoad, "");
    } else if (!isLoading) {
        StartRoutine(LoadInOrder(networkItems));
    }
}

Routine BaseBannerAdManager::LoadInOrder(AdNetworkItems items) {
    isLoading = true;
    for (const AdNetworkItem& item : items) {
        BaseAdAdapter* adapter = GetAdAdapter(item.adNetwork);
        if (!adapter) {
            continue;
        }

        log.ToBoth(" load ad network " + EnumName(item.adNetwork));
        showOnLoaded = ShouldShowOnLoad();
        try {
            if (HandOver(item)) {
                adapter->LoadAd();
            }
        } catch (const std::exception& error) {
            LogWarning("Error load ad: {}", error.what());
        }

        co_await Until([adapter] { return !adapter->IsLoading(); });
        if (adapter->Available()) {
            hasLoaded = true;
            break;
        }
    }
    isLoading = false;
}

void BaseBannerAdManager::ShowAt(const AdParameters& place) {
    showOnLoaded = ShouldShowOnLoad();
    extraParameters = place;
    Show();
}

void BaseBannerAdManager::ShowAt(AdPosition anchor, Vec2 marginEdge) {
    const Vec2 screen = Viewport().Size() / PixelsPerScreenUnit();
    ShowAt({.coordinatePosition = CornerOf(anchor, marginEdge, AdViewSize(format), screen)});
}

Vec2 BaseBannerAdManager::CornerOf(AdPosition anchor, Vec2 margin, Vec2 size, Vec2 screen) {
    const Vec2 room = glm::trunc(screen - size);
    const Vec2 center = glm::trunc(room / 2.0f) - margin;
    const float right = room.x - margin.x;
    const float bottom = std::trunc(screen.y) - size.y - margin.y;

    switch (anchor) {
    case AdPosition::Top: return {center.x, margin.y};
    case AdPosition::Bottom: return {center.x, bottom};
    case AdPosition::TopLeft: return margin;
    case AdPosition::TopRight: return {right, margin.y};
    case AdPosition::BottomLeft: return {margin.x, bottom};
    case AdPosition::BottomRight: return {right, bottom};
    case AdPosition::Center: return center;
    }
    return {0, 0};
}

} // namespace plum
