/*
 * Turns what the window or a test tells into one steady state for each frame. The telling
 * functions only queue closures; the first reader in a new frame clears what belonged to the last
 * one and runs the queue in order. A closure that returns false stays in front, and it and all
 * behind it wait for the next frame, so that order is kept and no short press is lost. Queue and
 * state have no lock, so tellers and readers must share a thread.
 */
#include "engine/device/Input.h"

#include <algorithm>
#include <bitset>
#include <deque>
#include <functional>
#include <utility>

#include "engine/device/ScreenKeyboard.h"
#include "engine/loop/FrameLoop.h"

namespace game {

namespace {

bool isModifier(Key key) {
    // Relies on the modifiers standing side by side in the enum.
    return key >= Key::leftShift && key <= Key::rightAlt;
}

struct State {
    // `held` lasts over frames, `changed` only for one. Both together mean that the key went down;
    // changed but not held means that it came up.
    std::bitset<static_cast<std::size_t>(Key::count)> held, changed;
    bool pressed = false; // a key went down that is no modifier
    Vector2 pointer, move;
    std::vector<Touch> touches;
    std::vector<int64_t> turned; // fingers that were put down or lifted in this frame
    int64_t first = 0;           // the finger that is the pointer, while that is held
    float wheel = 0;
    int32_t takenBack = 0; // characters
    std::string text, composition;

    bool is(Key key) const { return held[static_cast<std::size_t>(key)]; }
    bool hasChanged(Key key) const { return changed[static_cast<std::size_t>(key)]; }

    // All of these are false when there is no more room for it in this frame.
    bool turn(Key key, bool down) {
        // A repeated press changes nothing, but counts as done, or it would block the queue.
        if (is(key) == down) return true;
        // When press and release are told in one frame, the release waits here: down is seen in
        // this frame, up in the next.
        if (hasChanged(key)) return false;
        // With Shift held, A pressed and Shift released at once, the release waits, so that A is
        // still seen with Shift.
        if (isModifier(key) && pressed) return false; // a press is seen with those that were held
        pressed = pressed || (down && !isModifier(key));
        held.flip(static_cast<std::size_t>(key));
        changed.set(static_cast<std::size_t>(key));
        return true;
    }
    bool movePointer(Vector2 position) {
        if (hasChanged(Key::pointer)) return false; // a press is seen where it was
        move += position - pointer;
        pointer = position;
        return true;
    }
    bool releaseAll() {
        for (std::size_t key = 0; key < held.size(); ++key) {
            // Keys released before the refusal stay released. The next frame runs the loop again
            // from the start, and `turn` passes over them.
            if (!turn(static_cast<Key>(key), false)) return false;
        }
        touches.clear();
        return true;
    }
    bool hasTurned(int64_t finger) const { return std::ranges::count(turned, finger) > 0; }
    bool touch(int64_t finger, Vector2 position) {
        if (hasTurned(finger)) return false; // a quick tap is seen, and where it was
        const auto known = std::ranges::find(touches, finger, &Touch::finger);
        if (known == touches.end()) {
            // Only a finger on an empty screen becomes the pointer. If it lifts while a second one
            // stays, that one does not take its place.
            if (touches.empty()) {
                // The move has to come before the press, after which `movePointer` would refuse
                // it.
                if (!movePointer(position)) return false;
                // The jump from the last position to this finger is no movement.
                move = {};
                turn(Key::pointer, true);
                first = finger;
            }
            touches.push_back({finger, position});
            turned.push_back(finger);
            return true;
        }
        if (finger == first && is(Key::pointer) && !movePointer(position)) return false;
        known->position = position;
        return true;
    }
    bool lift(int64_t finger) {
        // Other fingers never reach the pointer key. A refusal comes before anything has changed,
        // so the lift can be tried again as a whole.
        if (hasTurned(finger) || (finger == first && !turn(Key::pointer, false))) return false;
        std::erase_if(touches, [finger](const Touch& each) { return each.finger == finger; });
        turned.push_back(finger);
        return true;
    }
};

State state;
uint64_t frame = 0; // that the state belongs to
std::deque<std::function<bool(State&)>> told;

// The state of this frame, whoever asks first.
const State& now() {
    // The exchange stores the new number and gives the old one; when they are equal, this frame's
    // input is already in.
    if (std::exchange(frame, FrameLoop::frame()) == FrameLoop::frame()) return state;
    // From here only what belongs to a single frame is cleared. Held keys, touches, the pointer's
    // place and the composition stay.
    state.changed.reset();
    state.turned.clear();
    state.pressed = false;
    state.move = {};
    state.wheel = 0;
    state.takenBack = 0;
    state.text.clear();
    while (!told.empty() && told.front()(state)) told.pop_front();
    return state;
}

// Brings the state up to date even when nobody asks; otherwise the input of several frames would
// pile up until somebody does.
[[maybe_unused]] const int reading = FrameLoop::readingInput.add([] { now(); });

} // namespace

bool Input::wentDown(Key key) {
    return now().hasChanged(key) && now().is(key);
}
bool Input::isHeld(Key key) {
    return now().is(key);
}
bool Input::cameUp(Key key) {
    return now().hasChanged(key) && !now().is(key);
}
Vector2 Input::pointer() {
    return now().pointer;
}
Vector2 Input::pointerMove() {
    return now().move;
}
const std::vector<Touch>& Input::touches() {
    return now().touches;
}
float Input::wheel() {
    return now().wheel;
}
const std::string& Input::text() {
    return now().text;
}

const std::string& Input::composition() {
    return now().composition;
}

void Input::endComposition() {
    // Takes in this frame's input first, or a composition still in the queue would come back after
    // the clearing.
    now();
    state.composition.clear();
}

void Input::use(Key key) {
    now();
    // The key still counts as held, but neither as gone down nor as come up for the rest of the
    // frame.
    state.changed.reset(static_cast<std::size_t>(key));
}

void Input::press(Key key) {
    told.push_back([=](State& state) { return state.turn(key, true); });
}
void Input::release(Key key) {
    told.push_back([=](State& state) { return state.turn(key, false); });
}
void Input::releaseAll() {
    told.push_back(&State::releaseAll);
}
void Input::movePointer(Vector2 position) {
    told.push_back([=](State& state) { return state.movePointer(position); });
}
void Input::turnWheel(float notches) {
    told.push_back([=](State& state) {
        state.wheel += notches;
        return true;
    });
}
void Input::type(const std::string& text) {
    told.push_back([=](State& state) {
        // This holds for a letter's own key too: when A is pressed and "a" typed in one frame, the
        // text comes a frame later.
        if (state.pressed) return false; // what the key does comes first
        state.text += text;
        return true;
    });
}
int32_t ScreenKeyboard::takenBack() {
    return now().takenBack;
}
void ScreenKeyboard::takeBack() {
    told.push_back([](State& state) {
        if (state.pressed) return false;
        // Text of this frame is shortened first: "ab" becomes "a" and nothing is counted. What is
        // counted therefore lies before this frame's text, and has to be removed before that is
        // added.
        if (state.text.empty()) {
            ++state.takenBack;
            return true;
        }
        const auto isWithin = [](char byte) { return (byte & 0xC0) == 0x80; }; // a character of several bytes
        while (state.text.size() > 1 && isWithin(state.text.back())) state.text.pop_back();
        // Takes the character's first byte: of "é", C3 A9, the loop has dropped A9 and this drops
        // C3.
        state.text.pop_back();
        return true;
    });
}
void Input::compose(const std::string& text) {
    told.push_back([=](State& state) {
        state.composition = text;
        return true;
    });
}
void Input::touch(int64_t finger, Vector2 position) {
    told.push_back([=](State& state) { return state.touch(finger, position); });
}
void Input::lift(int64_t finger) {
    told.push_back([=](State& state) { return state.lift(finger); });
}

} // namespace game
