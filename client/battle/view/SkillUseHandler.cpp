/*
 * Turns the wishes of the player into commands for the simulation and messages for the server. use
 * is where they part: a pre-executed command is sent and also run here, another is only sent, and
 * in a test battle nothing is sent and the simulation gets them all. useSkill does not go through
 * use: it begins the skill here, asks the server, and takes the skill back if refused. It also
 * sets hasStruck_, on which tellPlaceAfterFight later reports the hero's place through stopMove.
 */
#include "client/battle/view/SkillUseHandler.h"

#include "battle/actions/OperateAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/WalkablePath.h"
#include "battle/world/WayOut.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/UnitLink.h"
#include "client/net/NetMsgExtension.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/FighterModes.h"
#include "messages/skills/SelectSkill.h"

namespace game {

// Whether no server takes part, as in a developer's test battle.
bool SkillUseHandler::isAlone() const {
    return simulation_.getBattleType() == BattleType::Test;
}

void SkillUseHandler::use(std::shared_ptr<Cmd> cmd, bool preExecute) {
    if (isAlone()) {
        // A negative remainTick means that none was chosen. With no server to wait for, a command
        // that is not pre-executed gets a delay of 0.1 seconds instead; a value already set is
        // kept.
        if (cmd->remainTick < 0) cmd->remainTick = GameTime::secToTicks(preExecute ? 0 : 0.1f);
        simulation_.addCmd(std::move(cmd));
        return;
    }
    NetMsg::NetMsg_CmdReq request(*cmd);
    request.preExecute = preExecute;
    NetMsgExtension::RequestNextFrame(std::move(request));
    if (!preExecute) return;
    cmd->remainTick = 0;
    simulation_.addCmd(std::move(cmd));
}

// --- Moves ---

void SkillUseHandler::moveTo(Monster& hero, const Vector3& pos, float dist, bool autoBattle) {
    // Called before a way is sought, so the listener hears of the move even if none is found; the
    // result of moveToTarget is dropped.
    if (onMoveTo) onMoveTo(autoBattle);
    moveToTarget(hero, SkillTarget(pos), dist);
}

bool SkillUseHandler::moveToTarget(Monster& monster, const SkillTarget& target, float dist) {
    const BattleWorld& world = simulation_.world();
    Vector3 goal = target.getPos(world);
    // Only the path ends at this substitute; the command still carries the target as it was given.
    if (!world.isMovable(goal)) goal = world.getNearestMovablePosFromImmovable(goal, monster.getPos());
    if (!world.isMovable(monster.getPos())) { // no path begins there: he steps out, as by the stick
        monster.setPos(wayOut(world, monster.getPos()));
        // Sent before the move, so that the new place is known before a path that begins there. It
        // stands even if no move follows.
        stopMove(monster);
    }
    auto path = std::make_shared<NavPath>(walkablePath(world, monster.getPos(), goal));
    if (path->isNull() || monster.getMoveDelay() > 0) return false;
    const auto cmd = std::make_shared<MoveToTargetCmd>();
    cmd->monsterUid = monster.getUid();
    cmd->target = target;
    cmd->dist = dist;
    cmd->path = std::move(path);
    use(cmd, true);
    return true;
}

void SkillUseHandler::stopMove(Monster& monster) {
    const auto cmd = std::make_shared<ResetPosCmd>();
    cmd->monsterUid = monster.getUid();
    cmd->pos = monster.getPos();
    use(cmd, true);
}

void SkillUseHandler::operate(OperateType operateType, Monster& monster, uint64_t npcUid, int32_t questId,
                              int32_t taskIdx) {
    if (!OperateAction::isPossible(monster)) return;
    const auto cmd = std::make_shared<OperateCmd>();
    cmd->monsterUid = monster.getUid();
    cmd->operateType = operateType;
    cmd->targetId = npcUid;
    cmd->questId = questId;
    cmd->taskIdx = taskIdx;
    use(cmd, false);
}

// --- Skills ---

static void waitForActiveSkill(float seconds) {
    HeroController* const controller = HeroController::current();
    // Written this way round, the test turns away zero, negative and NaN waits alike.
    if (!controller || !(seconds > 0)) return;
    controller->SetActiveSkillPossibleTick(GameTime::GetGameTick() + TimeUtil::SecondsToTicks(seconds));
}

bool SkillUseHandler::useSkill(Monster& monster, int32_t skillRunId, int32_t skillType,
                               const SkillTarget& target) {
    NetMsg::SelectSkill request;
    if (!monster.warpAction->IsActive()) // out of the wall in which a dash has ended, as on the server
        monster.setPos(wayOut(simulation_.world(), monster.getPos()));
    // Begins the skill before the server is asked and fills in usedCombo, which is sent along and
    // also kept for the answer.
    if (!monster.selectSkill(skillType, target, skillRunId, request.usedCombo)) return false;
    // Or-ed in, so that a skill of another unit, such as a pet, does not clear the mark of the
    // hero's own.
    hasStruck_ |= monster.isPlayer();
    if (isAlone()) return true;
    request.monsterUid = monster.getUid();
    request.skillType = skillType;
    request.target = target.toInfo();
    request.skillRunId = skillRunId;
    request.pos = monster.getPos();
    // The unit may leave its world before the answer comes; the link then reads as none, where a
    // plain pointer would dangle.
    const auto answered = [link = UnitLink(&monster), skillRunId, skillType,
                           step = request.usedCombo](const NetMsg::SelectSkill::Result& reply) {
        Monster* const unit = link;
        if (!unit) return;
        if (!reply.success) {
            unit->forcedStopSkill(skillType, skillRunId);
            unit->forcedStopSkill(step, skillRunId); // which a plain attack has begun in its place
            unit->setCooltime(skillType, reply.cooltimeRemainTick, reply.cooltimeTotalTick);
            unit->setReqMana(skillType, reply.reqMana);
            waitForActiveSkill(reply.activeSkillWaitSec);
        }
        // Taken over on success too, so that mana predicted here cannot drift from the server's.
        unit->setCurMp(reply.mp);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::SelectSkill>(answered), {}, 2000);
    return true;
}

void SkillUseHandler::tellPlaceAfterFight(Monster& hero) {
    constexpr float untilPushesArrive = 0.5f; // seconds
    if (!hasStruck_) return;
    const bool rests = hero.isIdle(true) && !hero.isMovingDesired() && !hero.isHarvesting();
    // Any frame without rest starts the count anew. With frames of 0.2 seconds it runs 0.2, 0.4,
    // 0.6, and the third one reports.
    resting_ = rests ? resting_ + BattleTime::deltaTime() : 0;
    if (resting_ < untilPushesArrive) return;
    // One report for each fight: nothing more is sent until the player uses a skill again.
    hasStruck_ = false;
    resting_ = 0;
    stopMove(hero);
}

void SkillUseHandler::SetMainTarget(Monster& hero, Monster* target) {
    if (!isAlone()) {
        NetMsg::SetMainTarget request;
        request.monsterUid = hero.getUid();
        // Uid 0 tells the server that there is no target. The local target is set below without
        // waiting for an answer.
        request.targetUid = target ? target->getUid() : 0;
        NetMsgExtension::Request(std::move(request));
    }
    hero.SetMainTarget(target);
}

} // namespace game
