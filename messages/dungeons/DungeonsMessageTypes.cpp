/*
 * Binds the messages of the dungeons to the SerializerBinder, one group of calls for each kind of
 * dungeon. A group usually pairs the request that starts a battle with its reply, then adds the
 * message that ends the battle and any notices. Nested types are named explicitly beside the class
 * that holds them, so a new one needs its own entry.
 */
#include "messages/dungeons/BossDungeon.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/DatingDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/dungeons/TutorialDungeon.h"
#include "messages/dungeons/WorldBoss.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindDungeonsMessages(SerializerBinder& binder) {
    binder.bind<NormalDungeon_StartBattle, NormalDungeon_StartBattle::Result>();
    // The outer class is listed too, although only the nested Result is sent. The same holds for
    // the daily, chaos, quest and tower results below.
    binder.bind<NormalDungeon_Result, NormalDungeon_Result::Result, NormalDungeonRemainCountNotify>();
    // Here the result is itself the message, derived from DungeonResult without an outer class, so
    // one type is enough. DatingDungeon_Result is built the same way.
    binder.bind<BossDungeon_Result>();
    binder.bind<ExpDungeon_StartBattle, ExpDungeon_StartBattle::Result>();
    binder.bind<ExpDungeon_Result, ExpDungeon_Result::Result>();
    binder.bind<DailyDungeon_StartBattle, DailyDungeon_StartBattle::Result>();
    binder.bind<DailyDungeon_Result, DailyDungeon_Result::Result>();
    // InfTower_Exit stands alone because it gets no reply.
    binder.bind<InfTower_StartBattle, InfTower_StartBattle::Result, InfTower_StageNotify, InfTower_Exit>();
    binder.bind<InfTower_Result, InfTower_Result::Result>();
    binder.bind<WorldBoss_Enter, WorldBoss_Enter::Result, WorldBoss_Result>();
    binder.bind<ChaosDungeon_StartBattle, ChaosDungeon_StartBattle::Result>();
    binder.bind<ChaosDungeon_Result, ChaosDungeon_Result::Result>();
    binder.bind<TutorialDungeon_StartBattle, TutorialDungeon_StartBattle::Result>();
    binder.bind<TutorialDungeon_Result, TutorialDungeon_Result::Result>();
    binder.bind<DatingRequestRecommends, DatingRequestRecommends::Result>();
    binder.bind<DatingInvite, DatingInvite::Notify, DatingAccept, DatingAccept::Notify>();
    binder.bind<DatingDungeon_Result>();
    binder.bind<QuestDungeon_StartBattle, QuestDungeon_StartBattle::Result>();
    binder.bind<QuestDungeon_Result, QuestDungeon_Result::Result>();
    // The types of this dungeon are spread over five calls, and StartBattle is parted from its
    // Result, which opens the next call. Look through all five before adding or removing one.
    binder.bind<ResourceDungeon_GetStatus, ResourceDungeon_GetStatus::Result, ResourceDungeon_StartBattle>();
    binder.bind<ResourceDungeon_StartBattle::Result, ResourceDungeon_Leave, ResourceDungeon_Leave::Result>();
    // From here on the types are notices derived from NetMsgResult, with no request that they
    // answer.
    binder.bind<ResourceDungeon_StartingNotify, ResourceDungeon_AcquisitionNotify>();
    binder.bind<ResourceDungeon_AcquisitionDailyReset, ResourceDungeon_AcquireDenialNotify>();
    binder.bind<ResourceDungeon_Alarm_TimeLeft, ResourceDungeon_Alarm_KickOut>();
}

} // namespace game
