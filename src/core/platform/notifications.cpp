/*
 * Asks for notification permission shortly after the start, then clears the earlier notifications
 * and schedules the reminders of the `ReminderTable` resource anew. `Initialize` starts a routine
 * that ends in `ScheduleNotification`, and `Send` turns each table entry into a `Notification` for
 * the service. The scheduling steps run inside `Attempt`, which logs an exception and reports it
 * instead of passing it on.
 */
#include "core/platform/notifications.h"

#include "core/build_settings.h"
#include "core/text/date_time.h"
#include "core/text/localization.h"
#include "engine/base/random.h"
#include "engine/data/resources.h"
#include "services/notification_service.h"

namespace plum {

namespace {

constexpr float kPermissionDelay = 1;
constexpr auto kGroupId = "Main";
constexpr auto kChannelId = "noti_channel_id";

/// Returns whether the step succeeded. The game continues either way.
bool Attempt(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        LogWarning("Notifications: {}", error.what());
        return false;
    }
}

// The group comes before the channel because the channel refers to it by id.
void StartAfresh() {
    NotificationService& service = Service<NotificationService>();
    service.RegisterChannelGroup(kGroupId, "Main notifications");
    service.RegisterChannel({.id = kChannelId,
                             .name = "Get back to the game!",
                             .description = "Notification from " + BuildSettings::Instance().productName,
                             .group = kGroupId,
                             .highImportance = true});
    service.CancelAll();
}

DateTime FireTimeOf(const Reminder& reminder) {
    const DateTime now = DateTimeUtility::GetNow();
    if (!reminder.dailyAtHour) {
        return now.AddMinutes(reminder.afterMinutes);
    }

    // The delay is added to today's hour, not to the current time. With `dailyAtHour` 9 and
    // `hoursLaterIfPassed` 24, a call at 08:00 gives today 09:00, and a call at 10:00 gives
    // tomorrow 09:00.
    const DateTime today = now.Date().AddHours(*reminder.dailyAtHour);
    return today < now ? today.AddHours(reminder.hoursLaterIfPassed) : today;
}

} // namespace

void GameNotificationManager::Initialize() {
    if (FindService<NotificationService>()) {
        StartRoutine(RequestNotificationPermission());
    }
}

Routine GameNotificationManager::RequestNotificationPermission() {
    co_await Seconds(kPermissionDelay);

    // The service fills in this answer, and the routine stays suspended until it does, so it
    // schedules nothing while the player is still being asked.
    const Answer<bool> permission;
    Service<NotificationService>().RequestPermission(permission);
    const bool granted = co_await permission;
    LogInfo("Request Notification Permission = {}", granted ? "Allowed" : "Denied");
    ScheduleNotification();
}

void GameNotificationManager::ScheduleNotification() {
    LogInfo("Schedule Notification");
    // This must run before the first `Send`, since `CancelAll` would remove the new reminders too.
    Attempt(StartAfresh);

    // With the flag off, the test is not even tried. With it on, a test that throws also keeps the
    // table's reminders from being scheduled.
    if (showTestNotifications && !Attempt([this] { SendTestNotification(); })) {
        return;
    }
    // Each reminder has its own `Attempt`, so one that throws does not stop those after it.
    for (const Reminder& reminder : Asset<ReminderTable>().scheduled) {
        Attempt([&] { Send(reminder); });
    }
}

int GameNotificationManager::Send(const Reminder& reminder) {
    // The empty check comes first, so `Pick` is not called on an empty list. A repeat of 0 marks a
    // reminder that fires once.
    const Notification notification{
        .title = reminder.title ? Localize(*reminder.title) : BuildSettings::Instance().productName,
        .text = reminder.texts.empty() ? "" : Localize(LooksRandom().Pick(reminder.texts)),
        .fireTime = FireTimeOf(reminder).ticks,
        .repeatSeconds = reminder.dailyAtHour ? kSecondsPerDay : 0,
        .smallIcon = reminder.icons ? "icon_2" : "",
        .largeIcon = reminder.icons ? "icon_1" : ""};
    return Service<NotificationService>().Schedule(notification, kChannelId);
}

void GameNotificationManager::SendTestNotification() {
    NotificationService& service = Service<NotificationService>();
    const int id = Send(Asset<ReminderTable>().test);

    LogInfo("Starting Notification Checks..");
    switch (service.StatusOf(id)) {
    case NotificationService::Status::Unknown:
        LogInfo("Notification Status Unknown, resending the notification..");
        break;
    case NotificationService::Status::Delivered:
        service.Cancel(id);
        LogInfo("Notification already delivered, removing the notification..");
        break;
    case NotificationService::Status::Scheduled: LogInfo("Notification scheduled, rescheduling.."); break;
    }
}

REGISTER_COMPONENT(GameNotificationManager);

} // namespace plum
