#pragma once

// Interfaces for the SDKs ("kits") of the two ad networks, and for the consent SDK. They only show ads and
// report: holding the game during a full-screen ad, and letting go of it, is the game's own work. Threads are
// as callback.h says.

#include "engine/base/math.h"
#include "services/ad_types.h"
#include "services/callback.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <variant>

namespace plum {

/// Banners and rectangles are measured in screen units, which are about as large on every device.
float PixelsPerScreenUnit();
/// The size of a banner or rectangle on this screen, in screen units.
Vec2 AdViewSize(AdFormat format);

/// An ad's top left corner, in screen units from the screen's top left corner.
struct AdCorner {
    int x = 0;
    int y = 0;

    bool operator==(const AdCorner&) const = default;
};

using AdPlace = std::variant<AdPosition, AdCorner>;

/// One ad of the first network.
class KitAd : public Object {
public:
    virtual std::string ResponseInfo() const = 0;
    virtual void Destroy() = 0;

    /// A full-screen ad that is still there when the player returns from the background reports it once more
    /// within 6 s, best at once. Without that it counts as over.
    ServiceEvent<> opened;
    ServiceEvent<> impressionRecorded;
    ServiceEvent<> clicked;
    ServiceEvent<std::optional<AdValue>> paid;
};

/// It can be shown only once. The reward may come before the close or some time after it.
class FullScreenAd : public KitAd {
public:
    virtual bool CanShow() const = 0;
    virtual void Show(Callback<std::string> onReward) = 0;

    ServiceEvent<> closed;
    ServiceEvent<std::string> failedToShow;
};

/// A banner or a rectangle. It begins hidden, and can be placed and shown before its picture has come.
class AdView : public KitAd {
public:
    using Extras = std::map<std::string, std::string>;

    virtual void Load(const Extras& extras) = 0;
    virtual void SetPlace(AdPlace place) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;

    ServiceEvent<> loaded;
    ServiceEvent<std::string> loadFailed;
};

/// The SDK of the first network hands out an object for each ad.
class AdObjectKit {
public:
    /// The ad, or null and the reason.
    using LoadResult = Callback<std::shared_ptr<FullScreenAd>, std::string>;

    virtual ~AdObjectKit() = default;

    virtual void Initialize(Callback<> done) = 0;
    /// 0 mutes its ads.
    virtual void SetVolume(float volume) = 0;
    virtual void Load(AdFormat format, const std::string& adUnitId, LoadResult done) = 0;
    /// A banner is as wide as the screen.
    virtual std::shared_ptr<AdView> CreateView(AdFormat format, const std::string& adUnitId,
                                               AdPlace place) = 0;
};

/// The events of all ads of one format. Each names its unit id.
struct AdChannel {
    using InfoEvent = ServiceEvent<std::string, std::optional<AdInfo>>;
    using ErrorEvent = ServiceEvent<std::string, std::string>;

    InfoEvent loaded;
    ErrorEvent loadFailed;
    /// Reported once more after a return, like `KitAd::opened`.
    InfoEvent displayed;
    ErrorEvent displayFailed;
    InfoEvent clicked;
    InfoEvent hidden;
    InfoEvent rewardReceived;
    InfoEvent revenuePaid;
    InfoEvent expanded;
    InfoEvent collapsed;
};

/// The SDK of the second network keeps its ads itself, and finds them by unit id.
class AdChannelKit {
public:
    virtual ~AdChannelKit() = default;

    /// Runs the SDK's own consent flow first.
    virtual void Initialize(Callback<> done) = 0;
    /// Whether the player has that flow's form before them. Until it goes, start-up waits.
    virtual bool IsConsentFormOpen() const = 0;
    virtual bool IsInitialized() const = 0;
    virtual AdChannel& Channel(AdFormat format) = 0;

    virtual void Load(AdFormat format, const std::string& adUnitId) = 0;
    virtual bool IsReady(const std::string& adUnitId) const = 0;
    virtual void ShowFullScreen(const std::string& adUnitId) = 0;

    /// A new view loads by itself, and stays hidden.
    virtual void CreateView(AdFormat format, const std::string& adUnitId, AdPlace place) = 0;
    virtual void PlaceView(const std::string& adUnitId, AdPlace place) = 0;
    virtual void ShowView(const std::string& adUnitId) = 0;
    virtual void HideView(const std::string& adUnitId) = 0;
    virtual void DestroyView(const std::string& adUnitId) = 0;

    virtual void SetBannerParameter(const std::string& adUnitId, const std::string& key,
                                    const std::string& value) = 0;
    virtual void SetBannerBackground(const std::string& adUnitId, Color color) = 0;
    virtual void StartBannerRefresh(const std::string& adUnitId) = 0;
};

/// Asks the player about personalised advertising, and remembers the answer.
class ConsentKit {
public:
    /// The error, if there was one.
    using Done = Callback<std::optional<std::string>>;

    virtual ~ConsentKit() = default;

    virtual bool CanRequestAds() const = 0;
    virtual void RequestUpdate(bool underAgeOfConsent, Done done) = 0;
    virtual void ShowFormIfRequired(Done dismissed) = 0;
    virtual bool IsFormOpen() const = 0;
};

} // namespace plum
