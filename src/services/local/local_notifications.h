#pragma once

#include "services/local/stand_in.h"
#include "services/notification_service.h"

namespace plum {

/// Stores the scheduled notifications and shows none. The option "refusePermission" denies the permission.
class LocalNotifications : public NotificationService, public StandIn {
public:
    LocalNotifications() : StandIn("notifications", Reach::OnDevice) {}

    void RequestPermission(Callback<bool> done) override;
    void RegisterChannelGroup(const std::string& id, const std::string& groupName) override;
    void RegisterChannel(const NotificationChannel& channel) override;
    int Schedule(const Notification& notification, const std::string& channelId) override;
    Status StatusOf(int id) const override;
    void Cancel(int id) override;
    void CancelAll() override;

    /// By id, which is the order they were scheduled in.
    const std::map<int, Notification>& Scheduled() const { return scheduled; }

private:
    void ThrowIfFailing() const;

    std::map<int, Notification> scheduled;
    int lastId = 0;
};

} // namespace plum
