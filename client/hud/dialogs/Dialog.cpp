/*
 * Runs a conversation in one of two ways. Play starts the routine DoPlay, which shows one step
 * after another and waits until each is finished or skipped; PlayByTimeline starts no such
 * routine, and OnTimelineUpdated picks the step from the elapsed time. Both show a step through
 * PlayStep, whose second routine writes the text. playingStep_ links them all: finishStep sets it
 * to null, which is the sign for DoPlay to go on. Stop ends either way, and calls back only after
 * the state has been cleared.
 */
#include "client/hud/dialogs/Dialog.h"

#include <algorithm>
#include <initializer_list>
#include <utility>

#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/assets/text/LocalData.h"
#include "client/net/session/Session.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/motion/AlphaTween.h"
#include "client/ui/motion/SeenTime.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Dialog, Component, wnd, talkerL, talkerR, tmp_name, tmp_text, Btn_skip, optional(Btn_skip_balloon),
         optional(highlightTemplate), optional(wnd_balloon), optional(tmp_name_balloon),
         optional(tmp_text_balloon), optional(wnd_timeline), optional(tmp_name_timeline),
         optional(tmp_text_timeline), optional(bg), optional(timelineBgTop), optional(timelineBgBottom),
         defaultDlgInterval, defaultautoskip)

float Dialog::intervalAt(int32_t storySpeed) const {
    // Faster options give shorter intervals: with a default of 0.05 s, speed 0 gives 0.5 s, 50
    // gives 0.275 s, and 100 gives the default itself.
    return defaultDlgInterval * 10 * (1 - 0.009f * static_cast<float>(storySpeed));
}

void Dialog::onCreate() {
    dlgInterval_ = defaultDlgInterval;
    if (bg) GUIHelper::AddButtonHandler(bg, [this] { onDlgClicked(); });
    GUIHelper::AddButtonHandler(Btn_skip, [this] { skipTo(skip_); });
    GUIHelper::AddButtonHandler(Btn_skip_balloon, [this] { skipTo(skipBalloon_); });
    const auto& options = OptionManager::options;
    const GameParameters* const parameters = Data::GameParameters();
    SetAutoSkip(options.autoStoryProgress.get() == 1);
    SetDlgInterval(intervalAt(options.storySpeed.get()) * (parameters ? parameters->storySpeedRate : 1));
}
void Dialog::onStart() {
    // A conversation may have begun before this call, and hiding would take it off the screen.
    if (!isBusy_) hide();
}

// --- Beginning and end ---

static const DialogData* findDialog(std::string_view name) {
    const DialogTable* const table = LocalData::DialogTable();
    return table ? table->Get(trim(name)) : nullptr;
}

void Dialog::Play(const std::vector<std::string>& names, OnEnded onDlgEnded, bool enableClick) {
    // While one is busy the request is dropped, and its callback is not called.
    if (isBusy_) return;
    std::vector<Step> steps;
    // One missing name is enough for nothing to be played; the callback then comes at once, so
    // that the caller does not wait for an end.
    const bool areThere = std::ranges::all_of(names, [&](const std::string& name) {
        const DialogData* const dialog = findDialog(name);
        if (dialog) steps.insert(steps.end(), dialog->steps.begin(), dialog->steps.end());
        return dialog;
    });
    if (names.empty() || !areThere) {
        if (onDlgEnded) onDlgEnded();
        return;
    }
    begin(std::move(steps), std::move(onDlgEnded));
    // Has to come after begin, which clears clickable_ and, by way of hide, turns bg off.
    clickable_ = enableClick;
    EngineHelper::setActive(bg, true);
    playing_ = start(DoPlay());
}

void Dialog::PlayByTimeline(const std::string& name, bool useTextScroll, bool showBg,
                            const OnEnded& onDlgEnded) {
    if (isBusy_) return;
    const DialogData* const dialog = findDialog(name);
    if (!dialog) {
        if (onDlgEnded) onDlgEnded();
        return;
    }
    begin(dialog->steps, onDlgEnded);
    // The steps are a copy, so the table keeps its own types. With this type each step appears in
    // wnd_timeline.
    for (Step& each : steps_) each.dialogType = DialogType::Timeline;
    byTimeline_ = true;
    useTextScroll_ = useTextScroll;
    EngineHelper::setActive(timelineBgTop, showBg);
    EngineHelper::setActive(timelineBgBottom, showBg);
    // Shows a step that is due at time 0 without waiting for the first update.
    OnTimelineUpdated(0);
}

// Begins at once, even while the last conversation still fades away.
void Dialog::begin(std::vector<Step> steps, OnEnded onDlgEnded) {
    hide();
    steps_ = std::move(steps);
    onDlgEnded_ = std::move(onDlgEnded);
    isBusy_ = isPlaying_ = true;
    byTimeline_ = clickable_ = skip_ = false;
    // Emptying the portraits also makes them forget their path, so the same speaker fades in anew.
    for (const auto& talker : {talkerL, talkerR}) {
        if (talker) talker->changeImage({});
    }
    setName("");
    setText("");
    object()->setActive(true);
}

Dialog::OnEnded Dialog::end() {
    playing_.stop();
    // Must precede steps_.clear(), because playingStep_ points into that vector and finishStep
    // still reads the type from it.
    finishStep();
    clearHighlight();
    steps_.clear();
    isBusy_ = isPlaying_ = false;
    EngineHelper::setActive(timelineBgTop, false);
    EngineHelper::setActive(timelineBgBottom, false);
    // Taken out of the member, so the callback cannot be called a second time.
    return std::exchange(onDlgEnded_, nullptr);
}

void Dialog::hide() {
    for (SceneObject* const each : std::initializer_list<SceneObject*>{wnd, wnd_balloon, wnd_timeline, bg,
                                                                       timelineBgTop, timelineBgBottom}) {
        auto* const fade = each ? each->get<AlphaTween>() : nullptr;
        if (fade) fade->Reset();
        EngineHelper::setActive(each, false);
    }
    object()->setActive(false);
}

// False when nothing is there to fade.
bool Dialog::fadeOut() {
    bool fades = false;
    for (SceneObject* const each : std::initializer_list<SceneObject*>{wnd, wnd_balloon, wnd_timeline}) {
        auto* const fade = each ? each->get<AlphaTween>() : nullptr;
        if (!fade || !fade->running()) continue;
        // When updating is set, Play is not called again, but the window still counts as fading.
        if (!fade->updating) fade->Play([this] { hide(); });
        fades = true;
    }
    return fades;
}

// The callback comes last, as it may begin the next conversation.
void Dialog::Stop(bool sendEndEvent, bool closeNow) {
    // From here on isBusy_ is false, so a callback may call Play and is not turned away. Without
    // sendEndEvent the callback is dropped for good.
    const OnEnded ended = end();
    if (closeNow || !fadeOut()) hide();
    if (sendEndEvent && ended) ended();
}

void Dialog::ClearAndStop() {
    SoundPlayer::StopVoiceAll();
    Stop(true, true);
}

// --- Steps ---

Routine Dialog::DoPlay() {
    for (std::size_t i = 0; i < steps_.size() && !skip_; ++i) {
        skipBalloon_ = false;
        // A RightTop step lets the caller go on before it is shown: the callback is used up here,
        // and the Stop at the end finds none. isBusy_ stays true, so another Play is still
        // refused.
        if (steps_[i].dialogType == DialogType::RightTop) {
            isPlaying_ = false;
            const OnEnded ended = std::exchange(onDlgEnded_, nullptr);
            if (ended) ended();
        }
        co_await until([this, i] {
            const Text& waitfor = steps_[i].waitfor;
            return isSkipped() || waitfor.empty() || Scenes::findPath(waitfor);
        });
        // Skipped while still waiting for the object, the step is never shown. skipBalloon_ leads
        // to the next step, skip_ ends the loop.
        if (isSkipped()) continue;
        PlayStep(steps_[i], true);
        co_await until([this] { return !playingStep_ || isSkipped(); });
        // Needed after a skip, when the step is still playing; after a normal end it does nothing.
        finishStep();
        setText("");
        clearHighlight();
    }
    SoundPlayer::EndQuestStep();
    Stop(true, false);
}

// Both types share the window and show their text at once, but only RightTop releases the caller
// early in DoPlay.
static bool isRightTop(const DialogData::Step& step) {
    return step.dialogType == DialogType::RightTop || step.dialogType == DialogType::RightTop_;
}

void Dialog::PlayStep(const Step& step, bool useTextScroll) {
    finishStep();
    // Set before the text routine is started, since that reads the step through this pointer.
    playingStep_ = &step;
    // An empty path leaves the left portrait as it was, whereas it hides the right one.
    if (talkerL && !step.talkerL.isEmpty()) talkerL->changeImage(step.talkerL);
    if (talkerR) talkerR->changeImage(step.talkerR);
    setName(step.talkerName.empty() ? "" : MonsterDescTool::BuildName(step.talkerName));
    EngineHelper::setActive(wnd, step.dialogType == DialogType::Left || isRightTop(step));
    EngineHelper::setActive(wnd_balloon, step.dialogType == DialogType::Balloon);
    EngineHelper::setActive(wnd_timeline, step.dialogType == DialogType::Timeline);
    const float voicePlayTime = SoundPlayer::PlayQuestVoice(step.voicefiles, step.dialogType);
    telling_ = start(playTextScroll(step.msg.GetMsg(LocalData::CurLanguage()), useTextScroll, voicePlayTime));
    if (!step.indicate.empty()) setIndicate(step.indicate, step.reversehighlight);
}

// Ends the step with its text and voice. In a cut scene the voice goes on.
void Dialog::finishStep() {
    if (!playingStep_) return;
    if (byTimeline_) {
        SoundPlayer::EndQuestStep();
    } else {
        SoundPlayer::StopCurVoice(playingStep_->dialogType);
    }
    playingStep_ = nullptr;
    telling_.stop();
}

static std::string withNames(std::string_view msg) {
    const Session* const session = Session::instance();
    const std::string name = session ? *session->teamName() : "";
    // For a team called Ann, "Hi $name" becomes "Hi <color=#77aaee>Ann</color>"; the scroller
    // takes the color for a tag and does not count it as letters. A backslash followed by n in the
    // table becomes a line break.
    return replaceAll(replaceAll(msg, "$name", "<color=#77aaee>" + name + "</color>"), "\\n", "\n");
}

Routine Dialog::playTextScroll(std::string msg, bool useTextScroll, float voicePlayTime) {
    const double voiceEnd = FrameLoop::realTime() + voicePlayTime;
    const bool scrolls = useTextScroll && !isRightTop(*playingStep_);
    const bool waitsForButton = !playingStep_->btn.empty() && !isRightTop(*playingStep_);
    const std::string text = withNames(msg);
    // Without a scroller, a click on a text shown at once does not try to complete it.
    textScroller_.reset();
    if (scrolls) {
        textScroller_.emplace(text);
        double next = FrameLoop::time();
        for (dlgPos_ = 0; dlgPos_ < textScroller_->totalLength; ++dlgPos_) {
            // Adds up when each letter is due, to catch up after a long frame. With 0.05 s a
            // letter, starting at 0, a frame at 0.22 skips positions 1 to 3, due by 0.20, and
            // draws 4, due at 0.25. The last position is drawn even when late, or the text would
            // stay incomplete.
            next += dlgInterval_;
            const bool isWhole = dlgPos_ + 1 == textScroller_->totalLength;
            if (next <= FrameLoop::time() && !isWhole) continue; // a frame may be longer than a letter takes
            setText(textScroller_->build(dlgPos_));
            co_await seconds(dlgInterval_);
        }
        if (waitsForButton || !autoSkip_ || defaultautoskip <= 0) co_return;
    } else {
        setText(text);
    }
    co_await untilSeen(waitsForButton ? 0 : defaultautoskip);
    co_await until([voiceEnd] { return FrameLoop::realTime() >= voiceEnd; });
    if (scrolls) {
        // Goes on as if the player had clicked, so nothing happens while clickable_ is false, as
        // in a cut scene.
        onDlgClicked();
    } else if (!byTimeline_) { // there it stays until the next one
        finishStep();
    }
}

static void writeAll(std::initializer_list<Ref<Label>> labels, const std::string& txt) {
    for (const auto& each : labels) GUIHelper::setText(each, txt);
}
void Dialog::setName(const std::string& txt) {
    writeAll({tmp_name_balloon, tmp_name_timeline, tmp_name}, txt);
}
void Dialog::setText(const std::string& txt) {
    writeAll({tmp_text_balloon, tmp_text_timeline, tmp_text}, txt);
}

// --- In time with a cut scene ---

// The step that is due at that time, null before the first one.
const Dialog::Step* Dialog::FindStepByTime(double time) const {
    if (steps_.empty() || time < steps_[0].time) return nullptr;
    // Expects steps in ascending order of time. With steps at 0, 2 and 5, time 3 finds the one at
    // 2. The check above makes sure that the first step matches at the latest, so the end is never
    // dereferenced.
    return &*std::ranges::find_if(steps_.rbegin(), steps_.rend(),
                                  [time](const Step& each) { return each.time <= time; });
}

bool Dialog::OnTimelineUpdated(double elapsed) {
    if (!isBusy_ || !byTimeline_) return false;
    const Step* const step = FindStepByTime(elapsed);
    // Comes again and again with a new time; a step already playing must not start over.
    if (step && step != playingStep_) PlayStep(*step, useTextScroll_);
    return true;
}

// --- What the player does ---

// The first click completes the text, the next one goes on.
void Dialog::onDlgClicked() {
    if (!clickable_ || !playingStep_) return;
    if (textScroller_ && dlgPos_ < textScroller_->totalLength) {
        // Also ends the loop in playTextScroll, which finds the position past its limit when it
        // resumes.
        dlgPos_ = textScroller_->totalLength;
        return setText(textScroller_->build(dlgPos_));
    }
    if (playingStep_->btn.empty()) return finishStep();
    // The step now waits for that button, whose press calls finishStep.
    setWaitingClick(playingStep_->btn, playingStep_->reversehighlight);
}

void Dialog::skipTo(bool& target) {
    // Between steps finishStep would return early and stop no voice, so all are stopped here. The
    // flag itself is only noticed by DoPlay.
    if (!playingStep_) SoundPlayer::StopVoiceAll();
    target = true;
}

} // namespace game
