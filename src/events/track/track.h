#pragma once

#include "engine/base/lists.h"

// What the collector and the season pass have in common: a row of milestones, each reached at `point` items.

#include <algorithm>
#include <vector>

namespace plum {

/// The index of the last milestone that `count` items reach; -1 before the first.
template <class Milestone>
int LastPointReached(const std::vector<Milestone>& track, int count) {
    return static_cast<int>(std::ranges::upper_bound(track, count, {}, &Milestone::point) - track.begin()) -
           1;
}

/// Where a count stands between two milestones.
struct TrackSegment {
    /// The milestone that the segment leads to.
    int index = 0;
    int filled = 0;
    int width = 1;

    float Share() const { return std::min(1.0f, static_cast<float>(filled) / static_cast<float>(width)); }
};

/// Beyond the end of the track this is still its last segment, filled past its width.
template <class Milestone>
TrackSegment SegmentAt(const std::vector<Milestone>& track, int count) {
    const int index = std::min(LastPointReached(track, count) + 1, static_cast<int>(track.size()) - 1);
    const int start = index > 0 ? track.at(index - 1).point : 0;
    return {.index = index, .filled = count - start, .width = track.at(index).point - start};
}

/// Claims are saved as a list of numbers.
inline bool IsListed(const std::vector<int>& claims, int number) {
    return Contains(claims, number);
}

/// The state of a prize on a track.
enum class PrizeState {
    Locked,
    Ready,
    Claimed
};

inline PrizeState StateOf(bool claimed, bool reached) {
    if (claimed) {
        return PrizeState::Claimed;
    }
    return reached ? PrizeState::Ready : PrizeState::Locked;
}

} // namespace plum
