// What players do in a battle.
#include <algorithm>
#include <array>
#include <cmath>

#include "battle/actions/OperateAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/commands/Cmd.h"
#include "battle/commands/CmdSerializer.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/IBrain.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "battle/world/WayOut.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/characters/PkDeathPenaltyTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/SettingsTable.h"
#include "data/pets/VehicleData.h"
#include "data/skills/SkillData.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/Movement.h"
#include "messages/character/Profile.h"
#include "messages/skills/SelectSkill.h"
#include "server/Answers.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Steps.h"
#include "server/battle/Strikes.h"
#include "server/battle/deaths/LastDeaths.h"
#include "server/battle/deaths/PlayerKills.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/operators/Managers.h"

namespace game {
namespace {

using namespace NetMsg;

// A player orders his character and its pet.
Monster& unitOf(const Player& player, uint64_t uid) {
    Monster& hero = player.needUnit();
    Monster* const pet = hero.world.findMyPet(hero.getUid());
    Monster* const ordered = pet && pet->getUid() == uid ? pet : &hero;
    require(ordered->getUid() == uid, "not_in_battlestate");
    return *ordered;
}

// Whether the numbers can be a place. A changed client may send infinite ones.
bool isPlace(const Vector3& pos) {
    constexpr float farthest = 10'000; // metres
    return std::ranges::all_of(std::array{pos.x, pos.y, pos.z},
                               [](float each) { return std::abs(each) < farthest; });
}
// The same for a target. The name of an NPC is limited as well, because it is sent to everybody in the field.
bool isPlace(const SkillTarget& target) {
    constexpr std::size_t longestName = 100;
    return target.npcId->size() <= longestName && isPlace(target.pos);
}
bool isInField(const BattleWorld& world, const Vector3& pos) {
    return isPlace(pos) && world.isValidPosInWorld(pos);
}

// The place on the ground. A unit above the others could not be hit.
Vector3 onGround(const Monster& unit, const Vector3& pos) {
    return {pos.x, unit.getPos().y, pos.z};
}

// Whether nobody may move, because the battle has not begun or is over. Half a second is allowed for clocks
// that differ.
bool isPaused(const Player& player) {
    const int64_t until = player.battle->simulation.getPauseUntil();
    return until < 0 || until > GameTime::tickIn(0.5f);
}

const CharacterState<Steps> steps("steps"); // whoever signs in again is no faster

struct Workplace {
    Vector3 pos; // where somebody has begun to gather or to build
};
const CharacterState<Workplace> workplaces("workplaces");

// Ends the work of a character who walks away from it. Some metres are allowed for delays of the network.
void endWorkElsewhere(Player& player, const Vector3& pos) {
    constexpr float patience = 4; // metres
    Monster& unit = *player.unit();
    if (unit.isHarvesting() && MathHelper::CalcDist2D(workplaces.of(player).pos, pos) > patience)
        unit.stopOperateAction();
}

// Moves a unit out of a wall, in which a dash may have ended. Nobody could reach it there.
void stepOut(Monster& unit) {
    if (!unit.IsDead() && !unit.warpAction->IsActive()) unit.setPos(wayOut(unit.world, unit.getPos()));
}

// Whether the character may stand where its client says. If not, the client is told the right place.
bool mayStandAt(Player& player, const Vector3& pos) {
    Monster& unit = *player.unit();
    if (unit.IsDead() || isPaused(player) || !isInField(unit.world, pos)) return false;
    if (unit.world.isMovable(pos)) stepOut(unit); // his client has done so, and a thick wall is no leap
    if (mayCheat(player) || steps.of(player).allow(unit, pos, player.connection.heldUp())) {
        endWorkElsewhere(player, pos);
        return true;
    }
    player.battle->refresh(*player.unit(), &player);
    return false;
}

// The same for his pet, which runs wherever its client lets it.
bool mayPetStandAt(const Player& player, const Monster& pet, const Vector3& pos) {
    return !isPaused(player) && isInField(pet.world, pos);
}

void moveState(Player& player, const MoveState& request) {
    Monster& unit = player.needUnit();
    unit.setMoveDir(request.dirIdx); // first: his client may hear of his place, and of this with it
    if (request.pos.present() && mayStandAt(player, request.pos->ToVector3()))
        unit.setPos(onGround(unit, request.pos->ToVector3()));
    MoveState::Result notify;
    notify.monsterUid = unit.getUid();
    notify.dirIdx = request.dirIdx;
    notify.pos = Vec3{unit.getPos().x, unit.getPos().y, unit.getPos().z};
    if (unit.vehicle) notify.vehicleType = unit.vehicle->id;
    player.battle->tell(notify, &player);
}

// Whether an order keeps its unit in the field.
bool staysInField(const BattleWorld& world, const Cmd& cmd) {
    const auto isThere = [&](const Vector3& pos) { return isInField(world, pos); };
    if (const auto* const warp = dynamic_cast<const WarpToTargetCmd*>(&cmd)) return isThere(warp->target);
    if (const auto* const stop = dynamic_cast<const ResetPosCmd*>(&cmd)) return isThere(stop->pos);
    const auto* const walk = dynamic_cast<const MoveToTargetCmd*>(&cmd);
    const auto* const path = walk ? walk->path.get() : nullptr;
    return !walk || (isPlace(walk->target) &&
                     (!path || (path->paths.size() <= std::size_t{NavPath::MaxPathNodeCount} &&
                                std::ranges::all_of(path->paths, isThere))));
}

void keepOnGround(const Monster& unit, Cmd& cmd) {
    if (auto* const stop = dynamic_cast<ResetPosCmd*>(&cmd)) stop->pos = onGround(unit, stop->pos);
    const auto* const walk = dynamic_cast<const MoveToTargetCmd*>(&cmd);
    if (!walk || !walk->path) return;
    for (Vector3& each : walk->path->paths) each = onGround(unit, each);
}

struct Orders {
    int64_t at = -1;     // by the clock of his battle, which stands still in a pause
    int32_t waiting = 0; // given at that time: his units have not carried them out yet
};
const CharacterState<Orders> orders("orders");

// Counts one more order that waits. False when those are too many: they come with the unit to whoever
// arrives, and with hundreds it would have no room in a packet: nobody would see it, for the whole battle.
bool countOrder(const Player& player) {
    constexpr int32_t most = 30;
    Orders& given = orders.of(player);
    const int64_t now = player.battle->simulation.elapsedTicks();
    if (std::exchange(given.at, now) != now) given.waiting = 0;
    return ++given.waiting <= most;
}

// Carries out a command for the character or its pet, and sends it to all clients. The own client also needs
// it if it has not begun by itself.
void command(Player& player, const NetMsg_CmdReq& request) {
    const auto cmd = CmdSerializer::deserialize(request.type, request.buf.get());
    require(cmd != nullptr, "not_in_battlestate");
    const Monster& unit = unitOf(player, cmd->monsterUid);
    require(staysInField(unit.world, *cmd), "field.notfound");
    if (unit.IsDead()) return; // his client may not have heard of it yet
    if (!countOrder(player)) return;
    if (dynamic_cast<const WarpToTargetCmd*>(cmd.get())) needCheats(player);
    auto* const stop = dynamic_cast<ResetPosCmd*>(cmd.get());
    const bool isElsewhere =
        stop && !(unit.isPlayer() ? mayStandAt(player, stop->pos) : mayPetStandAt(player, unit, stop->pos));
    if (isElsewhere) { // he stops all the same, where he is
        if (!unit.isPlayer() || isPaused(player)) return;
        stop->pos = unit.getPos();
    }
    keepOnGround(unit, *cmd);
    cmd->remainTick = 0; // what is allowed now may not be later
    if (auto* const work = dynamic_cast<OperateCmd*>(cmd.get())) {
        if (!OperateAction::isPossible(unit)) return; // nor has he heard of this
        Gathering::begin(player, *work);
        workplaces.of(player).pos = unit.getPos();
        Strikes::gather(player, work->duration);
    }
    NetMsg_CmdReq::Notify notify;
    notify.type = request.type;
    notify.buf = CmdSerializer::serialize(*cmd);
    player.battle->tell(notify, request.preExecute && !isElsewhere ? &player : nullptr);
    player.battle->simulation.addCmd(cmd);
}

// Whether the player's unit, his hero or a pet, may use the skill now.
bool mayUse(const Player& player, Monster& unit, const Skill& skill, const SkillTarget& target) {
    if (skill.isPassive() || isPaused(player)) return false;
    if (player.unit()->IsDead()) return false; // his pet does not fight on without him either
    if (unit.isReviving() || unit.isHarvesting() || Strikes::secondsBusy(player, unit) > 0) return false;
    return Strikes::canReach(unit, skill, target);
}

void selectSkill(Player& player, const SelectSkill& request, SelectSkill::Result& reply) {
    require(!player.visit.watches, "not_in_battlestate"); // his unit is only there for his client
    Monster& unit = unitOf(player, request.monsterUid);
    const SkillTarget target(request.target);
    require(isPlace(target), "field.notfound");
    if (unit.isPlayer() ? mayStandAt(player, request.pos) : mayPetStandAt(player, unit, request.pos))
        unit.setPos(onGround(unit, request.pos));
    if (!isPaused(player)) stepOut(unit);
    const Skill* const skill = unit.findSkill(request.skillType);
    reply.activeSkillWaitSec = Strikes::secondsBusy(player, unit);
    const int32_t step =
        skill && skill->isDefault() ? std::max(request.usedCombo, 0) : -1; // only the plain attack has any
    int32_t usedCombo = 0;
    reply.success =
        skill && mayUse(player, unit, *skill, target) &&
        unit.selectSkill(request.skillType, target, request.skillRunId, usedCombo, false, false, step);
    reply.mp = unit.getCurMp();
    unit.getCooltime(request.skillType, reply.cooltimeRemainTick, reply.cooltimeTotalTick);
    if (skill) reply.reqMana = skill->getData().mana;
    if (reply.success) {
        const Skill* const blow = unit.findSkill(usedCombo); // which a plain attack goes on with
        Strikes::begin(player, unit, blow ? *blow : *skill);
    } else if (skill && !isPaused(player) && !player.unit()->IsDead() &&
               Strikes::comesTooLate(unit, *skill, target)) {
        Strikes::countLate(player, unit);
    }
}

void setMainTarget(Player& player, const SetMainTarget& request) {
    player.needUnit().SetMainTarget(request.targetUid);
}

void setPKState(Player& player, const SetPKState& request) {
    Monster& unit = player.needUnit();
    if (unit.checkState(MonsterStateType::PK) == request.pkState) return;
    if (request.pkState && !unit.world.fieldData.isPKArea()) return; // only there clients have the switch
    if (!request.pkState && !unit.checkState(MonsterStateType::Peace)) return; // nobody hides in a fight
    if (request.pkState) {
        unit.addLegacyState(player.battle->rules.newUid(), MonsterStateType::PK, false, {}, 0, nullptr);
        player.push(*refusal(nullptr, "pk.begins")); // the switch is only a sign
    } else {
        unit.removeLegacyState(MonsterStateType::PK);
    }
}

// Whether the dead can come back before such a battle is over. In others they watch.
bool bringsBackBeforeTheEnd(BattleType type) {
    using enum BattleType;
    constexpr std::array types{NormalDungeon, ResourceDungeon, WorldBoss,    ChaosDungeon,    Moba,
                               GuildRaid,     GuildPvP,        CastleBattle, GuildExpDungeon, GlobalField,
                               GlobalMoba};
    return std::ranges::count(types, type) > 0;
}

// Whether the character may get up now, by the rules that clients follow: on the spot only in open fields,
// elsewhere after some seconds. After the battle winners get up for the result.
bool mayRise(const Player& player, bool inPlace) {
    constexpr float seconds = 7;
    const FieldBattle& battle = *player.battle;
    if (!battle.course) return true;
    if (inPlace || !battle.course->bringsBackTheDead()) return false;
    return battle.course->isOver() || (bringsBackBeforeTheEnd(battle.world().fieldData.type) &&
                                       LastDeaths::isLongerAgo(lastDeaths.of(player).hero, seconds));
}

void reviveElsewhere(Player& player, const std::string& field) {
    const auto& parameters = Data::LoadedTable<GameParameters>();
    WaysOut::free(player); // his last arrow may have hit somebody since: else he would get up among them
    player.unit()->doRevive(parameters.reviveHpRate, parameters.reviveMpRate);
    WaysOut::free(player); // also whom a wolf has killed in a fight with others
    player.pushLater(Revive::PkPenaltyNotify());
    player.goTo(field);
}

// Revives the hero where players arrive, or for crystals where he lies.
void revive(Player& player, const Revive& request, Revive::Result& reply) {
    Monster& unit = player.needUnit();
    require(unit.IsDead() && !unit.isReviving(), "revive.notdead");
    require(mayRise(player, request.crystalRevive), "revive.nothere");
    const std::string elsewhere = placeOfPenalty(player, player.battle->world().fieldData);
    require(elsewhere.empty() || !request.crystalRevive, "revive.nothere");
    if (!elsewhere.empty()) return reviveElsewhere(player, elsewhere);
    if (request.crystalRevive) {
        const int32_t price = Data::LoadedTable<SettingsTable>().crystalToReviveHere;
        require(player.team->hasPoint(RewardType::Crystal, price), "revive.nocrystals");
        player.team->reducePoint(RewardType::Crystal, price, reply.points.edit());
    }
    player.battle->revive(unit, request.crystalRevive);
}

// Forgets how often other players have killed the character.
void resetPkDeath(Player& player, const ResetPkDeath& request, ResetPkDeath::Result& reply) {
    TeamTable& record = player.team->team;
    const int32_t count = record.GetPkDeathCount(TimeUtil::GetCurrentUSec());
    const auto* const penalty = Data::LoadedTable<PkDeathPenaltyTable>().Find(count);
    require(penalty && penalty->resetPrice.present() && count == request.pkDeathCount, "pkdeath.notreset");
    require(player.team->hasPoint(*penalty->resetPrice), "pkdeath.notreset");
    player.team->reducePoint(penalty->resetPrice->type, penalty->resetPrice->point, reply.points.edit());
    record.pkDeathCount = 0;
    reply.pkDeathTime = record.pkDeathTime;
}

void getBrainState(Player& player, const GetBrainState& request, GetBrainState::Result& reply) {
    const Monster* const unit = player.needUnit().world.findMonster(request.monsterUid);
    if (!unit || !unit->getBrain()) return;
    const BrainDebugInfo info = unit->getBrain()->GetDebugInfo();
    reply.name = info.name;
    reply.curNode = info.curNode;
    reply.DebugMsg = info.DebugMsg;
}

void getMoveState(Player& player, const GetMoveState& request, GetMoveState::Result& reply) {
    const Monster* const unit = player.needUnit().world.findMonster(request.monsterUid);
    if (!unit) return;
    reply.pos = unit->getPos();
    reply.rot = unit->getRot();
}

const Answers fighting(moveState, command, selectSkill, setMainTarget, setPKState, revive, resetPkDeath,
                       getBrainState, getMoveState);

} // namespace
} // namespace game
