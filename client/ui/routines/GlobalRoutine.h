#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/ui/routines/InterpolationType.h"
#include "engine/objects/Component.h"

namespace game {

// Runs a routine for code that has no component, or whose window may be hidden meanwhile, and tells of its
// end:
//
//     GlobalRoutine::Get(closeAfter(3));                   // until the scene ends
//     effect_ = GlobalRoutine::Get(this, showResult(item)); // until this object is hidden
//     effect_.Finished([this](bool manual) { ... });
//     effect_.Stop();
//
// Like every task, one that is a member of a component ends with that too. Its first step comes a frame after
// its start. Copies of a handle share the routine, and dropping them does not end it. A handle is good for
// one routine: before it has one and after that has ended, its operations do nothing.
class GlobalRoutine {
public:
    using CallBack = std::function<void(float progress)>;

    GlobalRoutine() = default;

    // Without autoStart it begins with Start.
    static GlobalRoutine Get(Routine routine, bool autoStart = true);
    // One whose owner is not active, or is none, does not begin.
    static GlobalRoutine Get(Component* parent, Routine routine, bool autoStart = true);
    // Calls back once a frame for so many seconds of game time, first with 0 and at last with 1; inverted,
    // from 1 to 0.
    static GlobalRoutine Get(CallBack callback, float totalTime, bool autoStart = true);
    static GlobalRoutine Get(CallBack callback, float totalTime, InterpolationType interpolType,
                             bool inverted = false, bool autoStart = true);

    // There is one routine for each id. While that is there, a new one takes its place or is dropped.
    static GlobalRoutine Get(Routine routine, const std::string& id, bool overrideIfExist,
                             bool autoStart = true);
    static GlobalRoutine Get(CallBack callback, float totalTime, const std::string& id, bool overrideIfExist,
                             bool autoStart = true);
    static GlobalRoutine Get(CallBack callback, float totalTime, const std::string& id,
                             InterpolationType interpolType, bool inverted, bool overrideIfExist,
                             bool autoStart = true);

    void Start(); // once
    // It takes no further step, and has ended when what it now waits for is over.
    void Stop();
    // Ends it at once. Nobody is told.
    void Destroy();
    // What it waits for goes on meanwhile.
    void Pause();
    void Unpause();
    // No routine can start over: this ends it, with an error in the log, in place of its next step.
    void Reset();

    bool Running() const; // also while it is paused
    bool Paused() const;
    // To wait for its end, whatever brings it.
    operator game::Running() const;
    // Tells of its end, and whether Stop brought it. An end that its owner, an error or Destroy brings is
    // told to nobody, and the handler is dropped.
    void Finished(std::function<void(bool manual)> handler);

private:
    struct State;
    explicit GlobalRoutine(std::shared_ptr<State> state) : state_(std::move(state)) {}
    State* current() const; // none when it has no routine, or that has ended
    static Routine drive(std::shared_ptr<State> state, Routine routine);

    std::shared_ptr<State> state_;
};

// Where routines run that have no owner. It goes with its scene.
class GlobalRoutineManager : public Component {
public:
    static GlobalRoutineManager& singleton();
};

} // namespace game
