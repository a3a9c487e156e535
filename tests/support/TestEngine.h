#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/loop/Background.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/screen/Window.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"
#include "tests/support/TestDevice.h"

namespace game {

// An empty scene. Its clock runs as fast as the machine can.
class TestEngine {
public:
    TestDevice device;

    TestEngine() { Scenes::clear(); }
    ~TestEngine() {
        FrameLoop::timeScale = 1;
        Scenes::source = Templates::scene;
        Templates::removeAddedFiles();
        Scenes::clear();
        frames(1);
        finishBackground(std::chrono::seconds(1));
    }

    // Only the last of many are drawn, where there is a window: that takes most of the time.
    void frames(int count) {
        for (; count > 3; --count) unseenFrame();
        for (; count > 0; --count) FrameLoop::step(1 / 30.0f);
    }
    template <class Condition>
    bool until(const Condition& condition, float seconds) {
        const double end = FrameLoop::time() + seconds;
        while (FrameLoop::time() < end && !condition()) unseenFrame();
        return condition();
    }
    // For what other threads do: in real time.
    template <class Condition>
    bool soon(const Condition& condition) {
        for (int i = 0; i < 5000 && !condition(); ++i) {
            frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }

    static void unseenFrame() {
        Window::isWatched = false;
        FrameLoop::step(1 / 30.0f);
        Window::isWatched = true;
    }

    // The screen's canvas, made when it is first asked for.
    SceneObject* canvas() {
        if (!canvas_) {
            canvas_ = SceneObject::create("canvas");
            canvas_->need<Canvas>();
        }
        return canvas_;
    }

    // Through hit test and events, as a finger does. Fails when something else lies over the element.
    void click(SceneObject* object) {
        const Vector2 at = Rect::of(*object).center();
        const auto hits = Pointer::hits(at);
        const SceneObject* hit = hits.empty() ? nullptr : hits[0]->object();
        const SceneObject* up = hit;
        while (up && up != object) up = up->parent();
        if (!up) ADD_FAILURE() << object->path() << " lies under " << (hit ? hit->path() : "nothing");
        Pointer::press(at);
        Pointer::release();
    }
    void click(Component* component) { click(component->object()); }
    void drag(Vector2 from, Vector2 to) {
        Pointer::press(from);
        Pointer::move(to);
        Pointer::release();
    }

private:
    Ref<SceneObject> canvas_;
};

} // namespace game
