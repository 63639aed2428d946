#pragma once

#include <cstdint>

namespace plum {

/// What the player has seen of the rough services' full-screen ads.
struct AdsSeen {
    int shown = 0;
    int rewardsEarned = 0;
};

/// Makes the services behave as badly as real SDKs do, in ways that the seed decides. All answer on a thread
/// of their own: late, twice or never.
///
/// Full-screen ads lie above the game and cannot be seen by it. They may pause it, and resume it before or
/// after they have reported their end; some lose that report, or never open.
///
/// Call it after `ComposeAreas`, before anything else uses a service.
const AdsSeen& ProvideRoughServices(uint64_t seed);

} // namespace plum
