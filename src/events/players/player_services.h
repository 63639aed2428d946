#pragma once

#include "core/records/user.h"
#include "core/singleton.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

/// Signs the player in, keeps the profile in the cloud, and measures how long each level takes. It is created
/// after the player data is loaded. Code that may run without it uses `Existing()`.
class PlayerServicesManager : public ComponentSingleton<PlayerServicesManager> {
public:
    /// Starts signing in, and returns at once.
    void InitService();
    /// Signs in again if the last try has failed.
    void CheckServiceInit();
    /// Signed in, and online.
    bool IsAvailableGetData() const;
    /// Completes the profile after a sign-in, and saves.
    void InitDataUser(const std::string& id);

    /// Uploads the profile if `isLocalDataChanged` is set: call it after every change.
    void CheckDataLocalDifferrnt();
    void UpdateProfile();

    /// Pass true when a level starts and false when it is won. The time of lost tries is added to the next
    /// win.
    void CalTimePlay(bool enable);
    /// Stops and clears the timer. Call when the player is back home.
    void ResetTimePlay();
    /// `ResetTimePlay`, but only during a race.
    void AddTotalTimeUser();
    /// Call when the goals are met. Records the time for the current level, and adds it to a running race.
    void UpdateDataLevel();

    /// Fetches `listUserId` for a new race. `onDone` runs after success or failure.
    void GetDataLevel(std::function<void()> onDone);

    /// Seconds spent on the level in progress.
    float timePlay = 0;
    /// True while the time is being counted.
    bool stopCalTime = false;
    /// The level times for the rivals of the next race.
    std::vector<DataLevel> listUserId;

private:
    void OnFocus(bool focused) override;

    Routine SignIn();
    Routine RunTimePlay();
    Routine FetchDataLevel(std::function<void()> onDone);
    Routine CountTimeWhenStartRequest();

    /// `timePlay` belongs to a level that is won, so the next one starts from zero.
    bool timeRecorded = false;
    RoutineHandle signingIn;
    RoutineHandle counting;
};

} // namespace plum
