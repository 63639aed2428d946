#pragma once

#include "ads/ad_config.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"

#include <set>

namespace plum {

/// Starts the ad networks' SDKs once both the remote values and the player's consent are known. The two may
/// arrive in either order. Each time both have arrived, the ad managers are initialised again.
class AdStartUp : public Component {
public:
    struct Options {
        /// The second network's SDK asks for consent itself. It starts as soon as the remote values arrive,
        /// and consent counts as given once it is ready.
        bool useUMPFromMax = true;
        bool enableLog = false;
    };

    void Begin(Options beginOptions);

    /// Whether the network list of each format has been built.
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

    /// A lost connection often explains a missing ad, so changes are logged.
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
    /// The networks whose SDK has been told to start.
    std::set<AdNetwork> isNetworkInit;
};

} // namespace plum
