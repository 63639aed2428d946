#pragma once

#include "core/singleton.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

struct Reminder {
    /// A text key; without one the title is the game's name.
    std::optional<std::string> title;
    /// Text keys, of which one is picked.
    std::vector<std::string> texts;
    /// Fires every day at this local hour. Without one it fires once, `afterMinutes` from now.
    std::optional<int> dailyAtHour;
    int hoursLaterIfPassed = 24;
    int afterMinutes = 0;
    bool icons = true;

    FIELDS(Reminder, title, texts, dailyAtHour, hoursLaterIfPassed, afterMinutes, icons);
};

struct ReminderTable {
    static constexpr auto kResource = "data/reminders";

    std::vector<Reminder> scheduled;
    Reminder test;
    std::vector<Reminder> halfDay;

    FIELDS(ReminderTable, scheduled, test, halfDay);
};

/// Schedules the reminders. It replaces all of them at every start, so those that are days ahead only reach a
/// player who has stopped playing.
class GameNotificationManager : public FlaggedComponentSingleton<GameNotificationManager> {
public:
    /// Asks for permission after a second, then schedules the reminders whatever the answer is.
    void Initialize();
    void ScheduleNotification();
    /// Schedules one reminder, in the current language, and returns its id.
    int Send(const Reminder& reminder);

    /// Also schedules a test reminder one minute from now.
    bool showTestNotifications = false;

    FIELDS(GameNotificationManager, showTestNotifications);

private:
    Routine RequestNotificationPermission();
    void SendTestNotification();
};

} // namespace plum
