#pragma once

#include "core/records/user.h"
#include "engine/time/routine.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// Requests to the signed-in player's account. Failures are only logged.
namespace plum::CloudServices {

inline constexpr auto environment = "dev";
inline constexpr auto weeklyID = "weekly";
inline constexpr auto alltimeID = "alltime";
/// The name and argument of a script that registers a player's id. The backend does not need it.
inline constexpr auto ScriptCloudCode_PushID = "PushIDToListAllUserID";
inline constexpr auto key = "uId";
/// The preference that says the player's id has been registered.
inline constexpr auto kRegisteredKey = "push_id_to_UserID";

void WriteData(const Json::Map& data);
/// Only sets the preference: the backend already has the id from the sign-in.
void PushIDToList(const std::string& id);
/// Another player's times for the levels of a race that would start now; empty when that fails.
Answer<std::optional<std::vector<DataLevel>>> ReadDataLevel();
/// Posts the current level to both leaderboards, and updates the display name. `action` runs after success or
/// failure, but not if the service never answers.
void UpdatePlayerScore(std::function<void()> action = {});

} // namespace plum::CloudServices
