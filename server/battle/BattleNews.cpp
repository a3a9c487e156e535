/*
 * Turns what happens in a battle world into messages and passes them to the Tell function. Some
 * events arrive through handlers that the constructor adds to the world's events, the others
 * through the overridden callbacks. Most messages go out at once, but two stores hold some back.
 * works_ is a stack of operations under way: the start of an operation pushes an entry, its
 * effects collect there, and its result takes the entry off and is told before them. early_ keeps
 * what a unit did before it entered the world, until its arrival has been told.
 */
#include "server/battle/BattleNews.h"

#include <algorithm>

#include "battle/actions/WarpAction.h"
#include "battle/monsters/Monster.h"
#include "battle/projectiles/ProjSyncData.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterState.h"
#include "battle/world/NavPath.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "messages/battle/AddEntities.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/MoveToTarget.h"
#include "messages/battle/Movement.h"
#include "messages/battle/States.h"
#include "messages/pets/Vehicles.h"
#include "messages/skills/SelectSkill.h"
#include "messages/skills/SkillRuns.h"

namespace game {

using namespace NetMsg;

namespace {

// Works for message types that have a monsterUid; the caller fills in the other fields.
template <class Message>
Message about(const Monster& unit) {
    Message message;
    message.monsterUid = unit.getUid();
    return message;
}

} // namespace

// The handlers added here keep a plain pointer to this object, so it must stay at its address and
// live for as long as the world can raise events.
BattleNews::BattleNews(BattleWorld& world, Tell tell) : tell_(std::move(tell)) {
    hearOfEntities(world.events);
    hearOfMoves(world.events);
    hearOfSkills(world.events);
    hearOfStates(world.events);
}

std::shared_ptr<EntitySnapshot> BattleNews::snapshotOf(Entity& entity) {
    auto snapshot = std::make_shared<EntitySnapshot>();
    snapshot->buf = Entity::Write(entity);
    return snapshot;
}

// Leaves the spawned flag as the message type sets it; the handler for added entities fills it in
// afterwards.
AddEntities BattleNews::arrivalOf(Entity& entity) {
    AddEntities message;
    message.monSnapshots = std::vector{snapshotOf(entity)};
    return message;
}

// --- Who is there ---

void BattleNews::hearOfEntities(BattleWorldEvents& events) {
    events.onEntityAdded.add(
        [this](Entity& entity, float, bool spawned, const SpawnData*, const Maybe<Vec3>&) {
            if (entity.syncRange() == EntitySyncRange::None) return; // each world has its own
            AddEntities message = arrivalOf(entity);
            message.spawned = spawned;
            tell(message);
            // Extracting takes the entry out of the map, so these deeds are told once. They come
            // after the arrival because they name the new unit by a uid that clients learn from
            // it.
            const auto did = early_.extract(entity.getUid());
            if (!did.empty()) tell(did.mapped());
        });
    events.onEntityRemoved.add([this](Entity& entity) {
        RemoveEntities message;
        message.uids = {entity.getUid()};
        tell(message);
    });
}

// A death without a killer is told with 0 as the killer's uid.
void BattleNews::onMonsterDie(Monster& unit, const DamageInfo& hit, Monster* killer) {
    MonsterDieNotify message;
    message.deadMonsterUid = unit.getUid();
    message.killerMonsterUid = killer ? killer->getUid() : 0;
    message.damage = hit.dmg;
    message.blowaway = hit.isBlowaway;
    tell(message);
}

void BattleNews::reviveStarted(const Monster& unit, float hpRate, float mpRate) const {
    auto message = about<Revive::StartNotify>(unit);
    message.revivePos = unit.getPos();
    message.angle = unit.getRot();
    message.hpRate = hpRate;
    message.mpRate = mpRate;
    tell(message);
}

// The unit is written as it is at this moment, so its HP, place and the like must be restored
// before the call. Later changes are not in the message.
void BattleNews::onMonsterRevive(Monster& unit) {
    auto message = about<Revive::EndNotify>(unit);
    message.buf = Entity::Write(unit);
    tell(message);
}

// --- Moves: of the server's units. A player's character walks by orders that all clients get. ---

void BattleNews::hearOfMoves(BattleWorldEvents& events) {
    events.onMonsterMoveStarted.add([this](Monster& unit) {
        // A unit without a brain is steered by a client, so its moves are left out here, as are
        // moves that lead to no target.
        if (!unit.getBrain() || !unit.isMovingToTarget()) return;
        auto message = about<MoveToTarget::Notify>(unit);
        message.pos = unit.getPos();
        message.target = unit.getMoveTarget();
        // The message gets a path object of its own, so it does not depend on the unit's path
        // staying the same.
        message.path = std::make_shared<NavPath>(unit.getPath());
        message.moveToDist = unit.getMoveToDist();
        tell(message);
    });
    events.onMonsterStop.add([this](Monster& unit, const Vector3& pos) {
        if (!unit.getBrain() || unit.warpAction->IsActive()) return; // its place is where that leads
        auto message = about<StopMove>(unit);
        message.pos = Vec3{pos.x, pos.y, pos.z};
        tell(message);
    });
    events.onMonsterRide.add([this](Monster& unit, const Text& vehicle) {
        auto message = about<RideVehicle::Result>(unit);
        message.vehicleType = vehicle;
        tell(message);
    });
    events.onSetMainTarget.add([this](Monster& unit, uint64_t target) {
        auto message = about<SetMainTarget::Result>(unit);
        message.targetUid = target;
        tell(message, &unit); // his own client may have chosen the next one by then
    });
}

// --- Skills ---

void BattleNews::hearOfSkills(BattleWorldEvents& events) {
    events.onSkillActivated.add([this](Monster& unit, int32_t skillType, const SkillTarget& target,
                                       int32_t runId) { skillActivated(unit, skillType, target, runId); });
    events.onSkillDeactivated.add([this](Monster& unit, Skill& skill, int32_t runId, bool terminated) {
        auto message = about<SkillDeactivated>(unit);
        message.skillType = skill.getSkillType();
        message.skillRunId = runId;
        message.terminated = terminated;
        // A passive skill can end through the very operation that is being applied to its unit.
        // Its end then waits behind that operation's result, while the end of another skill is
        // told at once.
        skill.isPassive() ? tellAfterWork(unit, message) : tell(message);
    });
    events.onProjectilesCreated.add([this](Monster& shooter, Skill& skill,
                                           const SkillProjectileFireData& fire, int32_t timingNum,
                                           const BattleWorldEvents::Projectiles& made) {
        if (!fire.needSync()) return; // clients make the others themselves
        auto message = about<ProjectileCreateNotify>(shooter);
        message.skillType = skill.getSkillType();
        message.timingNum = timingNum;
        // All projectiles of one shot travel in one message, in the order in which they were made.
        for (const auto& projectile : made) {
            message.projSyncDatas.edit().push_back(std::make_shared<ProjSyncData>());
            message.projSyncDatas.edit().back()->buf = projectile->Write();
        }
        tell(message);
    });
}

// The choice makes a client's unit pay for the skill. That also starts it for players' characters, whose own
// client has done both already. All other units start with the activation.
void BattleNews::skillActivated(Monster& unit, int32_t skillType, const SkillTarget& target,
                                int32_t skillRunId) {
    // The skill must be one that the unit has. Passive skills are not chosen, so they skip this
    // block, and for a player's character too they are told by the activation below.
    if (!unit.findSkill(skillType)->isPassive()) {
        auto choice = about<SelectSkill::Notify>(unit);
        choice.skillType = skillType;
        choice.target = target.toInfo();
        choice.skillRunId = skillRunId;
        choice.pos = unit.getPos();
        // The unit's own client is left out because it made this choice itself.
        tell(choice, &unit);
        if (unit.isPlayer()) return;
    }
    auto message = about<SkillActivated>(unit);
    message.skillType = skillType;
    message.target = target;
    message.skillRunId = skillRunId;
    message.pos = {unit.getPos(), unit.getRot()};
    tellAfterWork(unit, message);
}

void BattleNews::onExecuteOperationEffectToTarget(Monster&, Skill&, const SkillOperation& operation,
                                                  int32_t skillRunId, int32_t timingIdx, Monster& target) {
    // Pushing at the end keeps the innermost operation last, which the searches from the back rely
    // on. A dead target gets no entry; its result then finds none in endWork and is told without
    // any effects. The address of the operation serves as its identity and is not followed here.
    if (!target.IsDead()) works_.push_back({target.getUid(), &operation, skillRunId, timingIdx, {}, {}});
}

// Ends what onExecuteOperationEffectToTarget began. If a hit breaks a shield, the entry is pushed
// first, the removal of the state puts its id into that entry, and here the hit is told before the
// loss of the shield.
void BattleNews::onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation& operation,
                                                int32_t skillRunId, int32_t timingIdx, Monster& target,
                                                const OperationResult& result) {
    const auto message = std::make_shared<SkillOperExecuted>(about<SkillOperExecuted>(self));
    message->skillType = skill.getSkillType();
    message->operNum = skill.getData().getOperNum(&operation);
    message->timingIdx = timingIdx;
    message->skillRunId = skillRunId;
    message->target = target.getUid();
    message->result = std::make_shared<OperationResult>(result);

    // The entry must be off the stack before workOn is asked below, or this operation would be
    // found as its own surroundings and its messages would never leave.
    Work over = endWork(target, operation, skillRunId, timingIdx);
    // With nothing else to tell, warp and healing stay in the one message. Otherwise a result with
    // healAmount 50 and one collected message becomes three: the result with healing 0, the
    // collected message, then a result with healing 50 alone.
    if (!over.results.empty() && (result.warpInfo || result.healAmount > 0)) {
        // The warp and the healing were applied after the other results, so they are sent as a message of
        // their own after those.
        const auto last = std::make_shared<SkillOperExecuted>(*message);
        // The copied message still shares its result with the first one. It needs a fresh one
        // before the values are moved over, or both messages would change together.
        last->result = std::make_shared<OperationResult>();
        last->result->warpInfo = std::exchange(message->result->warpInfo, nullptr);
        last->result->healAmount = std::exchange(message->result->healAmount, 0.0f);
        over.results.push_back(last);
    }
    over.results.insert(over.results.begin(), message);
    // The caster is not in the world yet, so clients could not match its uid. Its messages wait in
    // early_ until it is added. A unit that was already removed does not wait, as no arrival would
    // follow.
    if (!self.IsRemovedFromWorld() && self.world.findMonster(self.getUid()) != &self) {
        Messages& early = early_[self.getUid()];
        // What a new unit did to itself needs no message, because its arrival is written later and
        // shows it as it is by then.
        if (&self == &target) return;
        early.insert(early.end(), over.results.begin(), over.results.end());
        // The loss is worked out now, from the states that the target has at this moment, and not
        // when the caster arrives.
        if (auto loss = lossOf(target, std::move(over.lostStates))) early.push_back(std::move(loss));
        return;
    }
    // This operation was caused by another on the same target, so everything is handed to that one
    // and told after its result. With several levels it moves outwards one level at a time.
    if (Work* const around = workOn(target)) {
        around->results.insert(around->results.end(), over.results.begin(), over.results.end());
        around->lostStates.insert(around->lostStates.end(), over.lostStates.begin(), over.lostStates.end());
        return;
    }
    tell(over.results);
    tellLostStates(target, std::move(over.lostStates));
}

// Searches from the back, so of equal entries the latest is taken. Without a match, as for a dead
// target, the returned work is empty and the list stays unchanged.
BattleNews::Work BattleNews::endWork(const Monster& target, const SkillOperation& operation,
                                     int32_t skillRunId, int32_t timingIdx) {
    const auto isIt = [&](const Work& work) {
        return work.target == target.getUid() && work.operation == &operation &&
               work.skillRunId == skillRunId && work.timingIdx == timingIdx;
    };
    const auto found = std::find_if(works_.rbegin(), works_.rend(), isIt);
    if (found == works_.rend()) return {};
    Work over = std::move(*found);
    // base() of a reverse iterator points one behind its element, so std::prev leads back to it.
    // With A, B and C on the list and B ending, base() is at C, and B and C are erased while A
    // stays.
    works_.erase(std::prev(found.base()), works_.end());
    return over;
}

// The pointer leads into works_ and is good only until an entry is next added or removed.
BattleNews::Work* BattleNews::workOn(const Monster& unit) {
    const auto found = std::find_if(works_.rbegin(), works_.rend(),
                                    [&](const Work& work) { return work.target == unit.getUid(); });
    return found == works_.rend() ? nullptr : &*found;
}

// The message is copied when it has to wait, since the caller's own is gone by the time it is
// told.
template <class Message>
void BattleNews::tellAfterWork(const Monster& unit, const Message& message) {
    Work* const work = workOn(unit);
    work ? work->results.push_back(std::make_shared<Message>(message)) : tell(message);
}

// Whatever was at work has ended without a result.
void BattleNews::onError(Entity& entity, const std::exception&, std::string_view) {
    // The list is emptied before anything is told, so later events cannot attach themselves to
    // operations that will never end. The collected messages still go out, oldest operation first.
    for (Work& work : std::exchange(works_, {})) {
        tell(work.results);
        const Monster* const unit = entity.world.findMonster(work.target);
        // A work holds the uid of its target and no pointer, as the unit may have left the world
        // since. Its lost states then need no message.
        if (unit) tellLostStates(*unit, std::move(work.lostStates));
    }
}

void BattleNews::onProjectileDestroyed(Projectile& projectile, bool) {
    if (!projectile.shouldSendProjectileExecuted()) return;
    ProjectileExecuted message;
    message.monsterUid = projectile.getShooter().getUid();
    message.skillType = projectile.skill().getSkillType();
    message.skillRunId = projectile.skillRunId();
    message.timingNum = projectile.timingNum();
    tell(message);
}

// --- States ---

void BattleNews::hearOfStates(BattleWorldEvents& events) {
    // New states are told at once even during an operation, unlike lost ones, which wait for its
    // result.
    events.onAddLegacyState.add([this](Monster& unit, uint64_t uid, MonsterStateType type, bool isGood,
                                       const List<SkillBuffUnit>& units, float keepTime,
                                       const MonsterShield* shield) {
        auto message = about<LegacyStateAdded>(unit);
        message.stateUid = uid;
        message.type = type;
        message.isGood = isGood;
        message.units = units;
        message.keepTime = keepTime;
        if (shield) message.shield = std::make_shared<MonsterShield>(*shield);
        tell(message);
    });
    events.onDotDamage.add(
        [this](Monster& unit, uint64_t attacker, int32_t attackerLevel, const DamageInfo& hit) {
            auto message = about<DotDamageNotify>(unit);
            message.attackerUid = attacker;
            message.attackerLevel = attackerLevel;
            message.dmgInfo = std::make_shared<DamageInfo>(hit);
            tell(message);
        });
}

// Keeps the ids and not the states, which may be gone when the message is made. Whether they are
// really lost is decided then, so a state that the same operation gives back is not reported.
void BattleNews::onMonsterStateRemove(Monster& unit, const MonsterStates& removed) {
    std::vector<uint64_t> ids;
    for (const auto& state : removed) ids.push_back(state->id);
    Work* const work = workOn(unit);
    if (!work) return tellLostStates(unit, std::move(ids));
    work->lostStates.insert(work->lostStates.end(), ids.begin(), ids.end());
}

void BattleNews::tellLostStates(const Monster& unit, std::vector<uint64_t> ids) const {
    if (const auto loss = lossOf(unit, std::move(ids))) tell(*loss);
}

// With ids 7 and 9, and a unit that has state 7 again, 7 is struck out and the message names 9
// alone. The unit's states count as they are at the time of the call.
std::shared_ptr<const NetMsgResult> BattleNews::lossOf(const Monster& unit, std::vector<uint64_t> ids) {
    for (const auto& state : unit.getAllState()) std::erase(ids, state->id);
    if (ids.empty()) return nullptr;
    auto message = std::make_shared<StateRemoved>(about<StateRemoved>(unit));
    message->stateIds = std::move(ids);
    return message;
}

} // namespace game
