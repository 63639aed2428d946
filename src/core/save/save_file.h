#pragma once

#include "core/records/player_data.h"

#include <optional>
#include <string>

/// The player record on disk. Every save also goes into a spare copy, which steps in when the file itself is
/// found damaged.
namespace plum::save_file {

/// Nothing for a new player. A damaged file is put aside under the name "<file>.damaged-N", and a spare
/// copy that holds more progress than the file under "<file>.spare.kept-N".
std::optional<PlayerData> Read();
/// What was written outlasts a kill at once, and a power cut a moment later: no frame waits for the disk.
bool Write(const std::string& text);
/// Waits until the last save outlasts a power cut too. False, and logged, when that failed.
bool Flush();
/// Leaves an empty file, and no spare copy.
void Clear();

} // namespace plum::save_file
