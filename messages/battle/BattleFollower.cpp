/*
 * Registers a handler for each kind of battle message it follows and turns the message into calls
 * on the client's own simulation. The constructor fills the dispatcher, and from then on take()
 * drives everything. Handlers set through on() look the unit up by monsterUid first; those whose
 * message names its unit otherwise, or concerns several, go to the dispatcher directly. The
 * player's own hero is treated apart: a refresh must not undo his latest order, so OwnWay saves it
 * before the sync and restores it afterwards, and active skills that he has begun here are not
 * activated again.
 */
#include "messages/battle/BattleFollower.h"

#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/commands/Cmd.h"
#include "battle/commands/CmdSerializer.h"
#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterState.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "core/text/Base64.h"
#include "data/combat/DamageInfo.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSkillTable.h"
#include "messages/battle/AddEntities.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/MoveToTarget.h"
#include "messages/battle/Movement.h"
#include "messages/battle/States.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/pets/Vehicles.h"
#include "messages/skills/SelectSkill.h"
#include "messages/skills/SkillRuns.h"

namespace game {

using namespace NetMsg;

// The handlers capture this, so the follower must stay at its address while the dispatcher can
// call them. The simulation is held by reference and has to outlive it.
BattleFollower::BattleFollower(BattleSimulation& simulation, uint64_t heroId)
    : simulation_(simulation), heroId_(heroId) {
    hearOfUnits();
    hearOfMoves();
    hearOfSkills();
    hearOfStates();
    hearOfDeaths();
}

BattleWorld& BattleFollower::world() const {
    return simulation_.world();
}
Monster* BattleFollower::unit(uint64_t uid) const {
    return world().findMonster(uid);
}

// Whoever shows the states hears of those that it has no longer.
static void refresh(Monster& unit, const std::vector<uint8_t>& buf) {
    // A copy of the list, taken before the sync changes what the unit holds.
    auto lost = unit.getAllState();
    Entity::Sync(unit, buf);
    // What remains is the old list without the new one: with states 1, 2 and 3 before and 2, 3 and
    // 4 after, only 1 is reported. Id and type must both match, so an id that comes back with
    // another type still counts the old state as lost.
    std::erase_if(lost, [&](const auto& old) {
        return std::ranges::any_of(unit.getAllState(), [&](const auto& state) {
            return state->id == old->id && state->getType() == old->getType();
        });
    });
    if (!lost.empty()) unit.events().onMonsterStateRemove(unit, lost);
}

namespace {

// Where the player has sent his character. New data of it may have been on their way already when he gave his
// latest order, and nobody tells him of that again: he would run on, or stand there, and the server would
// have him elsewhere. On his way they would also put him back to where he was when they left.
class OwnWay {
public:
    // Has to be built before the sync, because it reads the order from the hero himself.
    explicit OwnWay(const Monster& hero)
        : pos_(hero.getPos()),
          holdsStick_(hero.isMovingDesired()),
          dir_(hero.getMoveDir()),
          target_(hero.getMoveTarget()),
          dist_(hero.getMoveToDist()) {
        // Without a walk to a target rest_ stays empty, which keep() reads as "he had no path".
        if (!hero.isMovingToTarget()) return;
        const auto& points = hero.getPath().paths;
        // Copies the points still ahead, as the sync may replace the path. Of five points with the
        // index at 2, the last three are kept.
        rest_.paths.assign(points.begin() + hero.getPathIdx(), points.end());
    }

    // Runs after the sync, on the same hero. The position is put back first, so that a walk
    // started again below begins from there.
    void keep(Monster& hero) const {
        constexpr float farthest = 5; // metres: whoever is further away has been put there
        // At 3 metres apart his own order wins; at 8 the server's place stands, and the saved
        // stick and path are dropped with the position.
        if (hero.IsDead() || MathHelper::CalcDist2D(pos_, hero.getPos()) > farthest) return;
        // Asked after the sync: a hero who now stands still keeps the place that the snapshot gave
        // him.
        if (hero.isMoving()) hero.setPos(pos_);
        // Three cases: a released stick gives -1, a held one with direction 3 gives 3, and a held
        // one with -1 leaves the synced direction alone, since something was holding him and no
        // direction is known.
        if (!holdsStick_ || dir_ >= 0) hero.setMoveDir(holdsStick_ ? dir_ : int8_t{-1});
        if (rest_.isNull()) {
            // He had no walk of his own, so one that came with the snapshot is an order already
            // over.
            if (hero.isMovingToTarget()) hero.moveToTargetAction->stop();
        } else if (!goesThere(hero)) {
            // Started anew only when he is not bound for the same place already, so a walk that
            // survived the sync is not interrupted.
            hero.selectMoveToTarget(target_, dist_, &rest_);
        }
    }

private:
    bool goesThere(const Monster& hero) const {
        constexpr float near = 0.1f; // metres
        // Only the two targets are compared, so another way to the same place counts as the same
        // walk.
        return hero.isMovingToTarget() &&
               MathHelper::CalcDist2D(hero.getPath().target(), rest_.target()) < near;
    }

    const Vector3 pos_;
    // Kept apart from dir_, where -1 alone cannot tell a released stick from a held one.
    const bool holdsStick_;
    const int8_t dir_; // by the stick; -1 also while something holds him
    const SkillTarget target_;
    const float dist_;
    NavPath rest_; // of his path
};

} // namespace

// Gives a uid and not a pointer, so that targets from before and after a sync can be compared; 0
// means none.
static uint64_t targetOf(Monster& unit) {
    const Monster* const target = unit.mainTarget();
    return target ? target->getUid() : 0;
}

void BattleFollower::hearOfUnits() {
    dispatcher_.SetHandler<AddEntities>(
        [this](const AddEntities& message) { addEntities(message.monSnapshots, message.spawned); });
    dispatcher_.SetHandler<RemoveEntities>([this](const RemoveEntities& message) {
        for (const uint64_t uid : message.uids) simulation_.removeEntity(uid);
    });
    dispatcher_.SetHandler<RefreshInfo>([this](const RefreshInfo& message) {
        Monster* const found = unit(message.uid);
        if (!found || !message.snapshot) return;
        // This and the target must be read before refresh() overwrites them.
        const OwnWay way(*found);
        const uint64_t target = targetOf(*found);
        refresh(*found, message.snapshot->buf.get());
        // Other units take the snapshot as it is; only the hero has local orders to restore.
        if (message.uid != heroId_) return;
        way.keep(*found);
        if (targetOf(*found) != target) found->SetMainTarget(target); // the server knows only some of them
    });
    dispatcher_.SetHandler<NetMsg_CmdReq::Notify>([this](const NetMsg_CmdReq::Notify& message) {
        if (auto cmd = CmdSerializer::deserialize(message.type, message.buf.get())) {
            // The simulation takes over the command; it is queued there and not carried out by
            // this handler.
            simulation_.addCmd(std::move(cmd));
        } else {
            Logger::Error(format("cmd is null! {0} {1}", message.type, toBase64(message.buf.get())));
        }
    });
}

void BattleFollower::addEntities(const List<std::shared_ptr<EntitySnapshot>>& entities, bool spawned) {
    for (const auto& entity : entities) {
        // The try stands inside the loop, so one bad snapshot costs only its own entity.
        try {
            if (entity) simulation_.addEntity(*entity, spawned);
        } catch (const std::exception& e) { // the others are there all the same
            Logger::Exception(e);
        }
    }
}

void BattleFollower::hearOfMoves() {
    on<MoveAround>([this](Monster& self, const MoveAround& message) {
        // The message brings no path, so one is built from where the unit stands here. The
        // distance of 0 below means up to the place itself.
        const NavPath path = NavPath::buildPath(world(), self.getPos(), message.pos);
        self.selectMoveToTarget(SkillTarget(message.pos), 0, &path);
    });
    on<MoveToTarget::Notify>([](Monster& self, const MoveToTarget::Notify& message) {
        self.selectMoveToTarget(message.target, message.moveToDist, message.path.get());
    });
    on<StopMove>([](Monster& self, const StopMove& message) {
        // Without a position the unit is not even stopped.
        if (message.pos.absent()) return;
        self.warpAction->stop(); // it is over at the server, and would lead back from there
        self.stopMove(message.pos->ToVector3());
    });
    on<MoveState::Result>([](Monster& self, const MoveState::Result& message) {
        // Position, direction and vehicle belong together: without the first, the others are
        // ignored too.
        if (!message.pos.present()) return;
        self.setPos(message.pos->ToVector3());
        self.setMoveDir(message.dirIdx);
        self.rideOn(message.vehicleType);
    });
    on<RideVehicle::Result>(
        [](Monster& self, const RideVehicle::Result& message) { self.rideOn(message.vehicleType); });
    on<SetMainTarget::Result>([this](Monster& self, const SetMainTarget::Result& message) {
        // A target that is not found is passed on as null.
        self.SetMainTarget(unit(message.targetUid));
    });
}

void BattleFollower::hearOfSkills() {
    on<SelectSkill::Notify>([](Monster& self, const SelectSkill::Notify& message) {
        self.setPos(message.pos);
        int32_t usedCombo = 0;
        self.selectSkill(message.skillType, SkillTarget(message.target), message.skillRunId, usedCombo, true);
    });
    on<SkillActivated>([this](Monster& self, const SkillActivated& message) {
        Skill* const skill = self.findSkill(message.skillType);
        // The hero's active skills already run here, and activating them again would double them.
        // His passive ones still go through.
        if (!skill || (!skill->isPassive() && self.getUid() == heroId_)) return;
        if (skill->isPassive()) {
            return self.skillMgr->activatePassive(*skill, message.target, message.skillRunId);
        }
        // Pets act from where they stand here; others are first put where the server had them.
        if (!self.isPet()) {
            self.setPos(message.pos.pos);
            self.setRot(message.pos.rot);
        }
        self.skillMgr->activate(*skill, message.target, message.skillRunId);
    });
    on<SkillDeactivated>([](Monster& self, const SkillDeactivated& message) {
        Skill* const skill = self.findSkill(message.skillType);
        // The run must match: a late end of run 7 leaves run 8 of the same skill going.
        if (skill && skill->skillRunId == message.skillRunId)
            self.skillMgr->deactivate(*skill, message.terminated);
    });
    on<SkillOperExecuted>([this](Monster& self, const SkillOperExecuted& message) {
        Monster* const target = unit(message.target);
        if (!target || !message.result) return;
        self.executeSkillOperationByServer(message.skillType, message.operNum, message.timingIdx,
                                           message.skillRunId, *target, *message.result);
    });
    on<ProjectileExecuted>([](Monster& self, const ProjectileExecuted& message) {
        self.executeProjectileByServer(message.skillType, message.timingNum, message.skillRunId);
    });
    on<ProjectileCreateNotify>([](Monster& self, const ProjectileCreateNotify& message) {
        self.skillMgr->createProjectiles(message.skillType, message.timingNum, message.projSyncDatas);
    });
}

void BattleFollower::hearOfStates() {
    on<LegacyStateAdded>([](Monster& self, const LegacyStateAdded& message) {
        self.addLegacyState(message.stateUid, message.type, message.isGood, message.units, message.keepTime,
                            message.shield);
    });
    on<StateRemoved>(
        [](Monster& self, const StateRemoved& message) { self.removeStates(message.stateIds.get()); });
    on<DotDamageNotify>([this](Monster& self, const DotDamageNotify& message) {
        // The attacker may be null; the damage is applied all the same.
        if (message.dmgInfo) self.takeDamage(unit(message.attackerUid), *message.dmgInfo, false, true);
    });
    on<PeaceRecoverNotify>([](Monster& self, const PeaceRecoverNotify& message) {
        // These are totals, not amounts to add.
        self.setCurHp(message.hp);
        self.setCurMp(message.mp);
    });
    on<UseItem::Result>([](Monster& self, const UseItem::Result& message) {
        const ItemSkillData* const skill = skillOf(message);
        if (!skill) return;
        // A stateUid of 0 means the item left no lasting state; HP and MP are still set.
        if (message.stateUid != 0) self.addItemSkillState(message.stateUid, *skill, skill->duration);
        self.setCurHp(message.hp);
        self.setCurMp(message.mp);
    });
}

const ItemSkillData* BattleFollower::skillOf(const UseItem::Result& used) {
    const ItemData* const item = used.ignoreResult ? nullptr : Data::GetItemData(used.itemType);
    return item && item->itemSkill > 0 ? Data::ItemSkillTable()->Get(item->itemSkill) : nullptr;
}

void BattleFollower::hearOfDeaths() {
    // Set without on(), because this message calls its unit deadMonsterUid.
    dispatcher_.SetHandler<MonsterDieNotify>([this](const MonsterDieNotify& message) {
        Monster* const dead = unit(message.deadMonsterUid);
        if (!dead) return;
        // Raised before the fall and only for a unit not yet dead here, so listeners still find it
        // alive.
        if (!dead->IsDead() && !dead->didDead()) dying(*dead);
        world().deadFromServer(*dead, message.blowaway, message.immidiately);
    });
    on<Revive::StartNotify>([](Monster& self, const Revive::StartNotify& message) {
        self.reviveStart(message.hpRate, message.mpRate, message.revivePos, message.angle, false);
    });
    on<Revive::EndNotify>([](Monster& self, const Revive::EndNotify& message) {
        // The revival ends before the sync, so the snapshot has the last word on the fighter.
        self.reviveEndOnClient();
        refresh(self, message.buf.get());
    });
}

} // namespace game
