/*
 * Holds the assets and rules of one kind of room and lets a timed event override the rules. The
 * getters for tier, pattern, level and wait ask activeEvent() on each call and fall back to the
 * values from deserialize() or the setters where the event sets none. No timer is involved: the
 * switch between events happens when a getter is next called.
 */
#include "game/models/room/RoomType.h"

#include "game/GameManager.h"
#include "game/assets/BackgroundAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/logging/sosTrace.h"
#include "game/models/collections/Collection.h"
#include "game/models/tournament/TournamentData.h"

RoomType::RoomType(std::string roomTypeName, std::string voiceoverGender)
    : roomTypeName_(std::move(roomTypeName)), voiceoverGender_(std::move(voiceoverGender))
{
    sosTrace("No background defined for : " + roomTypeName_, SOSLog::ERROR);
    sosTrace("No soundtrack defined for : " + roomTypeName_, SOSLog::ERROR);
}

// Defined here because the header only declares the asset classes, and releasing the references
// needs their full types.
RoomType::~RoomType() = default;

void RoomType::attachBackground(const std::string& name)
{
    // The old asset is purged even if a caller still holds it from backgroundAsset().
    if (background_)
        background_->purge();
    background_ = make<BackgroundAsset>(name);
}

void RoomType::attachSoundtrack(const std::string& name)
{
    if (soundtrack_)
        soundtrack_->purge();
    soundtrack_ = make<SoundAsset>(name, SoundAsset::TYPE_SOUNDTRACK);
}

Ref<BackgroundAsset> RoomType::backgroundAsset() const
{
    if (background_)
        return background_;
    sosTrace("No background for " + roomTypeName_, SOSLog::ERROR);
    // The fallback is not stored: each call makes a new asset, which the caller's reference owns.
    // The result is null if there is no collection either.
    const Collection* collection = gameManager()->tournamentData()->collection();
    return collection ? make<BackgroundAsset>(collection->backgroundPath()) : nullptr;
}

SoundAsset* RoomType::soundtrack() const
{
    if (!soundtrack_)
        sosTrace("No soundtrack for " + roomTypeName_, SOSLog::ERROR);
    return soundtrack_;
}

void RoomType::deserialize(const protocol::RoomTypeMessage& record)
{
    roomPattern_ = record.roompattern();
    roomTier_ = record.room_tier();
    requiredXpLevel_ = record.required_xp_level();
    // The server sends seconds, so 30 becomes 30000 ms.
    roundWaitInterval_ = std::int32_t(record.round_wait_interval() * 1000);
    roomStartTimestamp = record.has_room_start_time_ms() ? std::int64_t(record.room_start_time_ms()) : -1;
    roomRemoveTimestamp = record.has_room_remove_time_ms() ? std::int64_t(record.room_remove_time_ms()) : -1;
}

std::uint32_t RoomType::roomTier() const
{
    const EventInfo* event = activeEvent();
    // An event value of -1 means that the event leaves the tier alone. An event tier of 9 hides a
    // room tier of 3, which returns once the event is removed.
    return event && event->roomTier != -1 ? std::uint32_t(event->roomTier) : roomTier_;
}

std::int32_t RoomType::roomPattern() const
{
    const EventInfo* event = activeEvent();
    return event && event->roomPattern != -1 ? event->roomPattern : roomPattern_;
}

std::uint32_t RoomType::requiredXpLevel() const
{
    const EventInfo* event = activeEvent();
    return event && event->roomLevel != -1 ? std::uint32_t(event->roomLevel) : requiredXpLevel_;
}

std::int32_t RoomType::roundWaitInterval() const
{
    const EventInfo* event = activeEvent();
    // Here 0 is a valid override, and every negative value means none.
    return event && event->roundWaitInterval >= 0 ? event->roundWaitInterval : roundWaitInterval_;
}

// Returns the cached event while it is present, else the first present one in order of attachment.
// If one event runs from 0 to 10 s and another from 5 to 15 s, a caller that asks throughout gets
// the first until 10 s and then the second. The cache is a weak reference, so attachedEvents_ must
// keep the event alive.
EventInfo* RoomType::activeEvent() const
{
    // The active event stays active until it is removed, even if others start.
    if (!activeEvent_ || !activeEvent_->isPresent()) {
        const auto found =
            std::ranges::find_if(attachedEvents_, &EventInfo::isPresent, &Ref<EventInfo>::operator*);
        activeEvent_ = found == attachedEvents_.end() ? nullptr : found->get();
    }
    return activeEvent_;
}

std::string RoomType::activeEventName() const
{
    if (const EventInfo* event = activeEvent())
        return event->name;
    sosTrace(
        "Trying to get event name from room \"" + roomTypeName_ + "\" with no active event", SOSLog::ERROR);
    return {};
}

std::int32_t RoomType::activeEventID() const
{
    if (const EventInfo* event = activeEvent())
        return std::int32_t(event->id);
    sosTrace(
        "Trying to get event id from room \"" + roomTypeName_ + "\" with no active event", SOSLog::ERROR);
    return -1;
}

// Ignores the event's times, so the result may not have begun or may already be removed. With
// duplicate names the first attached wins.
EventInfo* RoomType::getEventByName(std::string_view name) const
{
    const auto found =
        std::ranges::find_if(attachedEvents_, [name](const auto& event) { return event->name == name; });
    return found == attachedEvents_.end() ? nullptr : found->get();
}
