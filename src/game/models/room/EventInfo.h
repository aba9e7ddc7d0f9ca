// A timed event that overrides the rules of a room type.
#pragma once
#include "runtime/core/Object.h"

/// The event overrides the room type's rules from createTime to removeTime. It lasts from startTime to endTime: at
/// endTime, players who wait for a round return to the lobby. All times are server times in milliseconds. An endTime or
/// removeTime of -1 means never; a createTime of -1 is in the past.
class EventInfo : public Object {
public:
    static constexpr const char* STATE_SCHEDULED = "eventStateScheduled"; // until createTime
    static constexpr const char* STATE_PREVIEW = "eventStatePreview"; // until startTime
    static constexpr const char* STATE_ACTIVE = "eventStateActive"; // until endTime
    static constexpr const char* STATE_ENDED = "eventStateEnded"; // until removeTime
    static constexpr const char* STATE_REMOVED = "eventStateRemoved";

    EventInfo() = default;
    explicit EventInfo(const protocol::RoomEventInfoMessage& record);

    /// Returns one of the states above.
    const char* eventState() const;
    bool ended() const;
    /// Returns endTime minus the current time, or -1 if the event has no end.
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
    bool dailyEvent = false; // whether the server marks the event as a daily one; not used by the client
    std::int32_t badgeType = -1; // the badge's colour, or -1 for no badge

    // The overridden rules. The first three keep the room type's own value if they are -1.
    std::int32_t roomPattern = -1; // a protocol::RoomPattern
    std::int32_t roomTier = -1; // see RoomType::roomTier()
    std::int32_t roomLevel = -1; // the XP level required to join
    std::int32_t roundWaitInterval = 0; // the pause between two rounds in milliseconds; always overridden

    // Not used by the client
    std::int32_t powerupTableID = -1;
    std::int32_t eventChestTarget = -1;
};
