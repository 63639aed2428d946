#pragma once

#include "core/records/player_data.h"

#include <optional>
#include <string>

/// The save file. Every save is also written to a spare copy, which is loaded if the file itself is damaged.
namespace plum::save_file {

/// Empty for a new player. A damaged file is renamed to "<file>.damaged-N", and a spare copy with more
/// progress than the file to "<file>.spare.kept-N".
std::optional<PlayerData> Read();
/// Does not wait for the disk. The save survives a kill at once, and a power cut a moment later.
bool Write(const std::string& text);
/// Waits until the last save is flushed to the disk. False, and logged, when that failed.
bool Flush();
/// Leaves an empty file, and no spare copy.
void Clear();

} // namespace plum::save_file
