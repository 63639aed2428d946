/*
 * Runs a timed event in which items of one kind and colour fill a track of checkpoints with packs
 * to claim. `CollectItem` gathers into `itemCountTmp`, `ApplyItemCount` moves that into
 * `itemCount`, and the progress functions read the total against the checkpoints.
 * `MarkProgressShown` then records what has been displayed. Asking for the remaining time is also
 * what starts and renews the event, so that query can change the player's data.
 */
#include "events/collector/collector.h"

#include "core/platform/remote_config.h"
#include "core/records/player_data.h"
#include "core/text/date_time.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/data/resources.h"
#include "events/track/track.h"

#include <fmt/format.h>

namespace plum::CollectorUtility {

namespace {

constexpr ColorType kColors[] = {ColorType::RED, ColorType::YELLOW, ColorType::GREEN, ColorType::BLUE};

struct CollectorTable {
    static constexpr auto kResource = "data/events/collector";

    std::vector<CollectorCheckpoint> checkpoints;

    FIELDS(CollectorTable, checkpoints);
};

PlayerCollectorData& Data() {
    return PlayerData::Current().collectorData;
}

int LastIndex() {
    return static_cast<int>(Checkpoints().size()) - 1;
}

bool IsUnlocked() {
    return PlayerData::Current().match3Data.level >= GameRemoteConfigHandler::Instance().levelUnlockCollector;
}

bool IsReady(const PlayerCollectorData& data, int index) {
    // A pack is ready once its checkpoint is reached, and until its index is listed as claimed.
    return index >= 0 && index <= LastPointReached(Checkpoints(), data.itemCount) &&
           !IsListed(data.claimedPacks, index);
}

} // namespace

const std::vector<CollectorCheckpoint>& Checkpoints() {
    return Asset<CollectorTable>().checkpoints;
}

bool Available() {
    // The order matters: while the event is locked, the time is not asked for, and so no event is
    // started here.
    return IsUnlocked() && GetRemainingTimeInSeconds() > 0;
}

int GetRemainingTimeInSeconds() {
    if (!Data().collectorExpiredTime.empty()) {
        const DateTime end = DateTimeUtility::Get(Data().collectorExpiredTime);
        const DateTime now = DateTimeUtility::GetUtcNow();
        // The old progress is kept until `delayTime` seconds after the end. Only then is it
        // replaced, and the code below starts a new period.
        if (now >= end.AddSeconds(delayTime)) {
            GenerateCollectorData();
        } else if ((end - now).TotalSeconds() <= expiredDuration) {
            return (end - now).SecondsLeft();
        }
        // Else the event began while the clock was ahead. It goes on, but for no longer than any other.
    }

    // Also reached when no time was stored; then the data is kept and only the end is set.
    SaveExpireTime();
    return expiredDuration;
}

void SaveExpireTime() {
    Data().collectorExpiredTime = DateTimeUtility::GetUtcNow().AddSeconds(expiredDuration).ToString();
}

void GenerateCollectorData() {
    // Items not yet applied, the end time and `isIntroduce` carry over. All else, such as the
    // total and the claimed packs, starts afresh. Since the old end time is copied, callers that
    // want a new period must also call `SaveExpireTime`.
    PlayerCollectorData fresh;
    fresh.colorType = RulesRandom().Pick(kColors);
    fresh.itemCountTmp = Data().itemCountTmp;
    fresh.collectorExpiredTime = Data().collectorExpiredTime;
    fresh.isIntroduce = Data().isIntroduce;
    Data() = std::move(fresh);
}

void ResetCollectorData() {
    GenerateCollectorData();
    SaveExpireTime();
}

void ResetItemCount() {
    Data().itemCountTmp = 0;
}

void CollectItem(ItemType kind, ColorType color) {
    if (IsUnlocked() && kind == Data().itemType && color == Data().colorType) {
        ++Data().itemCountTmp;
    }
}

bool ApplyItemCount() {
    PlayerCollectorData& data = Data();
    if (data.itemCountTmp == 0) {
        return false;
    }
    // Empties the pending count in the same step, so a second call adds nothing and returns false.
    data.itemCount += std::exchange(data.itemCountTmp, 0);
    data.sliderCanMove = true;
    return true;
}

void MarkProgressShown(PlayerCollectorData& data) {
    data.claimedItemCount = data.itemCount;
    data.claimedItemCountTemp = data.itemCount;
    data.claimedPackIndex = GetPackIndex(data.itemCount);
    data.sliderCanMove = false;
}

bool Claim(PlayerCollectorData& data, int index) {
    if (!IsReady(data, index)) {
        return false;
    }
    // Listing the index makes `IsReady` false, so each pack can be claimed once.
    data.claimedPacks.push_back(index);
    return true;
}

bool IsClaimable() {
    for (int index = 0; index <= LastIndex(); ++index) {
        if (IsReady(Data(), index)) {
            return true;
        }
    }
    return false;
}

int GetPackIndex(int count) {
    const int reached = LastPointReached(Checkpoints(), count);
    // The last index is never returned, as `kTrackFinished` takes its place.
    return reached == LastIndex() ? kTrackFinished : reached;
}

float GetProgress(int index) {
    // With 4 checkpoints, index 0 gives 0.25 and index 3 gives 1; -1 gives 0, the start of the
    // track.
    return static_cast<float>(index + 1) / static_cast<float>(Checkpoints().size());
}

float ProgressValue(int count) {
    if (GetPackIndex(count) == kTrackFinished) {
        // Not capped: 60 items with a last point of 50 give 1.2.
        return static_cast<float>(count) / static_cast<float>(Checkpoints().back().point);
    }
    const TrackSegment segment = SegmentAt(Checkpoints(), count);
    // Each checkpoint gets an equal part of the bar, however many items it needs. With 4 of them,
    // a share of 0.5 in segment 1 gives 0.375.
    return Lerp(GetProgress(segment.index - 1), GetProgress(segment.index), segment.Share());
}

float GetCheckpointProgress() {
    const int count = Data().itemCount;
    // Unlike `ProgressValue`, this is the share of the current segment alone until the track is
    // finished.
    return GetPackIndex(count) == kTrackFinished ? ProgressValue(count)
                                                 : SegmentAt(Checkpoints(), count).Share();
}

std::string CountText(int count) {
    const TrackSegment segment = SegmentAt(Checkpoints(), count);
    const int target = GetPackIndex(count) == kTrackFinished ? Checkpoints().back().point : segment.width;
    return fmt::format("{}/{}", segment.filled, target);
}

void Repair(PlayerCollectorData& data) {
    // The total comes first because it is the upper bound for the two counts below: -3 becomes 0,
    // which then forces both to 0.
    data.itemCount = std::max(data.itemCount, 0);
    data.claimedItemCount = std::clamp(data.claimedItemCount, 0, data.itemCount);
    data.claimedItemCountTemp = std::clamp(data.claimedItemCountTemp, 0, data.itemCount);
    // The last index is rejected too, since `GetPackIndex` does not produce it. The replacement
    // relies on the count repaired above.
    if (data.claimedPackIndex < kTrackFinished || data.claimedPackIndex >= LastIndex()) {
        data.claimedPackIndex = GetPackIndex(data.claimedItemCount);
    }
    if (!Contains(kColors, data.colorType)) {
        data.colorType = ColorType::RED;
    }
}

} // namespace plum::CollectorUtility
