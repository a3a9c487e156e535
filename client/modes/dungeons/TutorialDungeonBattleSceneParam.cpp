/*
 * Leads a new character through the tutorial: a first series of cut scenes, a lesson for each
 * area, a last series, and the way to his field. doInit starts the first series, and doStartArea
 * waits for its end before the walking and attack lessons; later areas teach skills. The server's
 * result starts the last series, whose callback is onAfterEnds, while OnSkip goes there directly.
 * The routines run side by side and agree through shared members: lesson_ tells a lesson that a
 * newer one has begun, and SkipTimeline_ ends a series.
 */
#include "client/modes/dungeons/TutorialDungeonBattleSceneParam.h"

#include <deque>
#include <utility>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/sound/Soundtrack.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/indicators/PathIndicator.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/hud/MainUI.h"
#include "client/hud/tutorials/TutorialOverlayWindow.h"
#include "client/net/NetMsgExtension.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/WindowManager.h"
#include "core/generic/EventLink.h"
#include "core/log/Logger.h"
#include "core/math/PlaneGeometry.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "engine/device/Input.h"
#include "engine/templates/Authored.h"
#include "messages/dungeons/TutorialDungeon.h"

namespace game {

using namespace NetMsg;

AUTHORED(TutorialDungeonBattleSceneParam, BattleSceneParam, TestTimeline, befores, afters, startDlg,
         moveTutorialEndDlg, area2Dlg, optional(moveTutorialTarget), optional(timelineLight),
         optional(playLight))

AUTHORED_RECORD(TutorialDungeonBattleSceneParam::TimelineSetting, obj, startFrame, endFrame)

// --- The interface: while a cut scene plays, only what is said is seen ---

static void show(SceneObject* object, bool active) {
    if (object) object->setActive(active);
}
static void showCamera(bool active) {
    if (BattleCamera* const camera = BattleCamera::instance()) camera->object()->setActive(active);
}
static void showWindows(bool active) {
    const WindowManager* const windows = WindowManager::instance();
    if (windows) windows->root->object()->setActive(active);
}

static HeroControlWidget* controls() {
    return MainUI::instance ? MainUI::instance->heroControlWidget() : nullptr;
}
static bool isAttack(const HeroSkillBtn& button) {
    return static_cast<ShortcutSlotIdx>(button.slotUIUnlock) == ShortcutSlotIdx::SkillSlotDefAttack;
}
static void showSkills(bool all) { // the attack always
    if (!controls()) return;
    for (const auto& each : controls()->heroSkillBtns) each->object()->setActive(all || isAttack(*each));
}
static void showAutoBattle(bool active) {
    if (controls()) controls()->autoBattle->object()->setActive(active);
}
static void showAutoCollect(bool active) {
    if (controls()) controls()->autoCollect->object()->setActive(active);
}
static void showRest(bool active) { // what nobody needs here
    showAutoCollect(active);
    if (!controls()) return;
    controls()->vehicle->object()->setActive(active);
    show(MainUI::instance->mainMenuWindow()->chatMini.object(), active);
}
// Undoes the hiding of both cut scenes and lessons. Each helper checks for its owner first, so
// this can also run when there is no main UI or camera.
static void restore() {
    showSkills(true);
    showAutoBattle(true);
    showRest(true);
    showWindows(true);
    showCamera(true);
}

static void say(const std::string& dialog) {
    if (!dialog.empty() && MainUI::instance) MainUI::instance->playRightTopDialog({dialog}, {});
}

// --- Its life ---

void TutorialDungeonBattleSceneParam::doInit() {
    ui = createDungeonUI<TutorialDungeonUI>();
    if (ui) ui->ClearTutorialText();
    // The result ends the lessons: the characters walk off along their paths, and five seconds
    // later the last series begins.
    addMsgHandler<TutorialDungeon_Result::Result>([this](const auto&) {
        moveNpcs();
        StartAfterTimeline(5);
    });
    overlay_ = WindowManager::getOverlay<TutorialOverlayWindow>(true);
    if (overlay_) {
        overlay_->object()->setActive(true);
        // The overlay is an object of its own, so the handler tests its Ref at the time of the
        // click.
        overlay_->onSkip = [self = Ref(this)] {
            if (self) self->OnSkip();
        };
    }
    // Reset before the routine starts, since it reads SkipTimeline_ and its callback sets
    // beforeTimelineEnded_.
    beforeTimelineEnded_ = afterTimelineStarted_ = SkipTimeline_ = skipTutorial_ = false;
    lesson_ = 0;
    C(PlayTimelines(0, true, befores, [this] { beforeTimelineEnded_ = true; }));
}

void TutorialDungeonBattleSceneParam::onFrame() {
    // Ends only the series of cut scenes, whereas OnSkip leaves the whole dungeon. skipTutorial_
    // stays set, to be reported at the end.
    if (Input::wentDown(Key::escape)) SkipTimeline_ = skipTutorial_ = true;
}

// Entries without an object, or whose object is gone, are passed over by show, so this can run
// before, during and after the series.
void TutorialDungeonBattleSceneParam::hideTimelines() const {
    for (const Timelines* const series : {&befores, &afters}) {
        for (const TimelineSetting& each : *series) show(each.obj, false);
    }
}
void TutorialDungeonBattleSceneParam::Release(bool rebooting) {
    BattleSceneParam::Release(rebooting);
    hideTimelines();
    restore();
}
void TutorialDungeonBattleSceneParam::onDestroy() {
    hideTimelines();
    if (overlay_) overlay_->Destroy();
}

Routine TutorialDungeonBattleSceneParam::initTest(std::string fieldId) {
    TutorialDungeon_StartBattle request;
    request.fieldId = fieldId;
    co_await NetMsgExtension::RequestRoutine(request, {});
}

// --- Cut scenes ---

void TutorialDungeonBattleSceneParam::SetLight(bool timeline) const {
    show(timelineLight, timeline);
    show(playLight, !timeline);
}

// Plays one series in order, then gives the screen back and calls the callback, also when the
// series was skipped. The list is taken by value because the routine reads it again after its
// waits.
Routine TutorialDungeonBattleSceneParam::PlayTimelines(float delay, bool mainUIShow, Timelines timelines,
                                                       std::function<void()> callback) {
    if (delay > 0) co_await seconds(delay);
    if (SoundPlayer::Instance) SoundPlayer::Instance->StopBgmAndAmbient();
    showWindows(false);
    showCamera(false);
    for (const TimelineSetting& each : timelines) {
        // An entry without an object ends the whole series: of A, an empty entry and B, only A is
        // played. The loop further down still destroys B.
        if (SkipTimeline_ || !each.obj) break;
        co_await play(each);
        // Tested again, because the object may have gone while its scene was playing.
        if (each.obj && !TestTimeline) each.obj->destroyNow();
    }
    // The condition is never true, so in a test the callback isn't reached and the last scene
    // stays on the stage.
    if (TestTimeline) co_await until([] { return false; });
    // Cleared here, so that skipping the first series doesn't skip the last one too.
    SkipTimeline_ = false;
    for (const TimelineSetting& each : timelines) {
        if (each.obj) each.obj->destroyNow();
    }
    if (MainUI::instance) MainUI::instance->dialog()->Stop(true, false);
    // The windows return after the first series, for the lessons. After the last one they stay
    // hidden until restore shows them.
    showWindows(mainUIShow);
    showCamera(true);
    SetLight(false);
    callback();
}

// Whether a cut scene is over. The reason is logged for its author.
static bool hasEnded(const Timeline& timeline, int32_t endFrame) {
    // With endFrame 90 and a frame rate of 30, the scene is over once its time reaches 3. With the
    // default of -1 only the end of playing counts.
    const bool isThere = endFrame > 0 && timeline.time() >= endFrame / timeline.frameRate;
    if (isThere) Logger::Log(format("endFrame : {0}", timeline.time()));
    if (!isThere && !timeline.playing()) Logger::Log("pd.state : Paused");
    return isThere || !timeline.playing();
}

Routine TutorialDungeonBattleSceneParam::play(TimelineSetting setting) {
    SetLight(true);
    Logger::Log(format("## {0} {1} {2}", setting.obj->name, setting.startFrame, setting.endFrame));
    setting.obj->setActive(true);
    const Ref<Timeline> timeline = setting.obj->get<Timeline>();
    // Without a timeline there is nothing to wait for, and the caller goes on to the next entry.
    if (!timeline) co_return;
    if (setting.startFrame > 0) {
        timeline->setTime(setting.startFrame / timeline->frameRate);
        timeline->evaluate();
        Logger::Log(format("startFrame : {0}", timeline->time()));
    }
    timeline->play();
    if (SoundPlayer::Instance) SoundPlayer::Instance->volumeControlWithTimeline(timeline);
    // The condition may capture by reference, since setting and timeline live in this routine's
    // frame for as long as it waits.
    co_await until([&] {
        showCamera(false); // whoever has shown it since
        return SkipTimeline_ || !timeline || hasEnded(*timeline, setting.endFrame);
    });
}

// --- The lessons ---

Routine TutorialDungeonBattleSceneParam::doStartArea(int32_t area, AreaStartedNotify notify) {
    lesson_ = area; // whoever has fought his way there needs no more of those before
    if (ui) ui->ClearTutorialText();
    // lesson_ has changed before this wait, so a walking lesson that is still running can end by
    // itself and leaves the text of the new area alone.
    co_await BattleSceneParam::doStartArea(area, notify);
    if (area == 0) {
        // The battle may start its first area while the cut scenes are still playing. Music and
        // lessons wait for the callback that doInit has passed.
        co_await until([this] { return beforeTimelineEnded_; });
        Soundtrack::PlaySoundTrack(*fieldData());
        say(startDlg);
        co_await TutorialMove();
        // The walk also ends when the player reaches another area. The routine of that area then
        // has the text and the buttons, so the attack lesson is left out.
        if (lesson_ != 0) co_return;
        say(moveTutorialEndDlg);
        co_await TutorialAttack();
    } else {
        say(area2Dlg);
        co_await TutorialSkill();
    }
}

Routine TutorialDungeonBattleSceneParam::TutorialMove() {
    showAutoBattle(false);
    showRest(false);
    showSkills(false);
    // Without a target or a hero the lesson ends at once, but what was hidden above stays hidden.
    // TutorialSkill brings back the skills and auto battle, and restore the rest.
    if (!moveTutorialTarget || !hero()) co_return;
    if (ui) ui->SetTutorialText("tutorial", "move");
    moveTutorialTarget->object()->setActive(true);
    const Ref<PathIndicator> arrows = PathIndicator::create(*hero());
    if (arrows) {
        Vector3 goal = moveTutorialTarget->object()->position();
        // The goal takes the hero's height, so that the path to it is level wherever the target
        // was placed.
        goal.y = hero()->getPos().y;
        arrows->SetPathData(std::make_shared<GoalPathData>(goal));
    }
    co_await until([this] { return lesson_ != 0 || IsPlayerInRect(*moveTutorialTarget); });
    if (arrows) arrows->destroy();
    moveTutorialTarget->object()->setActive(false);
    // If another area has begun, the text shown is already that of its lesson and must stay.
    if (ui && lesson_ == 0) ui->ClearTutorialText();
}

// Measures on the plane from the hero to the nearest point of the box, with a margin of 1. If the
// box ends at x = 10, a hero beside it at 10.5 has arrived and one at 12 has not. Without a hero
// the answer is no.
bool TutorialDungeonBattleSceneParam::IsPlayerInRect(const BoxCollider& collider) const {
    const Vector3 pos = hero() ? hero()->getPos() : Vector3::zero;
    return hero() && MathHelper::IsNear2d(pos, collider.closestPoint(pos), 1);
}

static std::vector<Ref<Button>> skillButtons(bool onlyAttack) {
    std::vector<Ref<Button>> buttons;
    if (!controls()) return buttons;
    for (const auto& each : controls()->heroSkillBtns) {
        if (!onlyAttack || isAttack(*each)) buttons.push_back(each->object()->getInTree<Button>(true));
    }
    return buttons;
}

Routine TutorialDungeonBattleSceneParam::TutorialAttack() {
    if (ui) ui->SetTutorialText("tutorial", "attack");
    showAutoBattle(false);
    // A new area doesn't end this wait. It goes on beside the skill lesson, which is why the text
    // is cleared only while lesson_ is still 0.
    co_await WaitForButton(skillButtons(true));
    if (ui && lesson_ == 0) ui->ClearTutorialText();
}

Routine TutorialDungeonBattleSceneParam::TutorialSkill() {
    if (ui) ui->SetTutorialText("tutorial", "skill");
    showAutoBattle(true);
    showAutoCollect(false);
    showSkills(true);
    // The list holds the attack button too, so a click on any of them completes the lesson.
    co_await WaitForButton(skillButtons(false));
    if (ui) ui->ClearTutorialText();
}

Routine TutorialDungeonBattleSceneParam::WaitForButton(std::vector<Ref<Button>> buttons) {
    // Declared before the links, and so destroyed after them, because their handlers write to it.
    bool clicked = false;
    std::deque<EventLink> clicks; // where they stay
    for (const auto& each : buttons) {
        if (each) clicks.emplace_back(each->clicked, [&clicked] { clicked = true; });
    }
    co_await until([&] { return clicked; });
}

// --- The end ---

void TutorialDungeonBattleSceneParam::moveNpcs() const {
    for (const auto& [id, npc] : worldProxy()->npcs().all()) {
        if (npc && npc->setting) npc->followPath(npc->setting->getPathPoints());
    }
}

// Only the first call has an effect: exchange sets the flag and returns its old value, so a
// repeated result can't start a second series.
void TutorialDungeonBattleSceneParam::StartAfterTimeline(float delay) {
    if (std::exchange(afterTimelineStarted_, true)) return;
    endFight();
    C(PlayTimelines(delay, false, afters, [this] { onAfterEnds(); }));
}

void TutorialDungeonBattleSceneParam::OnSkip() {
    // Leaving doesn't wait for a series under way. That one sees the flag at its next check and
    // stops by itself.
    SkipTimeline_ = skipTutorial_ = true;
    onAfterEnds();
}

// Leads the player to his field. It may be called twice, but he moves only once.
void TutorialDungeonBattleSceneParam::onAfterEnds() {
    AdModuleMgr::eventTutorialScene(skipTutorial_);
    PelandroMgr::EventCheck_TutorialEnd(skipTutorial_);
    FieldBattleSceneParam::GoBackToFieldWithDelay(static_cast<int32_t>(object()->id), restore);
    // A second call stops the wait of the first, so the ten seconds count from the latest one and
    // only one leave is running.
    leaving_.stop();
    leaving_ = C(leave());
}

// If the server has not led the player away after ten seconds, he can skip the dungeon again.
Routine TutorialDungeonBattleSceneParam::leave() {
    // The overlay is hidden for the wait, so the player can't skip again while he is being led
    // away.
    if (overlay_) overlay_->object()->setActive(false);
    co_await seconds(10);
    restore();
    if (overlay_) overlay_->object()->setActive(true);
}

} // namespace game
