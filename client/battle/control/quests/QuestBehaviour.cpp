/*
 * Leads the hero through one quest task in a fixed order: the walk to its place, the dialogue,
 * then the work itself. start looks up the place, and action, called step by step, moves on by
 * questPositionSet_, dlgEnded_ and questActionStarted_. Subclasses supply the place and the work
 * through getQuestPosition, onStart and onAction, but cannot change the order, as action is final.
 */
#include "client/battle/control/quests/QuestBehaviour.h"

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/WidgetWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/quests/QuestData.h"
#include "engine/loop/FrameLoop.h"

namespace game {

QuestBehaviour::QuestBehaviour(std::shared_ptr<QuestInfo> quest)
    : quest_(std::move(quest)), battle_(WorldProxy::instance()) {}

LobbyNpc* QuestBehaviour::npc() const {
    return npc_;
}
void QuestBehaviour::setNpc(LobbyNpc* npc) {
    npc_ = npc;
}

// --- The way to its place ---

QuestBehaviour::GetQuestPositionResult QuestBehaviour::getQuestPosition(Monster& hero, Vector3& pos,
                                                                        float& dist) {
    const std::string npcId = task().npcId;
    // A task without an NPC has no place to walk to, so the dialogue or the work can begin at
    // once.
    if (npcId.empty()) return GetQuestPositionResult::Arrived;
    const FieldData& field = hero.world.fieldData;
    const NpcPointData* const point = field.id == task().fieldId ? field.findNpc(npcId) : nullptr;
    if (!point) {
        Toast::ShowMsg(
            Toast::Key(field.id == task().fieldId ? "questfailed.nonpc" : "questfailed.differentfield"));
        return GetQuestPositionResult::Failed;
    }
    npc_ = WorldProxy::instance()->npcs().findNpc(npcId);
    if (npc_ && npc_->showingChild) npc_ = npc_->showingChild;
    // The NPC may not be there as an object; then the point from the field's data serves. When it
    // shows a child in its stead, the child's position counts.
    pos = npc_ ? npc_->getPos() : point->pos;
    // An operateDist of 2 is used as it is, while 0 falls back to the general distance.
    dist = point->operateDist > 0 ? point->operateDist : Data::BattleParameter()->NpcMoveToDist2;
    return GetQuestPositionResult::PositionSet;
}

std::optional<Vector3> QuestBehaviour::wayTo(const Monster&) {
    return started() && alertAutoMove() ? std::optional(questPosition_) : std::nullopt;
}

// --- Its course ---

void QuestBehaviour::start(Monster& hero, SkillUseHandler& useHandler, HeroController& controller) {
    HeroBehaviour::start(hero, useHandler, controller);
    if (controller.AutoAction != HeroController::AutoActionType::None) {
        controller.ResetAutoAction();
        controller.TargetedAttack = false;
    }
    // This must come before alertAutoMove, which reads the result. A failure is not reported here
    // but by the next action.
    questPositionSet_ = getQuestPosition(hero, questPosition_, questPositionDist_);
    if (alertAutoMove()) useHandler.moveTo(hero, questPosition_, questPositionDist_, false);
    // Set here so that the first step is not measured from zero.
    lastTime_ = FrameLoop::realTime();
    dlgEnded_ = task().dlg.empty();
}

// Follows an NPC who walks on while the hero is on his way to him.
void QuestBehaviour::followNpc(Monster& hero, SkillUseHandler& useHandler) {
    // The NPC is compared with the last known goal, not with the hero. At a distance of 2, one who
    // has strayed 1.5 causes no new walk, one who has strayed 2.5 does.
    if (!npc_ || !MathHelper::IsFarFrom(npc_->getPos(), questPosition_, questPositionDist_)) return;
    questPosition_ = npc_->getPos();
    useHandler.moveTo(hero, questPosition_, questPositionDist_, false);
}

void QuestBehaviour::approach(Monster& hero, SkillUseHandler& useHandler) {
    if (!MathHelper::IsFarFrom(hero.getPos(), questPosition_, questPositionDist_)) {
        // Nothing but a new start leads back from Arrived, so the hero is not called back if he
        // moves away during the work.
        questPositionSet_ = GetQuestPositionResult::Arrived;
    } else if (!hero.isMovingToTarget() && !hero.mainTarget()) {
        // A hero with a target is left to his fight, and the walk is taken up again once he has
        // none.
        useHandler.moveTo(hero, questPosition_, questPositionDist_, false);
    }
}

HeroBehaviour::Status QuestBehaviour::action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) {
    if (!WorldProxy::instance()) return Status::Processing;
    if (quest_->completed()) return Status::Completed;
    // Without the battle in which the task began, as after a lost connection, the hero begins it anew.
    if (!battle_) return Status::Completed;
    if (questPositionSet_ == GetQuestPositionResult::Failed) return Status::Failed;
    const double now = FrameLoop::realTime();
    // Taken in steps that return early below as well, so the time of the walk and the dialogue
    // does not pile up and land in elapsed_ at once.
    const float step = static_cast<float>(now - std::exchange(lastTime_, now));
    // Has to stand before the test for idleness, as a hero under way is not idle and would miss
    // that the NPC moves.
    if (alertAutoMove() && (isIdle || hero.isMovingToTarget())) followNpc(hero, useHandler);
    // Idleness is needed to get as far as the work. Once that has begun, onAction is called in
    // busy steps too and judges by isIdle.
    if (!questActionStarted_ && !isIdle) return Status::Processing;
    if (alertAutoMove()) {
        approach(hero, useHandler);
        return Status::Processing;
    }
    if (!dlgEnded_) {
        playDialog();
        return Status::Processing;
    }
    if (!std::exchange(questActionStarted_, true)) {
        onStart(hero, useHandler);
        elapsed_ = 0;
    }
    elapsed_ += step;
    return onAction(hero, useHandler, isIdle);
}

void QuestBehaviour::stop(Monster* hero, SkillUseHandler& useHandler) {
    HeroBehaviour::stop(hero, useHandler);
    onStop(hero, useHandler);
}

// Talks that follow each other are one. While another window covers the field, as the map does, the player
// may still send the hero elsewhere, and what he heard then would not count.
void QuestBehaviour::playDialog() {
    const WidgetWindow* const field = WindowManager::get("MainMenuWindow", false);
    // The order matters: dlgStarted_ is set only when no window covers the field, so a covered one
    // means another try in the next step.
    if ((field && !field->isOpened()) || std::exchange(dlgStarted_, true)) return;
    std::vector<std::string> dialogs{task().dlg};
    const QuestTask* next = &task();
    // If tasks 2 and 3 are dialogues and 4 is a hunt, a hero at task 2 gets the words of 2 and 3
    // together. A task of another kind plays just its own.
    for (int32_t i = quest_->taskIdx + 1; next->type == QuestTaskType::Dialog; ++i) {
        next = quest_->data()->getTask(i);
        if (!next || next->type != QuestTaskType::Dialog) break;
        dialogs.push_back(next->dlg);
    }
    // The behaviour may be gone before the player has read to the end, hence the weak hold on it.
    const auto ended = [self = Ref(this)] {
        if (self) self->dlgEnded_ = true;
    };
    // Without a UI the dialogue counts as read, or the task would wait for good.
    if (!IMainUI::instance) return ended();
    IMainUI::instance->playDialog(std::move(dialogs), ended, true);
}

} // namespace game
