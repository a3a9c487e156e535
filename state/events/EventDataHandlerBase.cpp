/*
 * Follows whether an event is active and keeps the player's row for it. Init and UpdateActive work
 * out the state from the time and call the hooks of the derived class. Reading goes through
 * FindEventDataSchema; writing finds or creates a row, changes it and hands it to
 * UpdateEventDataSchema. Both sides choose between account and character by restrictType.
 */
#include "state/events/EventDataHandlerBase.h"

#include "records/events/EventUserInfo.h"
#include "state/TeamInfo.h"

namespace game {

void EventDataHandlerBase::Init(std::shared_ptr<EventDataInfo> event, uint32_t curSec) {
    info = std::move(event);
    isActive_ = info->isActivated(curSec);
    // Called whatever the state is, so a derived class hears of an inactive event too.
    // UpdateActive only tells of changes.
    NotifyActiveChanged();
}

void EventDataHandlerBase::NotifyActiveChanged() {
    isActive_ ? OnEventActivated() : OnEventDeactivated();
}

void EventDataHandlerBase::UpdateInfo(const EventDataInfo& newer) {
    // The active state isn't worked out again here: new times take effect with the next
    // UpdateActive.
    if (info->Update(newer)) OnEventInfoChanged();
}

void EventDataHandlerBase::UpdateActive(uint32_t curSec) {
    const bool active = info->isActivated(curSec);
    if (active == isActive_) return;
    // Set before the hooks run, as NotifyActiveChanged chooses by it and a hook may ask IsActive.
    isActive_ = active;
    NotifyActiveChanged();
}

int32_t EventDataHandlerBase::GetValue(const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo,
                                       int32_t pos) const {
    const auto row = FindEventDataSchema(teamInfo, eventUserInfo, *info);
    return row ? row->getProgressByPos(pos) : 0;
}

std::shared_ptr<EventDataSchema> EventDataHandlerBase::SaveValue(TeamInfo& teamInfo,
                                                                 EventUserInfo& eventUserInfo, int32_t idx,
                                                                 int32_t val,
                                                                 bool replaceIfOnlyBigger) const {
    const auto row = FindOrCreateEventDataSchema(teamInfo, eventUserInfo);
    row->setProgressByPos(idx, val, replaceIfOnlyBigger);
    // Needed for a new row, which would otherwise be lost to the player's data.
    UpdateEventDataSchema(teamInfo, eventUserInfo, *info, row);
    return row;
}

std::shared_ptr<EventDataSchema> EventDataHandlerBase::FindEventDataSchema(
    const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo, const EventDataInfo& eventDataInfo) {
    // This choice has to match the one in UpdateEventDataSchema, or a saved row would not be found
    // again.
    return eventDataInfo.restrictType == EventRestrictType::User
               ? eventUserInfo.GetEventDataSchema(eventDataInfo.eventId)
               : teamInfo.findEventDataSchema(eventDataInfo.eventId);
}

std::shared_ptr<EventDataSchema> EventDataHandlerBase::CreateEventDataSchema(
    const TeamInfo& teamInfo, const EventDataInfo& eventDataInfo) const {
    const bool ofAccount = eventDataInfo.restrictType == EventRestrictType::User;
    // The owner's id follows the same choice: the account's userNid or the character's Id.
    return std::make_shared<EventDataSchema>(ofAccount ? teamInfo.team.userNid : teamInfo.team.Id,
                                             info->eventId, info->serverIdx);
}

std::shared_ptr<EventDataSchema> EventDataHandlerBase::FindOrCreateEventDataSchema(
    const TeamInfo& teamInfo, const EventUserInfo& eventUserInfo) const {
    const auto row = FindEventDataSchema(teamInfo, eventUserInfo, *info);
    // A row made here isn't stored yet, so until UpdateEventDataSchema gets it, the next call
    // makes another.
    return row ? row : CreateEventDataSchema(teamInfo, *info);
}

void EventDataHandlerBase::UpdateEventDataSchema(TeamInfo& teamInfo, EventUserInfo& eventUserInfo,
                                                 const EventDataInfo& eventDataInfo,
                                                 const std::shared_ptr<EventDataSchema>& row) {
    if (eventDataInfo.restrictType == EventRestrictType::User) {
        eventUserInfo.updateEventDataSchema(row);
    } else {
        teamInfo.updateEventDataSchema(row);
    }
}

bool EventDataHandlerBase::HasJoinedEvent(const TeamInfo& teamInfo,
                                          const EventUserInfo& eventUserInfo) const {
    // Having a row is what counts as joining, whatever numbers are in it.
    return FindEventDataSchema(teamInfo, eventUserInfo, *info) != nullptr;
}

} // namespace game
