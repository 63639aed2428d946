#pragma once

#include "match3/engine/cells/board.h"
#include "match3/stage/stage_record.h"

#include <vector>

namespace plum {

/// The cells among which a butterfly chooses: the first of these groups that is not empty.
///
/// 1. those that serve a stele, wafer, jam or food goal, of which only the first that is open counts,
/// 2. those that serve any other open goal,
/// 3. keys,
/// 4. tiles that can be broken,
/// 5. any piece that can burst.
///
/// A cell that serves two goals stands in the list twice. `isJam` says that the butterfly starts on jam.
Cells GetFlyTargetBoards(const Cells& field, const std::vector<MissionInfo>& goals, bool isJam);

/// One of those cells at random, or null.
Board* GetFlyTargetBoard(const Cells& field, const std::vector<MissionInfo>& goals, bool isJam);

/// Appends the cells where a hit would help a goal of that kind, unless they are busy.
void GetMissionTargetBoards(const Cells& field, MissionKind kind, Cells& list);

} // namespace plum
