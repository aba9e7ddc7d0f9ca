// Something that happens in a kind of room for a time, and changes its rules meanwhile.
#pragma once
#include "runtime/core/Object.h"

/// -1 stands for what the event does not change, and for a time that never comes. Times are the server's, in
/// milliseconds.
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
    /// -1 for an event without an end.
    std::int64_t timeToEnd() const;
    /// "ends on Mar 07", in the player's time zone.
    std::string getEventEndDateString() const;
    /// The texture of its badge in the common atlas; empty for none.
    std::string dailyEventBadgeTexture() const;
    /// Created, and not yet removed.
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
