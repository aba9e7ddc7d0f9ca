// Local notifications, shown at a scheduled time even if the game is in the background.
#pragma once
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/Timers.h"

struct Notification {
    int id = 0; // chosen by the caller
    std::string title, text;
    std::int64_t time = 0; // milliseconds since the Unix epoch
    std::string channelId = {}; // only on Android
    std::string payload = {}; // custom text for the listeners of SHOWN and TAPPED; not saved between runs
};

/// Android groups notifications by channel, under a name that the player sees.
struct NotificationChannel {
    std::string id, name, description;
};

struct NotificationTap {
    Notification notification;
    bool wasAppActive = false; // whether the game was in the foreground when the notification appeared
};

/// On a desktop, pending notifications are saved to a file, so they persist between runs. When due, they are
/// shown as desktop notifications and logged. If the file cannot be read or written, the error is logged and
/// they are kept in memory only.
class Notifications : public EventDispatcher {
public:
    static constexpr EventType<Notification> SHOWN{"notificationShown"};
    /// Desktops do not report taps.
    static constexpr EventType<NotificationTap> TAPPED{"notificationTapped"};

    Notifications();

    void registerChannel(const NotificationChannel& channel) { channels_[channel.id] = channel; }

    /// Replaces a pending notification with the same id. Returns the id of `notification`.
    int schedule(Notification notification);
    void cancel(int id);

    /// Returns the pending notifications in the order they were scheduled.
    const std::vector<Notification>& pending() const { return pending_; }

private:
    void load();
    void showDue();
    void show(const Notification& notification);
    void save() const;

    std::vector<Notification> pending_;
    std::map<std::string, NotificationChannel> channels_;
};
