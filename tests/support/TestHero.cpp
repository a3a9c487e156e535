/*
 * A player who also fights: it keeps its own copy of the battle, built from the server's answer to
 * EnterBattleState and then fed with each message that arrives. Its orders go to the server and
 * are carried out in the copy at once, without waiting for the answer. The copy advances once a
 * frame through a FrameLoop callback. Between fields there may be no battle, while most methods
 * here need one.
 */
#include "tests/support/TestHero.h"

#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "core/math/PlaneGeometry.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/Areas.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Deaths.h"
#include "messages/quests/QuestLog.h"
#include "messages/skills/SelectSkill.h"
#include "messages/travel/FieldGuide.h"
#include "messages/travel/Warps.h"
#include "records/units/MonsterInfo.h"
#include "state/collections/GuideProgress.h"
#include "state/quests/QuestProgress.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Changeable.h"

namespace game {

using namespace NetMsg;

// In the sample game one blow in twenty misses, and tests strike once.
static TestGame& whereAllBlowsHit(TestGame& game) {
    // Changes the loaded table, so it holds for all units in this game. It runs as an argument of
    // the base class, before the player signs in.
    AbilityArg& args = changeable(Data::LoadedTable<AbilityCalcParameter>()).args;
    args.EVADE_Hero_Totalmon_1 = args.EVADE_Hero_base = 0;
    return game;
}

TestHero::TestHero(TestGame& game, const std::string& name, const char* race, int32_t level, uint64_t account)
    : TestPlayer(whereAllBlowsHit(game), name, race, level, account) {
    // The callback holds this object's address, so the destructor has to remove it. There is no
    // battle until the question below is answered.
    frames_ = FrameLoop::placing.add([this] {
        if (battle) battle->update();
    });
    ask(EnterBattleState());
}

TestHero::~TestHero() {
    FrameLoop::placing.remove(frames_);
}

// The base class goes first, then the present battle, and only then does a message end or replace
// that battle. So a new battle does not get its own opening message a second time.
void TestHero::OnMsg(const NetMsgResult& message) {
    TestPlayer::OnMsg(message);
    // A test can keep one type of message from the battle, to see the two sides drift apart. The
    // branches below still handle it.
    if (battle && !(deafTo && *deafTo == typeid(message))) battle->take(message);
    if (dynamic_cast<const BattleStateNotifyToClient::Result*>(&message)) {
        battle = nullptr;
    } else if (const auto* entered = dynamic_cast<const EnterBattleState::Result*>(&message)) {
        // At once: more units may come right after.
        battle = std::make_unique<ClientBattle>(*entered, team->Id(), client.packetShield());
    } else if (const auto* started = dynamic_cast<const AreaStartedNotify*>(&message)) {
        // A start tick of -1 means that there is nothing to wait for.
        if (battle && started->startTick != -1) battle->simulation->pauseUntil(started->startTick);
    } else if (const auto* reward = dynamic_cast<const RewardNotify*>(&message)) {
        team->applyReward(reward->reward.get());
    } else if (const auto* quests = dynamic_cast<const UpdateQuestNotify*>(&message)) {
        QuestProgress::take(team->quest, quests->quests);
        for (const auto& each : quests->rewards) team->applyReward(each.get());
    } else if (const auto* done = dynamic_cast<const FieldGuide_UpdateCompletingCount*>(&message)) {
        GuideProgress::count(*team, done->type, done->tid.get(), done->addCount);
    }
}

// --- Where it is ---

void TestHero::select(uint64_t teamId) {
    // Another character needs a battle of its own, so it enters again.
    TestPlayer::select(teamId);
    ask(EnterBattleState());
}

void TestHero::travel(const char* field) {
    // Emptied so that the wait below ends with the new field's name and not at once with the old
    // one.
    fieldId.clear();
    theirs().team.savedFieldId = field; // the way to one's own field is free
    ask(WarpToField());
    soon([this] { return !fieldId.empty(); });
    // Arriving brings no battle by itself; this answer does.
    ask(EnterBattleState());
}

// Asks before each frame and once more at the end, so the answer is right even when the time runs
// out. A condition that acts, as in fight, acts in that last call too.
bool TestHero::play(const std::function<bool()>& until, float seconds) {
    const double end = FrameLoop::time() + seconds;
    while (FrameLoop::time() < end && !until()) FrameLoop::step(1 / 30.0f);
    return until();
}

// Needs a battle. Of two units equally far away, the first in the world's list stays.
Monster* TestHero::nearest(const char* race) const {
    Monster* found = nullptr;
    const auto dist = [this](const Monster& unit) {
        return MathHelper::CalcDist2D(unit.getPos(), this->unit()->getPos());
    };
    for (Entity& entity : battle->world().getEntities()) {
        Monster* const unit = entity.asMonster();
        if (!unit || unit->IsDead() || unit->getInfo()->raceType != RaceType(race)) continue;
        if (!found || dist(*unit) < dist(*found)) found = unit;
    }
    return found;
}

// --- What it does ---

void TestHero::fight(float seconds) {
    // Both the condition and the move: each frame it picks the nearest enemy anew and attacks it.
    // It is over when no enemy is found within 1000 or the hero is dead.
    const auto isOver = [this] {
        Monster* const enemy = battle->world().monsterList().getNearestEnemy(*unit(), 1000, {});
        if (enemy && !unit()->IsDead()) attack(*enemy);
        return !enemy || unit()->IsDead();
    };
    play(isOver, seconds);
}

void TestHero::attack(Monster& enemy) {
    Monster& self = *unit();
    // While a skill or its delay lasts, nothing is ordered; fight simply tries again in the next
    // frame.
    if (!self.isIdle(false) || self.getActionDelay() > 0) return;
    int32_t skillType = 0;
    SkillTarget target;
    // With no active skill ready, skill 0 is used on the enemy itself. The target is set again
    // because the failed search may have touched it.
    if (!self.getAvailableActiveSkill(&enemy, true, skillType, target, nullptr)) {
        skillType = 0;
        target = SkillTarget(enemy);
    }
    float missing = 0;
    if (self.isTargetInDist(self.getPos(), target, self.findSkill(skillType)->getData().maxDist, missing)) {
        use(skillType, target);
    } else if (!self.isMoving()) {
        // Only when standing, or each frame would send another walk to the server. It stops 1
        // short of the target, and a later frame strikes.
        walkTo(target, 1);
    }
}

void TestHero::walkTo(const SkillTarget& target, float dist) {
    const BattleWorld& world = battle->world();
    const auto cmd = std::make_shared<MoveToTargetCmd>();
    cmd->monsterUid = unit()->getUid();
    cmd->target = target;
    cmd->dist = dist;
    // The path is worked out here and sent along, from where the hero stands in this copy of the
    // battle.
    cmd->path = std::make_shared<NavPath>(NavPath::buildPath(world, unit()->getPos(), target.getPos(world)));
    order(cmd);
}

void TestHero::stop() {
    const auto cmd = std::make_shared<ResetPosCmd>();
    cmd->monsterUid = unit()->getUid();
    cmd->pos = unit()->getPos();
    order(cmd);
}

// The server is told first, then the copy of the battle acts. The request is built before the
// command is moved away.
void TestHero::order(std::shared_ptr<Cmd> cmd) {
    cmd->remainTick = 0;
    NetMsg_CmdReq request(*cmd);
    request.preExecute = true;
    NetMsgExtension::Request(request, client);
    battle->simulation->addCmd(std::move(cmd));
}

// The skill starts here first, and the server is asked only if that worked. Its answer then
// confirms the start or takes it back.
void TestHero::use(int32_t skillType, const SkillTarget& target) {
    SelectSkill request;
    // Each try gets a new number, also one that fails, so a late refusal stops its own run and not
    // a later one of the same skill.
    request.skillRunId = ++runs_;
    if (!unit()->selectSkill(skillType, target, request.skillRunId, request.usedCombo)) return;
    request.monsterUid = unit()->getUid();
    request.skillType = skillType;
    request.target = target.toInfo();
    request.pos = unit()->getPos();
    const auto answered = [self = Ref(this), request](const SelectSkill::Result& reply) {
        // The hero may be gone or between battles when the answer comes.
        Monster* const unit = self && self->battle ? self->unit() : nullptr;
        if (!unit) return;
        // Refused: the run is stopped, and cooldown and mana cost become the server's. The mana
        // left is taken from the server in both cases.
        if (!reply.success) {
            unit->forcedStopSkill(request.skillType, request.skillRunId);
            unit->setCooltime(request.skillType, reply.cooltimeRemainTick, reply.cooltimeTotalTick);
            unit->setReqMana(request.skillType, reply.reqMana);
        }
        unit->setCurMp(reply.mp);
    };
    NetMsgExtension::Request(request, client, NetMsgExtension::OnResult<SelectSkill>(answered));
}

} // namespace game
