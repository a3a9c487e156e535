#include "messages/skills/Areas.h"
#include "messages/skills/BattleCheats.h"
#include "messages/skills/BattleCommands.h"
#include "messages/skills/BattleStatusTime.h"
#include "messages/skills/SelectSkill.h"
#include "messages/skills/SkillRuns.h"
#include "messages/skills/States.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindSkillsMessages(SerializerBinder& binder) {
    binder.bind<NetMsg_CmdReq, NetMsg_CmdReq::Result, NetMsg_CmdReq::Notify>();
    binder.bind<SelectSkill, SelectSkill::Result, SelectSkill::Notify>();
    binder.bind<SkillActivated, SkillDeactivated, SkillOperExecuted, SkillAutoUsingUpdate>();
    binder.bind<ProjectileCreateNotify, ProjectileExecuted>();
    binder.bind<LegacyStateAdded, StateRemoved, DotDamageNotify, DamageRanking>();
    binder.bind<StartArea, StartArea::Result, EndAreaRequest, EndAreaRequest::Result>();
    binder.bind<AreaPreparedNotify, AreaStartedNotify, AreaEndedNotify>();
    binder.bind<BattleStatusTime, BattleStatusTime::Result, BattleStatusTimeNotify>();
    binder.bind<CheatKillMonster, CheatKillMonster::Result, CheatVehicleAdd, CheatVehicleAdd::Result>();
    binder.bind<CheatVehicleRemove, CheatVehicleRemove::Result>();
    binder.bind<CheatVehicleFatigue, CheatVehicleFatigue::Result>();
    binder.bind<CheatSpawnMonster, CheatSpawnMonster::Result, CheatInfTowerSpawnMonster>();
    binder.bind<CheatEvent, CheatServerCommand, CheatServerCommand::Result>();
}

} // namespace game
