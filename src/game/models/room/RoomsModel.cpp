/*
 * Looks up room types by name or by server id. Both containers refer to the same objects, so an
 * update from the server reaches everyone who holds a type. The name of the last joined type is
 * kept by the platform interceptor, not in this model.
 */
#include "game/models/room/RoomsModel.h"

#include "game/logging/sosTrace.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"

RoomType* RoomsModel::getRoomByType(const std::string& name)
{
    for (const auto& type : roomTypes_)
        if (type->roomTypeName() == name)
            return type;
    // Growing the vector moves only the references, so pointers returned earlier stay valid.
    return roomTypes_.emplace_back(make<RoomType>(name));
}

void RoomsModel::deserializeRooms(
    const google::protobuf::RepeatedPtrField<protocol::RoomTypeMessage>& records)
{
    for (const auto& record : records) {
        RoomType* type = getRoomByType(record.room_type_name());
        type->deserialize(record);
        // Ids are added or reassigned but not removed, so an id left out of a later list still
        // resolves.
        roomTypesByID_[record.room_id()] = type;
    }
}

RoomType* RoomsModel::getRoomTypeByID(std::uint32_t id) const
{
    const auto found = roomTypesByID_.find(id);
    if (found != roomTypesByID_.end())
        return found->second;
    // Callers that expect unknown ids can ask roomIDExists() first, which does not log.
    sosTrace("Could not find room with id " + std::to_string(id), SOSLog::ERROR);
    return nullptr;
}

std::string RoomsModel::currentRoomTypeName() const
{
    return PlatformServices::interceptor()->currentRoomTypeName().value_or("");
}

void RoomsModel::setCurrentRoomTypeName(const std::string& name)
{
    PlatformServices::interceptor()->setCurrentRoomTypeName(name);
}
