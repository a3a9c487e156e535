/*
 * Does the work of two field tasks that need no fight: gathering resources and escorting NPCs
 * along their paths. QuestBehaviour brings the hero to the place and then calls onAction step by
 * step. Gathering does not complete by itself but goes on until the quest's own state ends it. The
 * escort completes when all walkers in moves_ have arrived, and then tells the server; moves_ is
 * filled in onStart and emptied on arrival or by stop.
 */
#include "client/battle/control/quests/QuestFieldWork.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/field/npcs/LobbyNpcMove.h"
#include "client/net/NetMsgExtension.h"
#include "client/ui/toasts/Toast.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/quests/QuestTask.h"
#include "messages/quests/QuestTasks.h"

namespace game {

// --- QuestBehaviour_Resource ---

QuestBehaviour_Resource::QuestBehaviour_Resource(std::shared_ptr<QuestInfo> quest)
    : QuestBehaviour(std::move(quest)) {
    // Looked up once, for the whole task. Resources may vanish later, so the list holds references
    // that findNearest tests one by one.
    for (LobbyNpc* const each : WorldProxy::instance()->npcs().findResources(task().resourceId)) {
        resources_.emplace_back(each);
    }
}

QuestBehaviour::GetQuestPositionResult QuestBehaviour_Resource::getQuestPosition(Monster& hero, Vector3& pos,
                                                                                 float& dist) {
    const NpcPointData* const point = hero.world.fieldData.getNearestQuest(hero.getPos(), NpcType::Resource,
                                                                           quest().questId, quest().taskIdx);
    if (!point) return GetQuestPositionResult::Failed;
    // Must come before harvestDist, which reads the distance from this NPC.
    setNpc(WorldProxy::instance()->npcs().findNpc(point->id));
    pos = point->pos;
    dist = harvestDist();
    return GetQuestPositionResult::PositionSet;
}

float QuestBehaviour_Resource::harvestDist() const {
    const float own = npc() ? npc()->operateDist() : 0;
    // An NPC with a distance of 1.5 is worked from there; without an NPC, or with 0, the general
    // distance holds. The same value serves for the other resources of the task.
    return own > 0 ? own : Data::BattleParameter()->ResourceQuestDist;
}

LobbyNpc* QuestBehaviour_Resource::findNearest(const Monster& hero) const {
    LobbyNpc* nearest = nullptr;
    const auto way = [&](const LobbyNpc& npc) {
        // Squares are enough to compare by: 3 against 4 metres gives 9 against 16, the same order
        // without a root.
        return MathHelper::CalcDist2DSq(npc.getPos(), hero.getPos());
    };
    for (const auto& each : resources_) {
        if (each && each->isOperatable() && (!nearest || way(*each) < way(*nearest))) nearest = each;
    }
    return nearest;
}

HeroBehaviour::Status QuestBehaviour_Resource::onAction(Monster& hero, SkillUseHandler& useHandler,
                                                        bool isIdle) {
    // No resources at all is a failure, but if there are some and none can be used just now, the
    // hero waits below.
    if (resources_.empty()) {
        Toast::ShowMsg(Toast::Key("questfailed.noresources"));
        return Status::Failed;
    }
    // Looked for only when he is idle, so that a walk or a harvest under way is not cut short by a
    // resource that has come nearer.
    LobbyNpc* const nearest = isIdle ? findNearest(hero) : nullptr;
    if (!nearest) return Status::Processing;
    if (MathHelper::IsFarFrom(hero.getPos(), nearest->getPos(), harvestDist())) {
        useHandler.moveTo(hero, nearest->getPos(), harvestDist(), false);
    } else {
        nearest->operate(hero, useHandler, quest().questId, quest().taskIdx);
    }
    return Status::Processing;
}

// --- QuestBehaviour_Follow ---

void QuestBehaviour_Follow::onStart(Monster& hero, SkillUseHandler&) {
    // His own place as the first goal makes walkBehind send him off as soon as the leader's goal
    // lies farther away.
    heroMoveTarget_ = hero.getPos();
    const auto take = [this](LobbyNpc* each) {
        LobbyNpcMove* const move =
            each && each->setting ? each->followPath(each->setting->getPathPoints()) : nullptr;
        if (move) moves_.emplace_back(move);
    };
    // The task's NPC goes first because moves_[0] is the one the hero follows. If it yields no
    // path, the first extra NPC that does takes the lead.
    take(npc());
    for (const auto& id : task().extraNpcs) take(WorldProxy::instance()->npcs().findNpc(id));
}

HeroBehaviour::Status QuestBehaviour_Follow::onAction(Monster& hero, SkillUseHandler& useHandler, bool) {
    constexpr float waitDist = 5, failDist = 20; // metres
    const auto fail = [](const char* why) {
        Toast::ShowMsg(Toast::Key(why));
        return Status::Failed;
    };
    if (moves_.empty()) return fail("questfailed.nopathinnpc");
    // A walker who is gone ends the escort. This must stand before the lines below, which use the
    // walkers without a test.
    if (std::ranges::any_of(moves_, [](const auto& each) { return !each; })) return Status::Failed;
    if (std::ranges::all_of(moves_, [](const auto& each) { return each->isArrived; })) {
        onArrived();
        return Status::Completed;
    }
    walkBehind(hero, useHandler);
    // Only the distance to the leader counts. At 4 metres all walk, at 8 they stand until he is
    // back within 5, and at 21 the task fails.
    const float behind = MathHelper::CalcDist2D(moves_[0]->object()->position(), hero.getPos());
    for (const auto& each : moves_) each->moving = behind <= waitDist;
    return behind > failDist ? fail("questfailed.toofarfromfollowtarget") : Status::Processing;
}

void QuestBehaviour_Follow::walkBehind(Monster& hero, SkillUseHandler& useHandler) {
    const float near = Data::BattleParameter()->NpcMoveToDist2;
    const Vector3 goal = moves_[0]->getTargetPos();
    // A new walk is ordered when the goal has shifted by more than the near distance, or when the
    // hero stands still too far from it. Otherwise the order would be given anew in each step.
    const bool isElsewhere = MathHelper::IsFarFrom(heroMoveTarget_, goal, near);
    const bool staysBehind = !hero.isMovingToTarget() && MathHelper::IsFarFrom(hero.getPos(), goal, near);
    if (!isElsewhere && !staysBehind) return;
    heroMoveTarget_ = goal;
    useHandler.moveTo(hero, goal, near, false);
}

void QuestBehaviour_Follow::onArrived() {
    quest().setPreCompletedQuest();
    // Emptying the list here means that a later stop finds no walkers. They need no test, as
    // onAction has just made one.
    for (const auto& each : std::exchange(moves_, {})) each->setEnabled(false);
    NetMsg::UpdateFollowQuest request;
    request.questId = quest().questId;
    NetMsgExtension::Request(request);
}

// The hero walks on.
void QuestBehaviour_Follow::stop(Monster*, SkillUseHandler&) {
    // The base is not called, so the hero's own walk is left as it is and just the walkers halt.
    // Some may be gone by now, which is why they are tested.
    for (const auto& each : std::exchange(moves_, {})) {
        if (each) each->stopMove();
    }
}

} // namespace game
