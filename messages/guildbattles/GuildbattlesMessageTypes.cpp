#include "messages/guildbattles/GuildBattleField.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindGuildbattlesMessages(SerializerBinder& binder) {
    binder.bind<GuildUnionRequest, GuildUnionRequest::Result>();
    binder.bind<GuildUnionComplete, GuildUnionComplete::Result>();
    binder.bind<GuildUnionRequestCancel, GuildUnionRequestCancel::Result>();
    binder.bind<GuildUnionRequestReject, GuildUnionRequestReject::Result>();
    binder.bind<GuildUnionDestroy, GuildUnionDestroy::Result>();
    binder.bind<GuildUnionReuqestAutoCancel, GuildUnionReuqestAutoCancel::Result>();
    binder.bind<GuildUnionReuqestInfo, GuildUnionReuqestInfo::Result>();
    binder.bind<GuildUnionList, GuildUnionList::Result>();
    binder.bind<GuildBattleField_GetStatus, GuildBattleField_GetStatus::Result>();
    binder.bind<GuildBattleField_StartBattle, GuildBattleField_StartBattle::Result>();
    binder.bind<GuildBattleField_Leave, GuildBattleField_Leave::Result, GuildBattleField_StartingNotify>();
    binder.bind<GuildBattleField_Result, GuildBattleField_SkyLightTowerStateNotify>();
    binder.bind<GuildBattleField_SkyLightTowerRewardNotify>();
    binder.bind<GetGuildExpDungeonList, GetGuildExpDungeonList::Result>();
    binder.bind<CreateGuildExpDungeon, CreateGuildExpDungeon::Result>();
    binder.bind<EnterGuildExpDungeonBattle, EnterGuildExpDungeonBattle::Result>();
    binder.bind<LeaveGuildExpDungeonBattle, LeaveGuildExpDungeonBattle::Result, GuildExpDungeonResult>();
    binder.bind<GuildPvP_TestBattle, GuildPvP_TestBattle::Result>();
    binder.bind<GuildPvPQueue_Dequeue, GuildPvPQueue_Dequeue::Result, GuildPvPBattle_StateNotify>();
    binder.bind<GuildPvPBattle_Result, GuildPvPStateNotify, GetGuildPvPRanking, GetGuildPvPRanking::Result>();
    binder.bind<ReceiveGuildPvPRankingReward, ReceiveGuildPvPRankingReward::Result>();
    binder.bind<GuildParticipateRaid, GuildParticipateRaid::Result>();
    binder.bind<GetGuildRaidList, GetGuildRaidList::Result, GetGuildRaidDetail, GetGuildRaidDetail::Result>();
    binder.bind<CreateGuildRaid, CreateGuildRaid::Result>();
    binder.bind<EnterGuildRaidBattle, EnterGuildRaidBattle::Result>();
    binder.bind<LeaveGuildRaidBattle, LeaveGuildRaidBattle::Result>();
    binder.bind<ReceiveGuildRaidReward, ReceiveGuildRaidReward::Result, GuildRaidPlayerDied>();
    binder.bind<GuildRaidBattleResult>();
}

} // namespace game
