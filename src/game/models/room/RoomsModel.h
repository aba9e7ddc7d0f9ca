// All known room types. A room type is a kind of room, with its own winning patterns.
#pragma once
#include "game/models/room/RoomType.h"

class RoomsModel : public Object {
public:
    /// Returns the room type of this name, creating it if there is none.
    RoomType* getRoomByType(const std::string& name);

    /// Adds the server's room types, and updates those that are known already.
    void deserializeRooms(const google::protobuf::RepeatedPtrField<protocol::RoomTypeMessage>& records);
    /// Returns null for an unknown id.
    RoomType* getRoomTypeByID(std::uint32_t id) const;
    bool roomIDExists(std::uint32_t id) const { return roomTypesByID_.contains(id); }

    /// The room type that the player last joined, persisted on the device.
    std::string currentRoomTypeName() const;
    void setCurrentRoomTypeName(const std::string& name);

private:
    std::vector<Ref<RoomType>> roomTypes_;
    std::map<std::uint32_t, Ref<RoomType>> roomTypesByID_;
};
