#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/hud/dialogs/DialogCharacter.h"
#include "client/hud/dialogs/TextScroller.h"
#include "client/ui/windows/IMainUI.h"
#include "data/texts/DialogTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Plays conversations of the dialog table: portraits, names and texts, step by step, or in time with a cut
// scene. The interface has two, one for the whole screen and one at the top right, beside which the game goes
// on. Other windows may have their own.
class Dialog : public Component, public ITimelineDialog {
public:
    using OnEnded = std::function<void()>;
    using Step = DialogData::Step;

    // --- Set by its template ---
    Ref<DialogCharacter> talkerL, talkerR;
    Ref<SceneObject> highlightTemplate;     // the frame around what somebody talks of
    Ref<Button> Btn_skip, Btn_skip_balloon; // the whole conversation, this step
    float defaultDlgInterval = 0.05f;       // seconds between two letters at the usual speed
    float defaultautoskip = 2;              // seconds for which a told step stays; 0: until a tap
    Ref<Label> tmp_name, tmp_text, tmp_name_balloon, tmp_text_balloon, tmp_name_timeline, tmp_text_timeline;
    Ref<SceneObject> wnd, wnd_balloon, wnd_timeline; // for each kind of step
    Ref<SceneObject> bg;                             // takes the clicks, behind them
    Ref<SceneObject> timelineBgTop, timelineBgBottom;

    // Whoever asked for it still waits.
    bool isPlaying() const { return isPlaying_; }
    // It still shows something: what is asked for now is not played.
    bool isBusy() const { return isBusy_; }

    // Calls back once, at the end of the last one, or as soon as the game may go on beside it. Without
    // enableClick the player cannot go on: what appears letter by letter then stays.
    void Play(const std::vector<std::string>& names, OnEnded onDlgEnded, bool enableClick);
    // With useTextScroll texts appear letter by letter, with showBg between two bars.
    void PlayByTimeline(const std::string& name, bool useTextScroll, bool showBg,
                        const OnEnded& onDlgEnded) override;
    bool OnTimelineUpdated(double elapsed) override;

    void Stop(bool sendEndEvent, bool closeNow) override;
    void ClearAndStop(); // with all voices, at once

    // --- Options. It begins with those of the player; whoever has it tells it of changes ---
    float intervalAt(int32_t storySpeed) const;                      // of the option of that name
    void SetDlgInterval(float interval) { dlgInterval_ = interval; } // seconds between two letters
    void SetAutoSkip(bool autoSkip) { autoSkip_ = autoSkip; }        // steps go on by themselves

    void onCreate() override;
    void onStart() override;
    COMPONENT

private:
    void begin(std::vector<Step> steps, OnEnded onDlgEnded);
    OnEnded end(); // gives the one who still waits
    void hide();
    bool fadeOut();

    // --- Steps ---
    Routine DoPlay();
    void PlayStep(const Step& step, bool useTextScroll);
    Routine playTextScroll(std::string msg, bool useTextScroll, float voicePlayTime);
    void finishStep();
    const Step* FindStepByTime(double time) const;
    void setName(const std::string& txt);
    void setText(const std::string& txt);

    // --- What the player does ---
    void onDlgClicked();
    void skipTo(bool& target);
    bool isSkipped() const { return skip_ || skipBalloon_; }

    // --- Elements that steps talk of ---
    void setWaitingClick(const std::string& path, bool reversehighlight);
    void endWaitingClick();
    void setIndicate(const std::string& path, bool reversehighlight);
    void createHighlight(SceneObject& target, bool reversehighlight);
    void clearHighlight();

    std::vector<Step> steps_;
    const Step* playingStep_ = nullptr; // one of them
    bool isBusy_ = false, isPlaying_ = false;
    bool byTimeline_ = false, useTextScroll_ = false;
    bool clickable_ = false, skip_ = false, skipBalloon_ = false;
    OnEnded onDlgEnded_;
    Running playing_, telling_;

    std::optional<TextScroller> textScroller_; // of a text that appears letter by letter
    int32_t dlgPos_ = 0;                       // letters that are seen
    float dlgInterval_ = 0;
    bool autoSkip_ = true;

    Ref<SceneObject> highlight_;
    Ref<Button> waitingBtn_; // that the player shall press
    int waitingHandler_ = 0;
};

} // namespace game
