// What players do in a battle. The server believes a client where its character stands.
#include "battle/commands/Cmd.h"
#include "battle/commands/CmdSerializer.h"
#include "battle/skills/Skill.h"
#include "data/pets/VehicleData.h"
#include "data/skills/SkillData.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/Movement.h"
#include "messages/pets/Vehicles.h"
#include "messages/skills/BattleCommands.h"
#include "messages/skills/SelectSkill.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/battle/FieldBattle.h"

namespace game {
namespace {

using namespace NetMsg;

Monster& unitOf(Player& player) {
    Monster* const unit = player.unit();
    require(unit != nullptr, "not in a battle");
    return *unit;
}

void moveState(Player& player, const MoveState& request) {
    Monster& unit = unitOf(player);
    if (request.pos.present()) unit.setPos(request.pos->ToVector3());
    unit.setMoveDir(request.dirIdx);
    MoveState::Result notify;
    notify.monsterUid = unit.getUid();
    notify.dirIdx = request.dirIdx;
    notify.pos = request.pos;
    if (unit.vehicle) notify.vehicleType = unit.vehicle->id;
    player.battle->tell(notify, &player);
}

void command(Player& player, const NetMsg_CmdReq& request) {
    const auto cmd = CmdSerializer::deserialize(request.type, request.buf.get());
    require(cmd && cmd->monsterUid == unitOf(player).getUid(), "no command");
    NetMsg_CmdReq::Notify notify;
    notify.type = request.type;
    notify.buf = request.buf;
    player.battle->tell(notify, request.preExecute ? &player : nullptr);
    player.battle->simulation.addCmd(cmd);
}

void selectSkill(Player& player, const SelectSkill& request, SelectSkill::Result& reply) {
    Monster& unit = unitOf(player);
    if (!unit.IsDead()) unit.setPos(request.pos);
    int32_t usedCombo = 0;
    reply.success = unit.selectSkill(request.skillType, SkillTarget(request.target), request.skillRunId,
                                     usedCombo, false, false, request.usedCombo);
    reply.mp = unit.getCurMp();
    unit.getCooltime(request.skillType, reply.cooltimeRemainTick, reply.cooltimeTotalTick);
    if (const Skill* const skill = unit.findSkill(request.skillType)) reply.reqMana = skill->getData().mana;
}

void setMainTarget(Player& player, const SetMainTarget& request) {
    unitOf(player).SetMainTarget(request.targetUid);
}

void rideVehicle(Player& player, const RideVehicle& request) {
    const auto vehicle = player.team->findVehicle(request.vehicleId);
    unitOf(player).rideOn(vehicle ? vehicle->type : Text());
}

void revive(Player& player, const Revive&, Revive::Result&) {
    Monster& unit = unitOf(player);
    require(unit.IsDead() && !unit.isReviving(), "not dead");
    player.battle->revive(unit);
}

const Answers fighting(moveState, command, selectSkill, setMainTarget, rideVehicle, revive);

} // namespace
} // namespace game
