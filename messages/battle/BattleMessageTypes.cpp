#include "messages/battle/AddEntities.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/MoveToTarget.h"
#include "messages/battle/Movement.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindBattleMessages(SerializerBinder& binder) {
    binder.bind<BattleStateNotifyToClient, BattleStateNotifyToClient::Result, EnterBattleState,
                RemoveEntities>();
    binder.bind<EnterBattleState::Result, AddEntities>();
    binder.bind<FollowTarget, MoveAround, StopMove, MoveState, MoveState::Result>();
    binder.bind<MoveToTarget, MoveToTarget::Notify>();
    binder.bind<GetMoveState, GetMoveState::Result, GetBrainState, GetBrainState::Result>();
    binder.bind<SetMainTarget, SetMainTarget::Result, SetAutoBattle, SetPKState>();
    binder.bind<MonsterDieNotify, RewardNotify, MonsterLevelUpNotify>();
    binder.bind<Revive, Revive::Result, Revive::PkPenaltyNotify, Revive::StartNotify, Revive::EndNotify>();
    binder.bind<PvpStateNotify, PeaceRecoverNotify>();
}

} // namespace game
