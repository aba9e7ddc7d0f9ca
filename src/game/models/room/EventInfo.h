// A timed event that overrides the rules of a room type.
#pragma once
#include "runtime/core/Object.h"

/// -1 means that a value is not overridden, or that a time is never reached. Times are server milliseconds.
class EventInfo : public Object {
public:
    static constexpr const char* STATE_SCHEDULED = "eventStateScheduled";
    static constexpr const char* STATE_PREVIEW = "eventStatePreview";
    static constexpr const char* STATE_ACTIVE = "eventStateActive";
    static constexpr const char* STATE_ENDED = "eventStateEnded";
    static constexpr const char* STATE_REMOVED = "eventStateRemoved";

    EventInfo() = default;
    explicit EventInfo(const protocol::RoomEventInfoMessage& record);

    const char* eventState() const;
    bool ended() const;
    /// Returns -1 if the event has no end.
    std::int64_t timeToEnd() const;
    /// Returns a text such as "ends on Mar 07", in the player's time zone.
    std::string getEventEndDateString() const;
    /// Returns the name of the badge texture in the common atlas, or an empty string.
    std::string dailyEventBadgeTexture() const;
    /// Returns true between createTime and removeTime.
    bool isPresent() const;

    std::uint32_t id = 0;
    std::string name;
    std::int64_t createTime = -1;
    std::int64_t startTime = 0;
    std::int64_t endTime = -1;
    std::int64_t removeTime = -1;
    bool dailyEvent = false;
    std::int32_t badgeType = -1;
    std::int32_t roomPattern = -1;
    std::int32_t roomTier = -1;
    std::int32_t roomLevel = -1;
    std::int32_t roundWaitInterval = 0; // milliseconds
    std::int32_t powerupTableID = -1;
    std::int32_t eventChestTarget = -1;
};
