#pragma once

#include "ads/ad_config.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"

#include <set>

namespace plum {

/// Starts the networks' kits once both the remote values and the player's consent are known. The two may
/// arrive in either order, and every completed pair starts the managers anew.
class AdStartUp : public Component {
public:
    struct Options {
        /// The second kit starts as soon as the remote values are there, and its being ready is the consent.
        bool useUMPFromMax = true;
        bool enableLog = false;
    };

    void Begin(Options beginOptions);

    /// The lists of the formats are built.
    bool IsConfigured() const { return adConfigDic.has_value(); }

    /// A format's entries in the order they are tried; empty when it has none.
    AdNetworkItems ItemsOf(AdFormat format) const;

    Event<AdNetwork> networkReady;

private:
    enum class Handshake {
        Waiting,
        ConsentFirst,
        RemoteConfigFirst
    };

    /// The log line explains many a missing ad.
    Routine LogConnectionChanges();

    void OnRemoteConfig();
    void OnConsent();
    void InitAdvertisement();
    void InitAdmob();
    void InitMax();
    void InitMaxSdk();
    void OnAdmobReady();
    void InitAdManagers(AdNetwork network);

    Options options;
    Handshake shouldInit = Handshake::Waiting;
    std::optional<AdItemsByFormat> adConfigDic;
    /// The kits whose start has been asked for.
    std::set<AdNetwork> isNetworkInit;
};

} // namespace plum
