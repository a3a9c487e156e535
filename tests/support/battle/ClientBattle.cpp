/*
 * Builds a client's simulation from the message that enters a battle. The parameters are decoded
 * first, as they name the field the simulation needs; the snapshot and its entities follow once
 * the world is set up.
 */
#include "tests/support/battle/ClientBattle.h"

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSnapshot.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/ClientMonsterList.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

static std::unique_ptr<BattleSimulation> simulationOf(const NetMsg::EnterBattleState::Result& entered,
                                                      ClientPacketShield& shield) {
    int32_t offset = 0;
    const auto param = std::dynamic_pointer_cast<BattleParam>(SerializerHelper::decodeNet(
        SerializerIdx::BattleParam, entered.buf.get(), offset, entered.length, &shield));
    // The cast also gives null when the buffer holds something other than a BattleParam.
    if (!param) throw InvalidOperationException("The battle has no parameters");
    return std::make_unique<BattleSimulation>(param, *Data::FieldTable()->Get(param->fieldId.get()));
}

ClientBattle::ClientBattle(const NetMsg::EnterBattleState::Result& entered, uint64_t heroId,
                           ClientPacketShield& shield)
    : ClientBattle(simulationOf(entered, shield), heroId) {
    // The delegated constructor has finished by now, so the client's monster list is in place
    // before entities are added.
    simulation->SetSnapshot(*entered.snapshot);
    for (const auto& entity : entered.snapshot->entities) simulation->addEntity(*entity, false);
}

ClientBattle::ClientBattle(std::unique_ptr<BattleSimulation> empty, uint64_t heroId)
    : simulation(std::move(empty)), heroId_(heroId), follower_(*simulation, heroId) {
    world().setMonsterList(std::make_shared<ClientMonsterList>(world()));
}

Monster* ClientBattle::unit(uint64_t uid) const {
    return world().findMonster(uid);
}

} // namespace game
