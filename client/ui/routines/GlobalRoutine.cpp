/*
 * Runs a coroutine on a component and keeps all about it in one State, which the handles, the
 * driving coroutine and the check before each step share. Start moves the stored routine into
 * drive and starts that on the parent. Stop, Pause and Reset only set flags, which mayGoOn reads
 * and acts on before the next step. Once the state is over, current() gives null, which turns the
 * handle's other operations into nothing.
 */
#include "client/ui/routines/GlobalRoutine.h"

#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

#include "core/log/Logger.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"

namespace game {

struct GlobalRoutine::State {
    Ref<Component> parent;
    std::optional<Routine> routine; // until it starts
    game::Running run;
    std::vector<std::function<void(bool manual)>> finished;
    bool running = false;
    bool paused = false;
    bool stopped = false;
    bool restart = false;
    bool over = false;

    // A local of drive, so its destructor calls end() also when the coroutine is left by an
    // exception or destroyed while it waits.
    struct Ending {
        State& state;
        ~Ending() { state.end(); }
    };

    // Marks the routine as over, however it has ended. Handlers that are left are dropped without being
    // called.
    void end() {
        // May run twice for one routine, from finish() and again from Ending, so it does only what
        // can be repeated.
        running = false;
        over = true;
        finished.clear();
    }
    void finish() {
        // Taken out first, because end() clears the list and would drop them. A second call finds
        // the list empty and tells nobody twice.
        const auto handlers = std::exchange(finished, {});
        run.stop(); // its local objects are gone before anybody hears of it
        end();
        for (const auto& each : handlers) FrameLoop::guarded("a routine's end", [&] { each(stopped); });
    }
    bool mayGoOn() {
        // Stop is looked at before the pause, so a paused routine can still be stopped. A Reset
        // during a pause waits until that is lifted.
        if (stopped) {
            finish();
        } else if (!paused && restart) {
            Logger::Error("A routine cannot start over");
            run.stop();
        }
        // After finish() the state is over, so the step that was asked about is refused in the
        // same call.
        return !paused && !over;
    }
};

// --- Getting one ---

static Routine iterate(GlobalRoutine::CallBack callback, float totalTime, InterpolationType type,
                       bool inverted) {
    const double end = FrameLoop::time() + totalTime;
    // With 2 seconds from time 10, the end is 12; at 10.5 there are 1.5 left, which gives a
    // progress of 1 - 1.5 / 2 = 0.25. A total of 0 or less skips the loop, so nothing is divided
    // by zero.
    while (end > FrameLoop::time()) {
        const float eased = interpolate(type, 1 - static_cast<float>(end - FrameLoop::time()) / totalTime);
        callback(inverted ? 1 - eased : eased);
        co_await nextFrame();
    }
    // The loop hardly ever meets the end exactly, and a random type need not come near it, so the
    // last value is given here.
    callback(inverted ? 0 : 1);
}

GlobalRoutine GlobalRoutine::Get(Routine routine, bool autoStart) {
    return Get(&GlobalRoutineManager::singleton(), std::move(routine), autoStart);
}

GlobalRoutine GlobalRoutine::Get(Component* parent, Routine routine, bool autoStart) {
    GlobalRoutine handle(std::make_shared<State>());
    handle.state_->parent = parent;
    handle.state_->routine.emplace(std::move(routine));
    if (autoStart) handle.Start();
    return handle;
}

GlobalRoutine GlobalRoutine::Get(CallBack callback, float totalTime, bool autoStart) {
    return Get(std::move(callback), totalTime, InterpolationType::Linear, false, autoStart);
}

GlobalRoutine GlobalRoutine::Get(CallBack callback, float totalTime, InterpolationType interpolType,
                                 bool inverted, bool autoStart) {
    return Get(iterate(std::move(callback), totalTime, interpolType, inverted), autoStart);
}

GlobalRoutine GlobalRoutine::Get(Routine routine, const std::string& id, bool overrideIfExist,
                                 bool autoStart) {
    // Entries stay after their routine has ended. A new id gets an empty handle, for which
    // current() gives null just as for an ended one, so both lead to a new routine.
    static std::unordered_map<std::string, GlobalRoutine> idStack;
    GlobalRoutine& known = idStack[id];
    const State* there = known.current();
    // One that was stopped but still waits for its last step counts as gone and is replaced.
    if (there && !there->stopped && !overrideIfExist) {
        // Does nothing if it has started before. The routine that was passed in is dropped.
        if (autoStart) known.Start();
    } else {
        // A started one still ends by itself and tells its handlers, since drive holds its state
        // after the handle is overwritten.
        known.Stop();
        known = Get(std::move(routine), autoStart);
    }
    return known;
}

GlobalRoutine GlobalRoutine::Get(CallBack callback, float totalTime, const std::string& id,
                                 bool overrideIfExist, bool autoStart) {
    return Get(std::move(callback), totalTime, id, InterpolationType::Linear, false, overrideIfExist,
               autoStart);
}

GlobalRoutine GlobalRoutine::Get(CallBack callback, float totalTime, const std::string& id,
                                 InterpolationType interpolType, bool inverted, bool overrideIfExist,
                                 bool autoStart) {
    return Get(iterate(std::move(callback), totalTime, interpolType, inverted), id, overrideIfExist,
               autoStart);
}

// --- Its run ---

Routine GlobalRoutine::drive(std::shared_ptr<State> state, Routine routine) {
    const State::Ending ending(*state);
    // This wait leaves the caller time to add handlers with Finished, even if the routine itself
    // never waits.
    co_await nextFrame();
    co_await routine;
    state->finish();
}

void GlobalRoutine::Start() {
    if (!state_ || !state_->routine) return;
    State& state = *state_;
    Routine routine = std::move(*state.routine);
    // An optional whose content was moved out still counts as filled. Without the reset a second
    // Start would run the emptied routine.
    state.routine.reset();
    // A Stop from before the start is forgotten.
    state.stopped = false;
    Component* parent = state.parent;
    if (parent && parent->running()) state.run = parent->start(drive(state_, std::move(routine)));
    // With no parent, or one that is not running, there is no run: the state is over at once and
    // its handlers are dropped.
    if (!state.run) return state.end();
    state.running = true;
    state.run.askBeforeSteps([state = state_] { return state->mayGoOn(); });
}

GlobalRoutine::State* GlobalRoutine::current() const {
    return state_ && !state_->over ? state_.get() : nullptr;
}

void GlobalRoutine::Stop() {
    State* state = current();
    if (!state) return;
    // Running() answers false from here on, although the state is over only when mayGoOn is next
    // asked.
    state->running = false;
    state->stopped = true;
}

void GlobalRoutine::Destroy() {
    State* state = current();
    if (!state) return;
    // For a routine that has not started yet; a later Start then finds nothing to run.
    state->routine.reset();
    state->run.stop();
    state->end();
}

void GlobalRoutine::Pause() {
    if (State* state = current()) state->paused = true;
}
void GlobalRoutine::Unpause() {
    if (State* state = current()) state->paused = false;
}
void GlobalRoutine::Reset() {
    if (State* state = current()) state->restart = true;
}

bool GlobalRoutine::Running() const {
    const State* state = current();
    return state && state->running;
}
bool GlobalRoutine::Paused() const {
    const State* state = current();
    return state && state->paused;
}

GlobalRoutine::operator game::Running() const {
    // Uses state_ and not current(), so a handle still gives its run after that has ended.
    return state_ ? state_->run : game::Running();
}

void GlobalRoutine::Finished(std::function<void(bool manual)> handler) {
    if (State* state = current()) state->finished.push_back(std::move(handler));
}

// --- The shared host ---

GlobalRoutineManager& GlobalRoutineManager::singleton() {
    static Ref<GlobalRoutineManager> shared;
    // The host goes with its scene while this reference stays, so a new host is made when it is
    // found empty.
    if (!shared) shared = SceneObject::create("TaskManager")->add<GlobalRoutineManager>();
    return *shared;
}

} // namespace game
