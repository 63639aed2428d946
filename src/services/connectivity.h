#pragma once

namespace plum {

/// Called on the game's thread, in any frame: answer at once with the last known state.
class Connectivity {
public:
    virtual ~Connectivity() = default;

    /// The device is on some network.
    virtual bool IsNetworkReachable() const = 0;
    /// A probe has found that the network leads to the internet.
    virtual bool IsInternetVerified() const = 0;
};

} // namespace plum
