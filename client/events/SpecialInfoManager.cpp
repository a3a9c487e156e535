/*
 * Keeps the item types whose special craft is opened by an event. The list comes whole, either as
 * the reply to a request at the start of a battle stage or in a packet, and
 * updateAllspecialInfoList replaces the old one with it. isAbleSpecialCraft answers from this
 * list, and before there is an instance it says no.
 */
#include "client/events/SpecialInfoManager.h"

#include <algorithm>

#include "client/inventory/sources/AcquirableInfoManager.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "data/events/EventDataInfo.h"

namespace game {

bool SpecialInfoManager::isAbleSpecialCraft(ItemType itemType) {
    return Instance && std::ranges::count(Instance->specialCrafts_, itemType) > 0;
}

// None for an event that opens no recipe.
static ItemType craftOf(const EventDataInfo& event) {
    if (event.eventType != EventDataType::Achievement) return ItemType::None;
    for (const auto& unit : event.rewards) {
        // The first such reward decides, and later ones of the same event are not read. For this
        // task type the condition is the item type.
        if (unit && unit->achievementTaskType == AchievementTaskType::SpecialCraft)
            return ItemType{unit->condition};
    }
    return ItemType::None;
}

void SpecialInfoManager::updateAllspecialInfoList(const List<std::shared_ptr<EventDataInfo>>& events) {
    // Starts with the old list and takes the new one below, so that items which dropped out are
    // invalidated too. With A and B before and B and C now it ends as A, B, B, C.
    std::vector<ItemType> changed = std::exchange(specialCrafts_, {});
    for (const auto& event : events) {
        const ItemType craft = event ? craftOf(*event) : ItemType::None;
        if (craft != ItemType::None) specialCrafts_.push_back(craft);
    }
    std::ranges::copy(specialCrafts_, std::back_inserter(changed));
    // Runs after the new list is complete, so that whatever is worked out anew finds the new
    // state.
    for (const ItemType each : changed) AcquirableInfoManager::invalideCache(each);
}

Routine SpecialInfoManager::DoInit(TaskToken) {
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &SpecialInfoManager::onEvents, true);
    }
    co_return;
}
void SpecialInfoManager::OnBattleStageInit(const FieldData&) {
    NetMsgExtension::Request(NetMsg::GetSpecialInfoList(),
                             [self = Ref(this)](const NetMsg::GetSpecialInfoList::Result& reply) {
                                 if (self) self->updateAllspecialInfoList(reply.specialInfolist);
                             });
}
void SpecialInfoManager::onEvents(const NetMsg::SpecialInfoList& message) {
    // Without a character the packet is ignored; the request at the start of a stage fetches the
    // list anyway.
    if (Session::getTeamInfo()) updateAllspecialInfoList(message.specialInfolist);
}

} // namespace game
