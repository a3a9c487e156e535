/*
 * Makes the battle messages known to the serializer binder, a request together with its replies
 * and notifications. It holds no state: bindBattleMessages() passes the types on as template
 * arguments, in groups by subject.
 */
#include "messages/battle/AddEntities.h"
#include "messages/battle/Areas.h"
#include "messages/battle/BattleCheats.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/BattleStatusTime.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/MoveToTarget.h"
#include "messages/battle/Movement.h"
#include "messages/battle/States.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

// A nested Result or Notify is a type of its own and is not covered by naming the class around it,
// so a new one needs its own entry here.
void bindBattleMessages(SerializerBinder& binder) {
    binder.bind<BattleStateNotifyToClient, BattleStateNotifyToClient::Result, EnterBattleState,
                RemoveEntities>();
    binder.bind<EnterBattleState::Result, AddEntities>();
    // FollowTarget, MoveAround and StopMove are results themselves and have no request to go with
    // them.
    binder.bind<FollowTarget, MoveAround, StopMove, MoveState, MoveState::Result>();
    binder.bind<MoveToTarget, MoveToTarget::Notify>();
    binder.bind<GetMoveState, GetMoveState::Result, GetBrainState, GetBrainState::Result>();
    binder.bind<SetMainTarget, SetMainTarget::Result, SetAutoBattle, SetPKState>();
    binder.bind<MonsterDieNotify, RewardNotify, MonsterLevelUpNotify>();
    // StartNotify and EndNotify are the two that BattleFollower handles.
    binder.bind<Revive, Revive::Result, Revive::PkPenaltyNotify, Revive::StartNotify, Revive::EndNotify>();
    binder.bind<PvpStateNotify, PeaceRecoverNotify>();
    binder.bind<StartArea, StartArea::Result, EndAreaRequest, EndAreaRequest::Result, AreaPreparedNotify>();
    binder.bind<AreaStartedNotify, AreaEndedNotify>();
    // Notify carries a serialized command, which BattleFollower unpacks and adds to its
    // simulation.
    binder.bind<NetMsg_CmdReq, NetMsg_CmdReq::Result, NetMsg_CmdReq::Notify>();
    binder.bind<CheatKillMonster, CheatKillMonster::Result, CheatSpawnMonster, CheatSpawnMonster::Result>();
    binder.bind<CheatInfTowerSpawnMonster>();
    binder.bind<BattleStatusTime, BattleStatusTime::Result, BattleStatusTimeNotify>();
    binder.bind<LegacyStateAdded, StateRemoved, DotDamageNotify, DamageRanking>();
}

} // namespace game
