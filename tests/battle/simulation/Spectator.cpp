#include "tests/battle/simulation/Spectator.h"

#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/commands/CmdSerializer.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/Monster.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterState.h"
#include "battle/world/ClientMonsterList.h"
#include "core/time/TimeUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "messages/battle/AddEntities.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/MoveToTarget.h"
#include "messages/battle/Movement.h"
#include "messages/skills/BattleCommands.h"
#include "messages/skills/SelectSkill.h"
#include "messages/skills/SkillRuns.h"
#include "messages/skills/States.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/RecordBytes.h"

namespace game {

using namespace NetMsg;

// The server's part: makes a message of each event. Beside it stands what the client does with the message.
class Spectator::Sender : public IWorldEventCallback {
public:
    explicit Sender(Spectator& client) : client_(client) {
        BattleWorldEvents& events = client.server_.events;
        events.onEntityAdded.add(
            [this](Entity& entity, float, bool spawned, auto*, auto&) { sendEntity(entity, spawned); });
        events.onEntityRemoved.add([this](Entity& entity) {
            RemoveEntities msg;
            msg.uids = {entity.getUid()};
            send(msg, [this](const RemoveEntities& removed) {
                for (const uint64_t uid : removed.uids) client_.battle_.removeEntity(uid);
            });
        });
        events.onMonsterMoveStarted.add([this](Monster& unit) { sendWalk(unit); });
        events.onMonsterStop.add([this](Monster& unit, const Vector3& pos) {
            StopMove msg;
            msg.monsterUid = unit.getUid();
            msg.pos = Vec3{pos.x, pos.y, pos.z};
            sendTo(msg, [](Monster& own, const StopMove& stop) { own.stopMove(stop.pos->ToVector3()); });
        });
        events.onSetMainTarget.add([this](Monster& unit, uint64_t target) {
            SetMainTarget::Result msg;
            msg.monsterUid = unit.getUid();
            msg.targetUid = target;
            sendTo(msg, [](Monster& own, const auto& set) { own.SetMainTarget(set.targetUid); });
        });
        events.onSkillActivated.add(
            [this](Monster& unit, int32_t skillType, const SkillTarget& target, int32_t runId) {
                const Skill& skill = *unit.findSkill(skillType);
                if (unit.isPlayer() && !skill.isPassive()) return sendChoice(unit, skill, target, runId);
                SkillActivated msg;
                msg.monsterUid = unit.getUid();
                msg.skillType = skillType;
                msg.target = target;
                msg.skillRunId = runId;
                msg.pos = {unit.getPos(), unit.getRot()};
                sendTo(msg, activate);
            });
        events.onSkillDeactivated.add([this](Monster& unit, Skill& skill, int32_t runId, bool terminated) {
            SkillDeactivated msg;
            msg.monsterUid = unit.getUid();
            msg.skillType = skill.getSkillType();
            msg.skillRunId = runId;
            msg.terminated = terminated;
            sendTo(msg, [](Monster& own, const SkillDeactivated& ended) {
                Skill* const run = own.findSkill(ended.skillType);
                if (run && run->SkillRunId() == ended.skillRunId)
                    own.skillMgr->deactivate(*run, ended.terminated);
            });
        });
        events.onProjectilesCreated.add([this](Monster& unit, Skill& skill,
                                               const SkillProjectileFireData& fireData, int32_t timingNum,
                                               const BattleWorldEvents::Projectiles& projectiles) {
            if (!fireData.needSync()) return;
            ProjectileCreateNotify msg;
            msg.monsterUid = unit.getUid();
            msg.skillType = skill.getSkillType();
            msg.timingNum = timingNum;
            for (const auto& projectile : projectiles) {
                msg.projSyncDatas.edit().push_back(std::make_shared<ProjSyncData>());
                msg.projSyncDatas.edit().back()->buf = projectile->Write();
            }
            sendTo(msg, [](Monster& own, const ProjectileCreateNotify& made) {
                own.skillMgr->createProjectiles(made.skillType, made.timingNum, made.projSyncDatas);
            });
        });
        events.onAddLegacyState.add([this](Monster& unit, uint64_t uid, MonsterStateType type, bool isGood,
                                           const List<SkillBuffUnit>& units, float keepTime,
                                           const MonsterShield* shield) {
            LegacyStateAdded msg;
            msg.monsterUid = unit.getUid();
            msg.stateUid = uid;
            msg.type = type;
            msg.isGood = isGood;
            msg.units = units;
            msg.keepTime = keepTime;
            if (shield) msg.shield = std::make_shared<MonsterShield>(*shield);
            sendTo(msg, [](Monster& own, const LegacyStateAdded& added) {
                own.addLegacyState(added.stateUid, added.type, added.isGood, added.units, added.keepTime,
                                   added.shield);
            });
        });
        events.onDotDamage.add(
            [this](Monster& unit, uint64_t attacker, int32_t attackerLevel, const DamageInfo& damage) {
                DotDamageNotify msg;
                msg.monsterUid = unit.getUid();
                msg.attackerUid = attacker;
                msg.attackerLevel = attackerLevel;
                msg.dmgInfo = std::make_shared<DamageInfo>(damage);
                sendTo(msg, [this](Monster& own, const DotDamageNotify& tick) {
                    own.takeDamage(client_.world().findMonster(tick.attackerUid), *tick.dmgInfo, false, true);
                });
            });
    }

    void sendEntity(Entity& entity, bool spawned) {
        if (entity.syncRange() == EntitySyncRange::None) return; // each world has its own
        AddEntities msg;
        const auto snapshot = std::make_shared<EntitySnapshot>();
        snapshot->buf = Entity::Write(entity);
        msg.Add(snapshot);
        msg.spawned = spawned;
        send(msg, [this](const AddEntities& added) {
            for (const auto& one : added.monSnapshots) client_.battle_.addEntity(*one, added.spawned);
        });
    }

    void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation& operation,
                                        int32_t runId, int32_t timingIdx, Monster& target,
                                        const OperationResult& result) override {
        SkillOperExecuted msg;
        msg.monsterUid = self.getUid();
        msg.skillType = skill.getSkillType();
        msg.operNum = skill.getData().getOperNum(&operation);
        msg.timingIdx = timingIdx;
        msg.skillRunId = runId;
        msg.target = target.getUid();
        msg.result = std::make_shared<OperationResult>(result);
        sendTo(msg, [this](Monster& own, const SkillOperExecuted& done) {
            Monster* const hit = client_.world().findMonster(done.target);
            if (hit) {
                own.executeSkillOperationByServer(done.skillType, done.operNum, done.timingIdx,
                                                  done.skillRunId, *hit, *done.result);
            }
        });
    }
    void onProjectileDestroyed(Projectile& projectile, bool) override {
        if (!projectile.shouldSendProjectileExecuted()) return;
        ProjectileExecuted msg;
        msg.monsterUid = projectile.shooter().getUid();
        msg.skillType = projectile.skill().getSkillType();
        msg.skillRunId = projectile.skillRunId();
        msg.timingNum = projectile.timingNum();
        sendTo(msg, [](Monster& own, const ProjectileExecuted& done) {
            own.executeProjectileByServer(done.skillType, done.timingNum, done.skillRunId);
        });
    }
    void onMonsterStateRemove(Monster& unit, const MonsterStates& removed) override {
        StateRemoved msg;
        msg.monsterUid = unit.getUid();
        for (const auto& state : removed) msg.stateIds.edit().push_back(state->id);
        sendTo(msg, [](Monster& own, const StateRemoved& gone) { own.removeStates(*gone.stateIds); });
    }
    void reviveStarted(Monster& unit, float hpRate, float mpRate) {
        Revive::StartNotify msg;
        msg.monsterUid = unit.getUid();
        msg.revivePos = unit.getPos();
        msg.angle = unit.getRot();
        msg.hpRate = hpRate;
        msg.mpRate = mpRate;
        sendTo(msg, [](Monster& own, const Revive::StartNotify& start) {
            own.reviveStart(start.hpRate, start.mpRate, start.revivePos, start.angle, false);
        });
    }
    void onMonsterRevive(Monster& unit) override {
        Revive::EndNotify msg;
        msg.monsterUid = unit.getUid();
        msg.buf = Entity::Write(unit);
        sendTo(msg, [](Monster& own, const Revive::EndNotify& end) {
            own.reviveEndOnClient();
            EXPECT_TRUE(Entity::Sync(own, end.buf.get()));
        });
    }
    void onMonsterDie(Monster& unit, const DamageInfo& damage, Monster* killer) override {
        MonsterDieNotify msg;
        msg.deadMonsterUid = unit.getUid();
        msg.killerMonsterUid = killer ? killer->getUid() : 0;
        msg.damage = damage.dmg;
        send(msg, [this](const MonsterDieNotify& death) {
            Monster* const own = client_.world().findMonster(death.deadMonsterUid);
            if (own) client_.world().deadFromServer(*own, death.blowaway, death.immidiately);
        });
    }

private:
    // Players walk by command, all others as the server says.
    void sendWalk(Monster& unit) {
        const auto path = std::make_shared<NavPath>(unit.getPath());
        if (unit.isPlayer()) {
            MoveToTargetCmd cmd;
            cmd.monsterUid = unit.getUid();
            cmd.target = unit.getMoveTarget();
            cmd.dist = unit.getMoveToDist();
            cmd.path = path;
            NetMsg_CmdReq::Notify msg;
            msg.type = static_cast<int32_t>(cmd.type());
            msg.buf = CmdSerializer::serialize(cmd);
            send(msg, [this](const NetMsg_CmdReq::Notify& order) {
                client_.battle_.addCmd(CmdSerializer::deserialize(order.type, order.buf.get()));
            });
            return;
        }
        MoveToTarget::Notify msg;
        msg.monsterUid = unit.getUid();
        msg.pos = unit.getPos();
        msg.path = path;
        msg.target = unit.getMoveTarget();
        msg.moveToDist = unit.getMoveToDist();
        sendTo(msg, [](Monster& own, const MoveToTarget::Notify& walk) {
            own.selectMoveToTarget(walk.target, walk.moveToDist, walk.path.get());
        });
    }

    // Which skill a player chose. The client pays for it, and goes through the steps of plain attacks by
    // itself.
    void sendChoice(Monster& unit, const Skill& skill, const SkillTarget& target, int32_t runId) {
        SelectSkill::Notify msg;
        msg.monsterUid = unit.getUid();
        msg.skillType = skill.isDefault() ? 0 : skill.getSkillType();
        msg.target = target.toInfo();
        msg.skillRunId = runId;
        msg.pos = unit.getPos();
        sendTo(msg, [](Monster& own, const SelectSkill::Notify& chosen) {
            own.setPos(chosen.pos);
            int32_t usedCombo = 0;
            own.selectSkill(chosen.skillType, SkillTarget(chosen.target), chosen.skillRunId, usedCombo, true);
        });
    }

    static void activate(Monster& own, const SkillActivated& started) {
        Skill* const skill = own.findSkill(started.skillType);
        if (!skill) return;
        if (skill->isPassive()) {
            own.skillMgr->activatePassive(*skill, started.target, started.skillRunId);
            return;
        }
        own.setPos(started.pos.pos);
        own.setRot(started.pos.rot);
        own.skillMgr->activate(*skill, started.target, started.skillRunId);
    }

    template <class Message, class Handler>
    void send(const Message& msg, Handler handler) {
        client_.inbox_.push_back([received = roundTrip(msg), handler] { handler(*received); });
    }
    // To a unit, which the client may lack.
    template <class Message, class Handler>
    void sendTo(const Message& msg, Handler handler) {
        send(msg, [this, handler](const Message& received) {
            if (Monster* const own = client_.world().findMonster(received.monsterUid))
                handler(*own, received);
        });
    }

    Spectator& client_;
};

Spectator::Spectator(BattleWorld& server)
    : server_(server), battle_(nullptr, server.fieldData), sender_(std::make_shared<Sender>(*this)) {
    world().resetSeed(server.getSeed());
    world().setMonsterList(std::make_shared<ClientMonsterList>(world()));
    server.events.addEventCallback(sender_);
    for (Entity& entity : server.getEntities()) sender_->sendEntity(entity, false);
}

Spectator::~Spectator() = default;

void Spectator::reviveStarted(Monster& unit, float hpRate, float mpRate) {
    sender_->reviveStarted(unit, hpRate, mpRate);
}

void Spectator::update(float seconds, int64_t now) {
    const ServerFlag::OnThisThread client(false);
    for (const auto& handle : std::exchange(inbox_, {})) handle();
    battle_.advance(seconds, now);

    frame_ = seconds;
    const std::string text = difference();
    differentFrames_ = text.empty() ? 0 : differentFrames_ + 1;
    if (firstDifference_.empty() && differentFrames_ > 3)
        firstDifference_ = format("{0}s ", TimeUtil::TickToSeconds(now)) + text;
}

// --- Comparing ---

namespace {

std::string states(const Monster& unit) {
    std::vector<std::string> names;
    for (const auto& state : unit.getAllState())
        names.push_back(format("{0} {1}", state->getType(), state->id));
    std::ranges::sort(names);
    std::string text;
    for (const std::string& name : names) text += name + "; ";
    return text;
}

// What differs, as the server and the client have it.
std::string compare(const Monster& server, const Monster& client, float frame) {
    const auto differ = [](std::string_view what, const auto& expected, const auto& seen) {
        return format("{0} {1}, client {2}", what, expected, seen);
    };
    const bool dies = client.IsDead() || client.isServerDead;
    if (server.IsDead() != dies) return differ("dead", server.IsDead(), dies);
    // One who walks may be a step ahead. Who is carried by a skill counts once it is there.
    const bool carried = server.warpAction->IsActive() || client.warpAction->IsActive();
    const float step = server.getMoveSpeed() * server.getTimeScale() * frame + 0.01f;
    if (!carried && Vector3::Distance(server.getPos(), client.getPos()) > step)
        return differ("position", server.getPos(), client.getPos());
    if (states(server) != states(client)) return differ("states", states(server), states(client));
    if (server.getDots().size() != client.getDots().size())
        return differ("damages over time", server.getDots().size(), client.getDots().size());
    const std::size_t flying = server.skillMgr->getProjectiles().size();
    if (flying != client.skillMgr->getProjectiles().size())
        return differ("projectiles", flying, client.skillMgr->getProjectiles().size());
    // Monsters pay for their skills where they choose them.
    if (server.isPlayer() && std::abs(server.getCurMp() - client.getCurMp()) > 0.5f)
        return differ("MP", server.getCurMp(), client.getCurMp());
    const std::pair<const char*, float (Monster::*)() const> values[] = {
        {"HP", &Monster::getCurHp},
        {"max HP", &Monster::getMaxHp},
        {"max MP", &Monster::getMaxMp},
        {"speed", &Monster::getMoveSpeed},
        {"attack speed", &Monster::getAttackSpeed}};
    for (const auto& [name, value] : values) {
        const float expected = (server.*value)(), seen = (client.*value)();
        if (!dies && std::abs(expected - seen) > 0.5f) return differ(name, expected, seen);
    }
    return {};
}

} // namespace

std::string Spectator::difference() const {
    int32_t shared = 0;
    for (Entity& entity : server_.getEntities()) {
        const Entity* const own = world().findEntity(entity.getUid());
        const Monster* const unit = entity.asMonster();
        if (!own && unit && unit->IsDead()) continue; // on a client they go by themselves
        if (!own) return format("{0} {1} is missing", entity.entityType(), entity.getUid());
        ++shared;
        if (!unit) continue;
        const std::string text = compare(*unit, *world().findMonster(entity.getUid()), frame_);
        if (!text.empty()) return format("{0} {1}: ", unit->getInfo()->raceType, unit->getUid()) + text;
    }
    const int32_t own = world().getEntityCount();
    return own == shared ? "" : format("{0} entities, client {1}", shared, own);
}

} // namespace game
