#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/ui/windows/IMainUI.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Plays conversations of the dialog table: portraits, names and texts, step by step. The interface has two,
// one for the whole screen and one at the top right, beside which the game goes on.
class Dialog : public Component, public ITimelineDialog {
public:
    using OnEnded = std::function<void()>;

    // Whoever asked for it still waits.
    bool isPlaying() const { return false; }
    // It still shows something: what is asked for now is not played.
    bool isBusy() const { return false; }

    // Calls back once, at the end of the last one. Without enableClick the steps end by themselves.
    void Play(const std::vector<std::string>& names, const OnEnded& onDlgEnded, bool enableClick);
    // With useTextScroll texts appear letter by letter, with showBg between two bars.
    void PlayByTimeline(const std::string& name, bool useTextScroll, bool showBg,
                        const OnEnded& onDlgEnded) override;
    bool OnTimelineUpdated(double /*elapsed*/) override { return false; }

    void Stop(bool sendEndEvent, bool closeNow) override;
    void ClearAndStop(); // with its voices, at once

    // --- Options ---
    void SetDlgInterval(float /*interval*/) {} // seconds between two letters
    void SetAutoSkip(bool /*autoSkip*/) {}     // steps go on by themselves
    COMPONENT
};

} // namespace game
