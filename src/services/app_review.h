#pragma once

#include "services/callback.h"

namespace plum {

/// The store's own "rate this game" card. Threads are as callback.h says.
class AppReview {
public:
    virtual ~AppReview() = default;

    virtual void RequestReviewFlow(Callback<bool> onReady) = 0;
    /// Shows the card that was requested. The store never tells what the player answered.
    virtual void LaunchReviewFlow(Callback<bool> onShown) = 0;
};

} // namespace plum
