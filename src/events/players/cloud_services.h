#pragma once

#include "core/records/user.h"
#include "engine/time/routine.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// What the game asks of the player's account once it is signed in. Failures only reach the log.
namespace plum::CloudServices {

inline constexpr auto environment = "dev";
inline constexpr auto weeklyID = "weekly";
inline constexpr auto alltimeID = "alltime";
/// The script that would register a player's id, and its argument. The backend does without it.
inline constexpr auto ScriptCloudCode_PushID = "PushIDToListAllUserID";
inline constexpr auto key = "uId";
/// The preference that says the player's id has been registered.
inline constexpr auto kRegisteredKey = "push_id_to_UserID";

void WriteData(const Json::Map& data);
/// Only notes that it was done: the backend learns the id from the sign-in.
void PushIDToList(const std::string& id);
/// Another player's times for the levels of a race that would start now; empty when that fails.
Answer<std::optional<std::vector<DataLevel>>> ReadDataLevel();
/// Posts the level, as it is at the call, to both boards, and renews the display name. `action` runs after
/// success and failure alike, but never while the service stays silent.
void UpdatePlayerScore(std::function<void()> action = {});

} // namespace plum::CloudServices
