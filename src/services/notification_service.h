#pragma once

#include "engine/time/clock.h"
#include "services/callback.h"

#include <string>

namespace plum {

struct NotificationChannel {
    std::string id;
    std::string name;
    std::string description;
    std::string group;
    bool highImportance = false;
    bool canBypassDoNotDisturb = false;
    bool canShowBadge = false;
    bool enableLights = false;
    bool enableVibration = false;
};

struct Notification {
    std::string title;
    std::string text;
    /// Local time.
    WallTicks fireTime = 0;
    /// 0 for one that fires once.
    int repeatSeconds = 0;
    std::string smallIcon;
    std::string largeIcon;
};

/// Reminders that the system shows while the game is closed. Any call may throw. Threads are as callback.h
/// says.
class NotificationService {
public:
    enum class Status {
        Unknown,
        Scheduled,
        Delivered
    };

    virtual ~NotificationService() = default;

    virtual void RequestPermission(Callback<bool> onGranted) = 0;
    virtual void RegisterChannelGroup(const std::string& id, const std::string& name) = 0;
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    /// Returns the notification's id.
    virtual int Schedule(const Notification& notification, const std::string& channelId) = 0;
    virtual Status StatusOf(int id) const = 0;
    virtual void Cancel(int id) = 0;
    /// Those that are shown and those that are scheduled.
    virtual void CancelAll() = 0;
};

} // namespace plum
