// Every kind of room that the game has heard of.
#pragma once
#include "game/models/room/RoomType.h"

class RoomsModel : public Object {
public:
    /// Makes the kind when it is new.
    RoomType* getRoomByType(const std::string& name);

    void deserializeRooms(const google::protobuf::RepeatedPtrField<protocol::RoomTypeMessage>& records);
    RoomType* getRoomTypeByID(std::uint32_t id) const;
    bool roomIDExists(std::uint32_t id) const { return roomTypesByID_.contains(id); }

    /// Where the player was last; the device remembers it.
    std::string currentRoomTypeName() const;
    void setCurrentRoomTypeName(const std::string& name);

private:
    std::vector<Ref<RoomType>> roomTypes_;
    std::map<std::uint32_t, Ref<RoomType>> roomTypesByID_;
};
