#include "client/battle/view/WorldProxy.h"

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"

namespace game {

BattleWorld& WorldProxy::world() const {
    return simul_.world();
}

Monster* WorldProxy::heroMonster() {
    return instance_ ? instance_->world().findMonster(instance_->myTeamId) : nullptr;
}

const BattleParam* WorldProxy::battleParam() {
    return instance_ ? instance_->simul_.param.get() : nullptr;
}

const FieldData* WorldProxy::getFieldData() {
    return instance_ ? &instance_->world().fieldData : nullptr;
}

std::string WorldProxy::getFieldId() {
    return instance_ ? std::string(getFieldData()->id) : std::string();
}

uint64_t WorldProxy::getBattleStateId() {
    return battleParam() ? battleParam()->id : 0;
}

} // namespace game
