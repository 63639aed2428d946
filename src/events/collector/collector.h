#pragma once

#include "core/enums.h"
#include "engine/data/fields.h"

#include <string>
#include <vector>

namespace plum {

struct PlayerCollectorData;

struct CollectorCheckpoint {
    /// Items needed.
    int point = 0;
    RewardType type = RewardType::CurrencyCoin;
    /// Seconds for the unlimited kinds.
    int count = 0;
    /// The key of the text beside the reward. Its placeholder is the amount, or the minutes.
    std::string des;

    FIELDS(CollectorCheckpoint, point, type, count, des);
};

/// The collector event: for two days, pieces of one colour that burst in won levels fill a track of prizes.
/// Its state is `PlayerData::collectorData`. Times are UTC.
namespace CollectorUtility {

inline constexpr int expiredDuration = 48 * 60 * 60;
/// The pause between two events.
inline constexpr int delayTime = 30 * 60;
/// The pack index once the last checkpoint is reached; before the first it is -1.
inline constexpr int kTrackFinished = -2;

const std::vector<CollectorCheckpoint>& Checkpoints();

/// True if unlocked and running. From the unlock level on, the call also starts an event that is due.
bool Available();
/// 0 during the pause. Starts an event that is due.
int GetRemainingTimeInSeconds();
void SaveExpireTime();
/// Clears the track and picks a new colour. The end time does not change.
void GenerateCollectorData();
/// Starts a new event now.
void ResetCollectorData();

/// Call when a level starts.
void ResetItemCount();
/// Call when a piece bursts.
void CollectItem(ItemType kind, ColorType color);
/// Call when the level is won, and again for the pieces of its bonus time. False if there are no new ones.
bool ApplyItemCount();

/// Call when the popup has shown all collected items.
void MarkProgressShown(PlayerCollectorData& data);
/// Records the claim; false when the checkpoint is not reached, or claimed already.
bool Claim(PlayerCollectorData& data, int index);
bool IsClaimable();

int GetPackIndex(int count);
/// The track's fill (0 to 1) at that checkpoint. All segments are drawn equally long.
float GetProgress(int index);
/// The track's fill for `count` items. Above 1 past the end of the track.
float ProgressValue(int count);
/// The fill (0 to 1) of the current segment.
float GetCheckpointProgress();
/// "50/100": the count within its segment, and that segment's target.
std::string CountText(int count);

/// Clamps values from the save file to their valid ranges.
void Repair(PlayerCollectorData& data);

} // namespace CollectorUtility

} // namespace plum
