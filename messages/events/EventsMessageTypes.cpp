/*
 * Registers the event messages with the serializer binder: event and store lock lists, notices,
 * rewards, the battle pass and bring-back. Requests that get a reply are bound with it.
 */
#include "messages/events/BattlePass.h"
#include "messages/events/BringBack.h"
#include "messages/events/EventDataList.h"
#include "messages/events/EventNotices.h"
#include "messages/events/EventRewards.h"
#include "messages/events/StoreLocks.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindEventsMessages(SerializerBinder& binder) {
    // The parts of the list travel as messages of their own, so Result_EventData needs binding
    // besides Result.
    binder.bind<GetEventDataList, GetEventDataList::Result_EventData, GetEventDataList::Result>();
    binder.bind<EventData_NewData, EventData_DeleteData, GlobalDropEventList, SpecialInfoList>();
    binder.bind<GetSpecialInfoList, GetSpecialInfoList::Result, EventGameList, TablePatchNotify>();
    binder.bind<EventDataRewardRequest, EventDataRewardRequest::Result>();
    binder.bind<ApplyOneStoreEvent, ApplyOneStoreEvent::Result>();
    binder.bind<BattlePass_Open, BattlePass_GetReward, BattlePass_GetReward::Result>();
    binder.bind<GetStoreLockList, GetStoreLockList::Result_StoreLock, GetStoreLockList::Result>();
    // Neither type has a nested Result, so each stands alone here.
    binder.bind<StoreLockInfo, CheatEvent>();
    binder.bind<BringBack_GetList, BringBack_GetList::Result, BringBack_Execute, BringBack_Execute::Result>();
}

} // namespace game
