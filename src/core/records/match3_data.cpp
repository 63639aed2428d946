/*
 * Reads and changes the player's booster counts and timed boosters, and repairs a record whose
 * lists are too short. A booster's enum value is its index in the lists. Where a list has no such
 * entry, reading gives 0 and adding does nothing; `Repair` fills the lists so that the entries
 * exist.
 */
#include "core/records/match3_data.h"

#include <algorithm>

namespace plum {

namespace {

constexpr size_t kBoosterKinds = 3;
constexpr size_t kIngameTutorials = 5;
constexpr int kStartingBoosters = 2;
constexpr auto kFirstJewelPack = "jp";

/// The entry of a booster, or null when the list has none for it.
template <class List, class Booster>
auto* EntryOf(List& list, Booster booster) {
    // A negative enum value becomes a huge index here and so fails the range check too.
    const auto index = static_cast<size_t>(booster);
    return index < list.size() ? &list[index] : nullptr;
}

// A negative count takes boosters away, but the result stops at 0: 2 and -5 give 0.
void AddTo(int* counter, int count) {
    if (counter) {
        *counter = std::max(0, *counter + count);
    }
}

template <class T>
void RefillIfShort(std::vector<T>& list, size_t length, T value) {
    // A short list is replaced whole, not padded: a booster list of just 7 becomes 2, 2, 2. A
    // longer list is left alone.
    if (list.size() < length) {
        list.assign(length, value);
    }
}

} // namespace

int PlayerMatch3Data::GetIngameBoosterCount(BoosterType type) const {
    const int* count = EntryOf(ingameBooster, type);
    return count ? *count : 0;
}

int PlayerMatch3Data::GetHeadStartBoosterCount(HeadStartBoosterType type) const {
    const int* count = EntryOf(headStartBoosterCounts, type);
    return count ? *count : 0;
}

void PlayerMatch3Data::AddIngameBooster(BoosterType type, int count) {
    AddTo(EntryOf(ingameBooster, type), count);
}

void PlayerMatch3Data::AddHeadStartBooster(HeadStartBoosterType type, int count) {
    AddTo(EntryOf(headStartBoosterCounts, type), count);
}

int PlayerMatch3Data::GetInfinityRemainingTime(HeadStartBoosterType type) {
    TimedPeriod* period = EntryOf(headStartBoosterInfinities, type);
    return period ? period->GetInfinityRemainingTime() : 0;
}

void PlayerMatch3Data::AddHeadStartBoosterInfinity(HeadStartBoosterType type, int seconds) {
    if (TimedPeriod* period = EntryOf(headStartBoosterInfinities, type)) {
        period->AddInfinity(seconds);
    }
}

void PlayerMatch3Data::Repair() {
    // A level of 0 or less becomes 1.
    level = std::clamp(level, 1, kHighestLevel);
    RefillIfShort(showTutorialIngameBooster, kIngameTutorials, false);
    RefillIfShort(ingameBooster, kBoosterKinds, kStartingBoosters);
    RefillIfShort(showTutorialStartBooster, kBoosterKinds, false);
    RefillIfShort(headStartBoosterCounts, kBoosterKinds, kStartingBoosters);
    RefillIfShort(headStartBoosterInfinities, kBoosterKinds, {});

    if (jewelPackId.empty()) {
        jewelPackId = kFirstJewelPack;
    }
    if (unlockedJewelPackIds.empty()) {
        unlockedJewelPackIds.push_back(kFirstJewelPack);
    }
}

} // namespace plum
