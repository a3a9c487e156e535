/*
 * Plays a timeline, a talk or both together, and loops parts of the timeline while the main quest
 * stays at a task. Play finds the timeline and starts it; the end of the timeline or of the talk,
 * or a disable, leads to Stop, which gives the screen and the sound back to the game. Shortly
 * before the end fadeOut blends the cameras over. Quest changes only choose the part that onFrame
 * repeats.
 */
#include "client/field/npcs/QuestTimelineController.h"

#include <filesystem>

#include "client/app/reports/ErrorLineChecker.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/camera/CameraBlendingTransition.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/net/session/Session.h"
#include "client/ui/lock/LockUI.h"
#include "client/ui/windows/IMainUI.h"
#include "core/text/TextUtil.h"
#include "engine/assets/ObjectAsset.h"
#include "engine/audio/AudioListener.h"
#include "engine/templates/Authored.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED_RECORD(QuestTimelineController::TimelineState, questId, taskId, start, end)
AUTHORED(QuestTimelineController, Component, exclusive, dialog, timelineTemplate, optional(timeline),
         optional(timelineObj), states)

static ITimelineDialog* talk() {
    return IMainUI::instance ? IMainUI::instance->dialog() : nullptr;
}

// Switches the battle UI and the battle camera together. Whoever hides them has to show them
// again, which both fadeOut and Stop do.
static void showGame(bool show) {
    if (IBattleUI::instance) {
        if (show) {
            IBattleUI::instance->showUI();
        } else {
            IBattleUI::instance->hideUI();
        }
    }
    if (BattleCamera::HasInstance()) BattleCamera::instance()->object()->setActive(show);
}

float QuestTimelineController::duration() const {
    return timeline ? static_cast<float>(timeline->duration()) : 0;
}

// --- What it plays ---

bool QuestTimelineController::loadTimeline() {
    // The result tells whether the template could be loaded, not whether it holds a timeline.
    // Without one the copy is destroyed, and findTimeline fails without searching the stage.
    const ObjectAsset* const source = AssetLoader::LoadSceneObject(timelineTemplate, false, false);
    if (!source) return false;
    timelineObj = source->make(object());
    timelineObj->setActive(true);
    if (const BattleStage* const stage = BattleStage::instance()) {
        timelineObj->setPosition(stage->object()->position());
        timelineObj->setRotation(stage->object()->rotation());
    }
    timeline = timelineObj->getInTree<Timeline>(true);
    // The copy may bring listeners of its own, which must not compete with that of the game.
    for (AudioListener* const each : timelineObj->allInTree<AudioListener>(true)) each->setEnabled(false);
    if (!timeline) timelineObj->destroyNow();
    return true;
}

// Looks at direct children only and returns the first match. The name passed in has to be in lower
// case already.
static SceneObject* childNamed(const SceneObject* parent, const std::string& lowerName) {
    if (!parent) return nullptr;
    for (SceneObject* const each : parent->children()) {
        if (toLower(each->name) == lowerName) return each;
    }
    return nullptr;
}

// False when there is none.
bool QuestTimelineController::findTimeline() {
    if (timelineTemplate.isEmpty()) return true; // it may only talk
    if (loadTimeline()) return timeline;
    const auto* const stage = object()->getInParents<BattleStage>();
    const SceneObject* const all = childNamed(stage ? stage->object() : nullptr, "timeline");
    // Only the file name without its ending counts: Quests/Intro_01.prefab is looked up as
    // intro_01.
    const auto name = std::filesystem::path(timelineTemplate.path()).stem().string();
    SceneObject* const found = childNamed(all, toLower(name));
    if (!found) return false;
    timelineObj = found;
    timeline = found->getInTree<Timeline>(true);
    // What was found belongs to the stage. With the template emptied, the next Play uses it again
    // without a search, and Stop does not destroy it.
    timelineTemplate = {};
    return true;
}

// --- Its course ---

void QuestTimelineController::Play() {
    if (playing_) Stop();
    if (!findTimeline()) return;
    if (timeline) begin();
    playing_ = true;
    if (dialog.empty() || !talk()) return;
    // The talk and the timeline can each end the whole. The Ref covers a controller that has gone
    // before the talk ends.
    talk()->PlayByTimeline(dialog, true, true, [self = Ref(this)] {
        if (self) self->Stop();
    });
}

void QuestTimelineController::begin() {
    // A camera in the timeline needs the screen for itself, so this overrides the authored value
    // and stays set.
    if (timeline->object()->getInTree<Camera>(true)) exclusive = true;
    if (exclusive) {
        showGame(false);
        if (IBattleUI::instance) IBattleUI::instance->hideQuestStartPopUp();
    }
    if (timelineObj) timelineObj->setActive(true);
    timeline->object()->setActive(true);
    stopHandler_ = timeline->onStopped.add([self = Ref(this)] {
        if (self) self->Stop();
    });
    timeline->play();
    if (SoundPlayer::Instance) {
        SoundPlayer::Instance->StopBgmAndAmbient();
        SoundPlayer::Instance->volumeControlWithTimeline(timeline);
    }
    // Begins the blend so that it ends with the timeline: for one of 12 seconds and a blend of 2,
    // the wait would be 10.
    fadingOut_ = start(fadeOut(duration() - BlendingDuration));
}

Routine QuestTimelineController::fadeOut(float delay) {
    co_await seconds(delay);
    if (!dialog.empty() && talk()) talk()->Stop(false, true);
    // The timeline may have gone during the wait. Without cameras there is nothing to blend, and
    // the routine ends here.
    const auto cameras = timeline ? timeline->object()->allInTree<Camera>() : std::vector<Camera*>();
    if (cameras.empty()) co_return;
    if (exclusive) showGame(true);
    CameraBlendingTransition::Show(cameras, BlendingDuration, true);
    // Who taps his way through a talk would open a window now, and thereby end the visit.
    const auto lock = LockUI::Lock(BlendingDuration, false);
    // Keeps the lock in scope during the blend; without this wait the routine would end and drop
    // it at once.
    co_await seconds(BlendingDuration);
}

void QuestTimelineController::Stop() {
    ErrorLineChecker guard("QuestTimelinecontroller", "Stop", "");
    fadingOut_.stop();
    // Has to come before the timeline is stopped below, or its onStopped would call this method
    // again.
    if (timeline) timeline->onStopped.remove(stopHandler_);
    guard.Check(1);
    if (exclusive) {
        showGame(true);
        if (timelineObj) timelineObj->setActive(false);
    }
    guard.Check(2);
    if (!dialog.empty() && talk()) talk()->Stop(false, true);
    guard.Check(3);
    if (timeline) timeline->stop();
    guard.Check(4);
    playing_ = false;
    if (SoundPlayer::Instance) {
        SoundPlayer::Instance->endControlWithTimeline();
        SoundPlayer::Instance->continueSoundTrack();
    }
    guard.Check(5);
    // Destroys only a copy made from the template; the next Play loads a new one.
    if (timelineObj && !timelineTemplate.isEmpty()) timelineObj->destroyNow();
    guard.Complete();
}

void QuestTimelineController::onFrame() {
    if (!playing_ || !timeline) return;
    const auto state = static_cast<std::size_t>(curTimelineState_);
    // Repeats the present part until a quest change picks another: with a part from 4 to 9, a time
    // of 9.02 goes back to 4. Without states the timeline just runs to its end.
    if (state < states.size() && timeline->time() >= states[state].endTime()) {
        timeline->setTime(states[state].startTime());
    }
    // Comes after the jump, so that the talk gets the time from which the timeline goes on.
    if (!dialog.empty() && talk()) talk()->OnTimelineUpdated(timeline->time());
}

void QuestTimelineController::onDisable() {
    // Brings back the UI, camera and sound if this is switched off in the middle.
    if (playing_) Stop();
}

// --- Quests ---

// Also looks at the present quests: the stage is often loaded for the very task that this is there for.
void QuestTimelineController::onEnable() {
    listen(QuestManager::instance().OnQuestChanged,
           [this](const QuestInfo*, const QuestTotalInfo& quests) { OnQuestChanged(quests); });
    if (const TeamInfo* const team = Session::getTeamInfo()) OnQuestChanged(team->quest);
}

void QuestTimelineController::OnQuestChanged(const QuestTotalInfo& quests) {
    const auto main = quests.mainQuest();
    // Without a main quest the present part stays chosen.
    if (!main) return;
    curTimelineState_ = 0;
    for (std::size_t i = 0; i < states.size(); ++i) {
        const std::pair task(states[i].questId, states[i].taskId);
        // The last state that is not after the present task wins, so states have to be in rising
        // order. With (5, 0), (5, 2) and (6, 0), quest 5 at task 3 gives index 1; before the first
        // state it stays 0.
        if (task <= std::pair(main->questId, main->taskIdx)) curTimelineState_ = static_cast<int32_t>(i);
    }
}

} // namespace game
