#include "runtime/device/Notifications.h"

#include "runtime/core/log.h"
#include "runtime/core/time.h"
#include "runtime/device/Device.h"
#include "runtime/device/Program.h"
#include "runtime/storage/KeyValueStore.h"

namespace {

KeyValueStore store()
{
    return {device.dataFolder, "notifications"};
}

std::string described(const Notification& notification)
{
    return "notification " + std::to_string(notification.id) + ": " + notification.text;
}

}

Notifications::Notifications()
{
    load();
    timers.start(1000, {this, &Notifications::showDue});
}

void Notifications::load()
try {
    for (const Value& each : store().get("pending").values())
        pending_.push_back({each["id"].toInt32(), each["title"].toText(), each["text"].toText(),
            std::int64_t(each["time"].toNumber()), each["channel"].toText()});
} catch (const std::runtime_error& error) {
    logLine(std::string("Cannot read the pending notifications: ") + error.what(), "ERROR");
}

int Notifications::schedule(Notification notification)
{
    std::erase_if(pending_, [&](const Notification& each) { return each.id == notification.id; });
    logLine("In " + std::to_string((notification.time - wallTime()) / 1000) + " s " + described(notification),
        "FINER");
    pending_.push_back(std::move(notification));
    save();
    return pending_.back().id;
}

void Notifications::cancel(int id)
{
    if (std::erase_if(pending_, [&](const Notification& each) { return each.id == id; }))
        save();
}

void Notifications::showDue()
{
    std::vector<Notification> due;
    std::erase_if(pending_, [&](const Notification& each) {
        if (each.time > wallTime())
            return false;
        due.push_back(each);
        return true;
    });
    if (due.empty())
        return;
    save();
    for (const Notification& each : due)
        show(each);
}

void Notifications::show(const Notification& notification)
{
    logLine("Showing " + described(notification), "INFO");
    std::vector<std::string> command{"notify-send", "--", notification.title, notification.text};
    if (const auto channel = channels_.find(notification.channelId); channel != channels_.end())
        command.insert(command.begin() + 1, "--app-name=" + channel->second.name);
    startProgram(command, nullptr);
    dispatchEvent(SHOWN, notification);
}

void Notifications::save() const
try {
    Value list = Value::list();
    for (const Notification& each : pending_)
        list.add(Value::object({{"id", each.id}, {"title", each.title}, {"text", each.text},
            {"time", each.time}, {"channel", each.channelId}}));
    store().set("pending", list);
} catch (const std::runtime_error& error) {
    logLine(std::string("Cannot save the pending notifications: ") + error.what(), "ERROR");
}
