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
    /// The key of the text beside the reward, which is given the amount, or the minutes.
    std::string des;

    FIELDS(CollectorCheckpoint, point, type, count, des);
};

/// The collector: for two days the pieces of one colour that burst in won levels fill a track of prizes.
/// All of it works on the live record's `collectorData`, and in universal time.
namespace CollectorUtility {

inline constexpr int expiredDuration = 48 * 60 * 60;
/// The pause between two events.
inline constexpr int delayTime = 30 * 60;
/// The pack index once the last checkpoint is reached; before the first it is -1.
inline constexpr int kTrackFinished = -2;

const std::vector<CollectorCheckpoint>& Checkpoints();

/// Unlocked and running. From the unlock level on, asking starts an event that is due.
bool Available();
/// 0 during the pause. Starts an event that is due.
int GetRemainingTimeInSeconds();
void SaveExpireTime();
/// An empty track and a new colour; the end stays as it is.
void GenerateCollectorData();
/// A new event starts now.
void ResetCollectorData();

/// A level starts.
void ResetItemCount();
/// A cell with this piece in it bursts.
void CollectItem(ItemType kind, ColorType color);
/// The level is won.
void ApplyItemCount();

/// The popup has shown all that was collected.
void MarkProgressShown(PlayerCollectorData& data);
/// Records the claim; false when the checkpoint is not reached, or claimed already.
bool Claim(PlayerCollectorData& data, int index);
bool IsClaimable();

int GetPackIndex(int count);
/// The share of the track up to that checkpoint: all segments are drawn equally long.
float GetProgress(int index);
/// The share of the track that `count` items fill; above 1 past its end.
float ProgressValue(int count);
/// The share of the current segment.
float GetCheckpointProgress();
/// "50/100": the count within its segment, and that segment's target.
std::string CountText(int count);

/// Brings a record that was just loaded into range.
void Repair(PlayerCollectorData& data);

} // namespace CollectorUtility

} // namespace plum
