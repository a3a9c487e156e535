/*
 * Drives the frame loop by hand: each frame counts as a thirtieth of a second, however long it
 * really takes. The waiting methods all run single frames until their condition holds, and let
 * background work catch up in between.
 */
#include "tests/support/TestEngine.h"

#include <chrono>
#include <thread>

#include "core/tools/FileSystemDataProvider.h"
#include "engine/device/Application.h"
#include "engine/templates/FieldSetter.h"

namespace game {

using namespace std::chrono_literals;

// The device is a member, so its folders go only after this body, when background work has had
// time to finish with them.
TestEngine::~TestEngine() {
    Application::quitting(); // services outlive scenes
    FrameLoop::timeScale = 1;
    Scenes::source = Templates::scene;
    Templates::removeAddedFiles();
    FieldSetter::leavesOutNewer = false;                              // true since a test downloaded the game
    FileSystemDataProvider::addAssetBundleFolder("cab_bintable", ""); // packed on a device that goes now
    Scenes::clear();
    frames(1);
    finishBackground(1s);
}

void TestEngine::frames(int count) {
    Window::isWatched = false;
    for (; count > 0; --count) FrameLoop::step(1 / 30.0f);
    Window::isWatched = true;
}

// The limit is in game time: at normal speed 2 seconds are about 60 frames. The condition is asked
// once more at the end, so it must bear being called again.
bool TestEngine::until(const Condition& condition, float seconds) {
    const double end = FrameLoop::time() + seconds;
    while (FrameLoop::time() < end && !condition()) {
        frames(1);
        finishBackground(1ms); // files are read and downloaded there, which takes a busy machine longer
    }
    return condition();
}

void TestEngine::wait(float seconds) {
    until([] { return false; }, seconds);
}

// Gives up only when both 5000 frames and 5 seconds are used up. At 10 ms a frame that is 50
// seconds; a fast machine goes on past 5000 frames until the 5 seconds are over.
bool TestEngine::soon(const Condition& condition) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + 5s;
    for (int frame = 0; !condition() && (frame < 5000 || Clock::now() < end); ++frame) {
        frames(1);
        finishBackground(1ms);
        std::this_thread::sleep_for(100us);
    }
    return condition();
}

void TestEngine::click(SceneObject* object) {
    const Vector2 at = Rect::of(*object).center();
    const auto hits = Pointer::hits(at);
    const SceneObject* const hit = hits.empty() ? nullptr : hits[0]->object();
    // A hit on a child, such as a button's label, counts for the element too, so this climbs from
    // what was hit.
    const SceneObject* up = hit;
    while (up && up != object) up = up->parent();
    if (!hit) {
        ADD_FAILURE() << object->path() << " takes no click: it is hidden, off the screen or disabled, or the"
                      << " game waits for an answer";
    } else if (!up) {
        ADD_FAILURE() << object->path() << " lies under " << hit->path();
    }
    // Pressed even after a failure, as ADD_FAILURE does not leave the method.
    Pointer::press(at);
    Pointer::release();
}

void TestEngine::drag(Vector2 from, Vector2 to) {
    Pointer::press(from);
    Pointer::move(to);
    Pointer::release();
}

} // namespace game
