#pragma once

#include "core/records/user.h"
#include "core/singleton.h"

#include <functional>
#include <string>
#include <vector>

namespace plum {

/// Gives the player an online identity, keeps their profile in the cloud, and measures how long each level
/// takes. It is made once the record has been loaded; a level that may run without it asks `Existing()`.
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

    /// True when a level starts, false when it is won. Lost tries count towards the win that follows.
    void CalTimePlay(bool enable);
    /// Stops counting and forgets the count: the player is back home.
    void ResetTimePlay();
    /// `ResetTimePlay`, but only during a race.
    void AddTotalTimeUser();
    /// The goals are met: records the time under the current level, and adds it to a running race.
    void UpdateDataLevel();

    /// Fetches `listUserId` for a new race. `onDone` runs when the request has ended, whether well or not.
    void GetDataLevel(std::function<void()> onDone);

    /// Seconds spent on the level in progress.
    float timePlay = 0;
    /// True while the time is being counted.
    bool stopCalTime = false;
    /// The level times that the rivals of the next race go by.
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
