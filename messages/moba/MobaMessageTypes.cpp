#include "messages/moba/MobaEvents.h"
#include "messages/moba/Rankings.h"
#include "messages/moba/ResourceDungeon.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindMobaMessages(SerializerBinder& binder) {
    binder.bind<MobaKillNotify, MobaTowerDestroyNotify, MobaBuffNotify, MobaGameStateChangedNotify>();
    binder.bind<MobaResultNotify>();
    binder.bind<Rank_GetInfo, Rank_GetInfo::Result>();
    binder.bind<ResourceDungeon_GetStatus, ResourceDungeon_GetStatus::Result>();
    binder.bind<ResourceDungeon_StartBattle, ResourceDungeon_StartBattle::Result>();
    binder.bind<ResourceDungeon_Leave, ResourceDungeon_Leave::Result, ResourceDungeon_StartingNotify>();
    binder.bind<ResourceDungeon_AcquisitionNotify, ResourceDungeon_AcquisitionDailyReset>();
    binder.bind<ResourceDungeon_AcquireDenialNotify, ResourceDungeon_Alarm_TimeLeft>();
    binder.bind<ResourceDungeon_Alarm_KickOut>();
}

} // namespace game
