// Reminders that the device shows at a set time, whether the game is in front or not.
#pragma once
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/Timers.h"

struct Notification {
    int id = 0;
    std::string title, text;
    std::int64_t time = 0; // milliseconds since 1970
};

/// On a desktop they last between runs, and are shown by the desktop and in the log.
class Notifications : public EventDispatcher {
public:
    static constexpr EventType<Notification> SHOWN{"notificationShown"};

    Notifications();

    /// Takes the place of one with the same id that is still to come.
    void schedule(Notification notification);
    void cancel(int id);

    /// Those still to come, in the order of scheduling.
    const std::vector<Notification>& pending() const { return pending_; }

private:
    void showDue();
    void save() const;

    std::vector<Notification> pending_;
};
