// What somebody in a field does for quests: he comes, is visited, leads the hero and leaves.
#include <algorithm>
#include <set>

#include "battle/monsters/Monster.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/huds/EntityHuds.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/INpcModel.h"
#include "client/net/session/CurrentBattle.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "data/quests/QuestTask.h"
#include "state/quests/QuestInfo.h"

namespace game {

const QuestTask* LobbyNpc::task() const {
    return quest_ ? quest_->task() : nullptr;
}

void LobbyNpc::showWanted() {
    const QuestTask* const wanted = task();
    // Without a wanted task, or out of sight, the circle goes. While another NPC shows in his
    // place, it is left as it is.
    if (npcPoint->npcType == NpcType::Normal) {
        if (!wanted || !isShow()) {
            hideCircle();
        } else if (!showingChild) {
            showCircle("me", true);
        }
    }
    if (!hud_) return;
    if (wanted) { // also of herbs that still grow, and come into sight later
        hud_->setQuest(wanted->type == QuestTaskType::Reward);
    } else {
        hud_->clearQuest();
    }
}

bool LobbyNpc::isMe(const QuestTask& task, const std::string& fieldId) const {
    return task.fieldId == fieldId && task.npcId == npcPoint->id;
}

void LobbyNpc::updateQuest(const QuestProgress::Quests& quests, const std::string& fieldId, bool cheat) {
    const bool comesForQuest = npcPoint->isForQuest();
    // For an NPC who comes for quests, one matching quest is enough to show him, so the flag
    // starts at false and the loop can only raise it. For others it keeps its value.
    if (comesForQuest) shouldShow_ = false;
    quest_ = nullptr;
    for (const auto& quest : quests) {
        if (!quest->data() || !quest->task()) continue;
        if (comesForQuest) {
            shouldShow_ = shouldShow_ || npcPoint->checkForQuest(quest->questId, quest->taskIdx);
            placeForQuest(*quest, cheat);
        }
        // When several quests want this NPC, the last one in the list wins.
        if (isMe(*quest->task(), fieldId)) quest_ = quest;
    }
    showWanted();
}

// Reads shouldShow_, so updateQuest has to bring that up to date for the quest before it calls
// this.
void LobbyNpc::placeForQuest(const QuestInfo& quest, bool cheat) {
    if (!setting) return;
    const FieldSettingNpc* const parent = setting->parentNpc;
    LobbyNpc* const replaced =
        shouldShow_ && parent ? WorldProxy::instance()->npcs().findNpc(parent->object()->name) : nullptr;
    // The NPC named by the parent setting learns who stands in for him, and showWanted then gives
    // him no new circle.
    if (replaced) replaced->showingChild = this;
    const NpcPointData& point = *setting->npcPoint;
    if (!(shouldShow_ || cheat) || point.pathPoints.empty()) return;
    // Path points are relative to the NPC's own point: from (10, 0, 5), a last one of (0, 0, 8)
    // gives (10, 0, 13). Without the cheat, one who has not led yet stays where he is.
    if (HaveMoved(quest)) {
        object()->setPosition(StayOnGround::on(point.pos + setting->getPathPoints()->back()));
    } else if (cheat) {
        object()->setPosition(StayOnGround::on(point.pos));
    }
}

static bool leads(const QuestTask& task, const std::string& npcId) {
    return task.type == QuestTaskType::Follow &&
           (task.npcId == npcId || std::ranges::find(task.extraNpcs, npcId) != task.extraNpcs.end());
}

// Whether a hero has followed it in an earlier task, also of the quests before this one.
bool LobbyNpc::HaveMoved(const QuestInfo& quest) const {
    // Goes backwards from the task before the present one, then through each preQuest from its
    // last task. For quest 12 at task 1, after quest 11 with three tasks, it looks at 12/0, 11/2,
    // 11/1 and 11/0.
    const NpcPointData& point = *setting->npcPoint;
    const std::pair first(point.questId, point.taskFrom);
    std::set<int32_t> seen;
    int32_t taskIdx = quest.taskIdx;
    // An id that was seen before ends the search, so that quests which name each other as preQuest
    // cannot keep it going for ever.
    for (const QuestData* at = quest.data(); at && seen.insert(at->id).second;) {
        while (--taskIdx >= 0) {
            // Pairs compare the quest first and then the task. The search ends below the NPC's own
            // questId and taskFrom: with (11, 1), reaching 11/0 returns false.
            if (std::pair(at->id, taskIdx) < first) return false;
            const auto& tasks = at->tasks;
            const auto i = static_cast<std::size_t>(taskIdx);
            // The size check covers a taskIdx that lies past the rows of the quest.
            if (i < tasks.size() && leads(tasks[i], point.id)) return true;
        }
        at = Data::QuestTable()->Get(at->preQuest);
        if (at) taskIdx = static_cast<int32_t>(at->tasks.size());
    }
    return false;
}

bool LobbyNpc::activateQuest() {
    QuestManager& quests = QuestManager::instance();
    // Keeps its own copy of the quest, so that both checks ask about the same one even if quest_
    // is replaced in between.
    const auto isActive = [&, quest = quest_] {
        return quests.activeQuest() && quests.activeQuest()->questId == quest->questId;
    };
    // task() has to be asked first: isActive reads through the quest, which may be null.
    if (!task() || isActive()) return false;
    quests.activateQuest(std::shared_ptr(quest_), false);
    return isActive(); // else it is closed to him, and this is open all the same
}

void LobbyNpc::fireTaskComplete(int32_t questId, int32_t taskIdx) {
    if (NpcChatBalloonTrigger* const speech = getChatBalloon()) speech->fireTaskComplete();
    const auto leaves = [=](const FieldSettingNpc::NpcOperSeq& each) {
        return each.questId == questId && each.taskIdx == taskIdx && each.moveOnTaskComplete;
    };
    if (!setting || !std::ranges::any_of(setting->npcOperSeqs, leaves)) return;
    // The callback is set after the walk has begun, because walk clears it for a new one. If he is
    // walking already, that walk goes on and only what happens at its end changes.
    if (LobbyNpcMove* const move = walkAlone()) move->onArrived = [](LobbyNpc& npc) { npc.Hide(); };
}

// Turns a hero who has arrived towards the NPC, or in the direction in which the NPC looks.
void LobbyNpc::setHeroDir(Monster& hero) const {
    if (!setting) return;
    const bool looksAlong = setting->chrDirType == FieldSettingNpc::ChrDirType::SameDirWithNpc;
    // Towards the NPC is his place minus the hero's: from (2, 0, 0) to (5, 0, 0) gives (3, 0, 0).
    // The view has a rotation of its own, which is set to match below.
    hero.setDir(looksAlong ? setting->object()->forward() : getPos() - hero.getPos());
    Combatant* const view = WorldProxy::instance()->findCombatant(hero);
    if (view) view->setRot(hero.getRot());
}

// Returns how long the visit takes by the setting, divided by the time scale: 2 seconds at a scale
// of 0.5 become 4. A scale of zero leaves them undivided. For an NPC who is not the main one the
// result is 0, and only his model takes part.
float LobbyNpc::startVisit(int32_t questId, int32_t taskIdx, bool isMain) {
    float seconds = 0;
    if (isMain) {
        if (Monster* const hero = CurrentBattle::hero()) setHeroDir(*hero);
        if (setting) seconds = setting->startVisit();
    }
    if (model_) model_->startVisit(questId, taskIdx);
    const float scale = BattleTime::timeScale();
    return scale > 0 ? seconds / scale : seconds;
}
void LobbyNpc::stopVisit() {
    if (setting) setting->stopVisit();
}
void LobbyNpc::completeVisit() {
    if (setting) setting->completeVisit();
    if (model_) model_->completeVisit();
}

// --- Walks ---

LobbyNpcMove* LobbyNpc::walk(const List<Vector3>& path, LobbyNpcMove::MoveType type, float speed) {
    if (path.empty()) return nullptr;
    auto* move = object()->get<LobbyNpcMove>();
    // An enabled mover goes on with the path, type and speed that it has; the arguments are then
    // ignored.
    if (move && move->enabled()) {
        move->resumeMove();
        return move;
    }
    if (!move) move = object()->add<LobbyNpcMove>();
    move->setEnabled(true);
    // A callback from an earlier walk must not run at the end of this one. startMove then puts the
    // NPC back at his point, to which the path is relative.
    move->onArrived = nullptr;
    move->startMove(npcPoint->pos, path, speed, type);
    return move;
}
LobbyNpcMove* LobbyNpc::followPathAlone(const List<Vector3>& path, LobbyNpcMove::MoveType type, float speed) {
    return walk(path, type, speed);
}
// The hero's speed is read when the walk begins; later changes of it do not reach a walk under
// way.
LobbyNpcMove* LobbyNpc::followPath(const List<Vector3>& path) {
    const Monster* const hero = CurrentBattle::hero();
    return hero ? walk(path, LobbyNpcMove::MoveType::None, hero->getMoveSpeed()) : nullptr;
}
// Reads the setting unchecked, so the caller has to make sure that there is one, as
// fireTaskComplete does.
LobbyNpcMove* LobbyNpc::walkAlone() {
    return followPathAlone(setting->getPathPoints(), setting->aloneMoveType,
                           setting->aloneMoveSpeed * npcPoint->speed);
}

} // namespace game
