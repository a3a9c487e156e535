/*
 * Lets the flag follow the unit whose uid is in holder_, by copying that unit's position at each
 * update. Hold and Drop both go through setHolder, which keeps the old carrier's state and the
 * view in step with the change.
 */
#include "battle/entities/Flag.h"

#include "battle/entities/FieldObjectProxies.h"
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/ids/Uid.h"
#include "data/states/MonsterStateType.h"
#include "sync/ISynchronizer.h"

namespace game {

Flag::Flag(BattleWorld& world) : Entity(world) {
    setProxy(nullProxy<IFlagProxy>());
}

Flag::Flag(int32_t /*level*/, BattleWorld& world) : Flag(world) {
    uid_ = Uid::genMon(Uid::Etc);
}

void Flag::Drop(const Vector3& pos) {
    setPos(pos);
    setHolder(0);
}

void Flag::setHolder(uint64_t newHolder) {
    const uint64_t old = holder_;
    // Naming the same holder again leaves its state alone, though the view is still told. A
    // carrier that is no longer found is skipped.
    Monster* const carrier = old == 0 || old == newHolder ? nullptr : world.findMonster(old);
    if (carrier) carrier->removeLegacyState(MonsterStateType::FlagHolder);
    holder_ = newHolder;
    if (const auto view = getProxy<IFlagProxy>()) view->OnHolderChanged(old, newHolder);
}

void Flag::update(float /*deltaTimeOri*/, int64_t /*now*/) {
    const Monster* const carrier = holder_ == 0 ? nullptr : world.findMonster(holder_);
    // A carrier that is gone or lacks the state moves nothing: the flag stays at its last position
    // and holder_ is kept.
    if (carrier && carrier->getState(MonsterStateType::FlagHolder)) setPos(carrier->getPos());
}

void Flag::sync(ISynchronizer& s) {
    Entity::sync(s);
    s.sync("_uid", uid_);
    s.sync("_holder", holder_);
}

} // namespace game
