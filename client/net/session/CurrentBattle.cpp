/*
 * Keeps one static pointer to the running simulation and looks everything else up through it at
 * each call. Nothing is cached, so the answers follow the battle, and a pointer from here should
 * not be kept beyond it.
 */
#include "client/net/session/CurrentBattle.h"

#include "battle/monsters/Monster.h"
#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"

namespace game {

void CurrentBattle::begin(BattleSimulation& simulation, uint64_t heroId) {
    simulation_ = &simulation;
    heroId_ = heroId;
}
void CurrentBattle::end(const BattleSimulation& simulation) {
    // Battles may overlap: if A begins, then B, and then A ends, B is the one stored here and
    // stays. heroId_ needs no reset, since hero() reads it only while there is a simulation.
    if (simulation_ == &simulation) simulation_ = nullptr;
}

Monster* CurrentBattle::hero() {
    return simulation_ ? simulation_->world().findMonster(heroId_) : nullptr;
}
const MonsterInfo* CurrentBattle::heroInfo() {
    const Monster* const unit = hero();
    return unit ? unit->getInfo().get() : nullptr;
}
const FieldData* CurrentBattle::getFieldData() {
    return simulation_ ? &simulation_->world().fieldData : nullptr;
}
const BattleParam* CurrentBattle::param() {
    return simulation_ ? simulation_->param.get() : nullptr;
}
std::string CurrentBattle::getFieldId() {
    return getFieldData() ? std::string(getFieldData()->id) : std::string();
}
uint64_t CurrentBattle::getBattleStateId() {
    return param() ? param()->id : 0;
}
BattleType CurrentBattle::getBattleType() {
    return getFieldData() ? getFieldData()->type : BattleType::None;
}
bool CurrentBattle::isInField() {
    return getFieldData() && getFieldData()->isField();
}

} // namespace game
