#pragma once

#include <functional>

namespace plum {

/// The store's own "rate this game" card.
class AppReview {
public:
    virtual ~AppReview() = default;

    virtual void RequestReviewFlow(std::function<void(bool ready)> done) = 0;
    /// Shows the card that was requested. The store never tells what the player answered.
    virtual void LaunchReviewFlow(std::function<void(bool shown)> done) = 0;
};

} // namespace plum
