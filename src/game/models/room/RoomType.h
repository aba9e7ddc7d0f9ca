// A type of room: its winning patterns, tier and required level. The class Room is the room that the player has joined.
#pragma once
#include "game/models/room/EventInfo.h"

class BackgroundAsset;
class SoundAsset;

class RoomType : public Object {
public:
    explicit RoomType(std::string roomTypeName, std::string voiceoverGender = "male");
    ~RoomType() override;
    void deserialize(const protocol::RoomTypeMessage& record);

    const std::string& roomTypeName() const { return roomTypeName_; }
    std::string getRoomIconName() const { return "room_icons/" + roomTypeName_; }
    /// The gender of the voice that calls the numbers, such as "male".
    const std::string& voiceoverGender() const { return voiceoverGender_; }

    // A room type can have a background and a soundtrack of its own. The server names none.
    void attachBackground(const std::string& name);
    void attachSoundtrack(const std::string& name);
    /// Returns the background of the tournament's collection if the room type has none.
    Ref<BackgroundAsset> backgroundAsset() const;
    SoundAsset* soundtrack() const;

    // A timed event (see EventInfo) can override the values below.

    /// A number from the server that the client does not use.
    std::uint32_t roomTier() const;
    void setRoomTier(std::uint32_t tier) { roomTier_ = tier; }
    /// A protocol::RoomPattern.
    std::int32_t roomPattern() const;
    void setRoomPattern(std::int32_t pattern) { roomPattern_ = pattern; }
    std::uint32_t requiredXpLevel() const;
    void setRequiredXpLevel(std::uint32_t level) { requiredXpLevel_ = level; }
    /// The time between two rounds, in milliseconds.
    std::int32_t roundWaitInterval() const;
    bool isBlackout() const { return roomPattern() == protocol::Blackout; }

    std::vector<Ref<EventInfo>>& attachedEvents() { return attachedEvents_; }
    /// Returns the event that currently overrides the values above, or null. An event does so until its removeTime,
    /// even if another event begins in the meantime.
    EventInfo* activeEvent() const;
    bool hasActiveEvent() const { return activeEvent(); }
    // Without an active event, these log an error and return an empty name and -1.
    std::string activeEventName() const;
    std::int32_t activeEventID() const;
    EventInfo* getEventByName(std::string_view name) const;

    // When the room type starts and is removed, in milliseconds of server time. deserialize() sets a time to -1 if the
    // server did not send it. The client doesn't use these times.
    std::int64_t roomStartTimestamp = 0;
    std::int64_t roomRemoveTimestamp = -1;

private:
    std::string roomTypeName_;
    std::string voiceoverGender_;
    Ref<BackgroundAsset> background_;
    Ref<SoundAsset> soundtrack_;
    std::uint32_t roomTier_ = 0;
    std::int32_t roomPattern_ = protocol::Normal;
    std::uint32_t requiredXpLevel_ = 0;
    std::int32_t roundWaitInterval_ = 0;
    std::vector<Ref<EventInfo>> attachedEvents_;
    mutable Weak<EventInfo> activeEvent_;
};
