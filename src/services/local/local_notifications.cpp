/*
 * Keeps scheduled notifications in a map in memory and writes the requests into the journal.
 * Schedule hands out the id that StatusOf and Cancel take later, and a status is worked out on
 * demand by comparing the fire time with the game's clock. Registering, scheduling and CancelAll
 * have no callback, so they report a failing mode by throwing, whereas RequestPermission answers
 * false.
 */
#include "services/local/local_notifications.h"

#include <stdexcept>

namespace plum {

void LocalNotifications::RequestPermission(Callback<bool> done) {
    AnswerLater([this, done] { done(Succeeds() && !Option("refusePermission").AsBool()); });
}

void LocalNotifications::RegisterChannelGroup(const std::string& id, const std::string& groupName) {
    ThrowIfFailing();
    Note("group", Json::Map{{"id", id}, {"name", groupName}});
}

void LocalNotifications::RegisterChannel(const NotificationChannel& channel) {
    ThrowIfFailing();
    Note("channel", Json::Map{{"id", channel.id}, {"name", channel.name}, {"group", channel.group}});
}

int LocalNotifications::Schedule(const Notification& notification, const std::string& channelId) {
    ThrowIfFailing();

    // Whole seconds, cut toward zero: 90.5 seconds ahead is noted as 90, and a fire time in the
    // past gives a negative number.
    const int64_t inSeconds = (notification.fireTime - GameClock().LocalNow()) / kWallTicksPerSecond;
    Note("schedule", Json::Map{{"channel", channelId},
                               {"title", notification.title},
                               {"text", notification.text},
                               {"inSeconds", inSeconds},
                               {"repeatSeconds", notification.repeatSeconds},
                               {"smallIcon", notification.smallIcon},
                               {"largeIcon", notification.largeIcon}});
    // Ids start at 1 and are not reused, since neither Cancel nor CancelAll resets lastId.
    scheduled[++lastId] = notification;
    return lastId;
}

NotificationService::Status LocalNotifications::StatusOf(int id) const {
    const auto entry = scheduled.find(id);
    if (entry == scheduled.end()) {
        return Status::Unknown;
    }
    // repeatSeconds plays no part here, so a repeating notification counts as delivered from its
    // first fire time on.
    return entry->second.fireTime <= GameClock().LocalNow() ? Status::Delivered : Status::Scheduled;
}

void LocalNotifications::Cancel(int id) {
    scheduled.erase(id);
}

void LocalNotifications::CancelAll() {
    ThrowIfFailing();
    Note("cancelAll");
    scheduled.clear();
}

void LocalNotifications::ThrowIfFailing() const {
    if (!Succeeds()) {
        throw std::runtime_error("The notification service does not respond");
    }
}

} // namespace plum
