/*
 * Converts the server's record of a room event and tells where the event stands in its life.
 * Optional fields that the record lacks keep the defaults of the class, apart from createTime. The
 * state is not stored: each query compares the times with the current server time, so answers can
 * change from one call to the next.
 */
#include "game/models/room/EventInfo.h"

#include "game/net/TimeService.h"
#include "runtime/core/numbers.h"

#include <ctime>

// The record's wait interval is multiplied by 1000 to get milliseconds: 15 becomes 15000.
EventInfo::EventInfo(const protocol::RoomEventInfoMessage& record)
    : id(record.id())
    , name(record.event_name())
    , startTime(std::int64_t(record.event_start_time_ms()))
    , dailyEvent(record.daily_tournament())
    , roundWaitInterval(std::int32_t(record.round_wait_interval() * 1000))
{
    // If the record has no creation time, startTime takes its place and the event goes from
    // scheduled to active without a preview.
    createTime = record.has_event_create_time_ms() ? std::int64_t(record.event_create_time_ms()) : startTime;
    if (record.has_event_end_time_ms())
        endTime = std::int64_t(record.event_end_time_ms());
    if (record.has_event_remove_time_ms())
        removeTime = std::int64_t(record.event_remove_time_ms());
    if (record.has_daily_event_badge())
        badgeType = record.daily_event_badge();
    if (record.has_room_pattern())
        roomPattern = record.room_pattern();
    if (record.has_tier())
        roomTier = std::int32_t(record.tier());
    if (record.has_level())
        roomLevel = std::int32_t(record.level());
    if (record.has_powerups_info())
        powerupTableID = std::int32_t(record.powerups_info());
}

const char* EventInfo::eventState() const
{
    // The times are tested from earliest to latest, which relies on their being in that order. At
    // the exact moment of a boundary, the later state applies.
    const std::int64_t now = TimeService::serverTimeMs();
    if (now < createTime)
        return STATE_SCHEDULED;
    if (now < startTime)
        return STATE_PREVIEW;
    if (endTime == -1 || now < endTime)
        return STATE_ACTIVE;
    if (removeTime == -1 || now < removeTime)
        return STATE_ENDED;
    return STATE_REMOVED;
}

bool EventInfo::ended() const
{
    return endTime != -1 && endTime < TimeService::serverTimeMs();
}

// The result turns negative once the event is over, such as -500 half a second after the end.
std::int64_t EventInfo::timeToEnd() const
{
    return endTime == -1 ? -1 : endTime - TimeService::serverTimeMs();
}

std::string EventInfo::getEventEndDateString() const
{
    if (endTime == -1)
        return {};
    const std::time_t seconds = endTime / 1000;
    std::tm date{};
    // Fills the local struct, unlike localtime(), which returns a shared buffer.
    localtime_r(&seconds, &date);
    const std::string day = std::to_string(date.tm_mday);
    return "ends on " + std::string(monthName(date.tm_mon)) + (day.size() == 1 ? " 0" : " ") + day;
}

std::string EventInfo::dailyEventBadgeTexture() const
{
    constexpr std::array colors{"blue", "green", "pink", "purple", "red"};
    if (badgeType == -1)
        return {};
    // A badgeType of 2 gives "pink", and so does a number outside the list, such as 7.
    const bool known = badgeType >= 0 && badgeType < std::int32_t(colors.size());
    return std::string("daily_event_badges/") + (known ? colors[std::size_t(badgeType)] : "pink");
}

// Both comparisons are strict, so the event is absent at exactly createTime and at exactly
// removeTime.
bool EventInfo::isPresent() const
{
    const std::int64_t now = TimeService::serverTimeMs();
    return createTime < now && (removeTime == -1 || removeTime > now);
}
