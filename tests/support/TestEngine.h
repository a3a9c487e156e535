#pragma once

#include <gtest/gtest.h>

#include <functional>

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
    ~TestEngine();

    using Condition = std::function<bool()>;
    // Undrawn, also where there is a window: drawing takes most of the time there.
    static void frames(int count);
    // Runs frames until it is true, at most for so many seconds of game time.
    static bool until(const Condition& condition, float seconds);
    static void wait(float seconds); // of game time
    // The same for what needs real time: other threads, the network. A busy machine gets more of it.
    static bool soon(const Condition& condition);

    // The screen's canvas, made when it is first asked for.
    SceneObject* canvas() {
        if (!canvas_) {
            canvas_ = SceneObject::create("canvas");
            canvas_->need<Canvas>();
        }
        return canvas_;
    }

    // Through hit test and events, as a finger does. Fails when something else lies over the element.
    static void click(SceneObject* object);
    static void click(Component* component) { click(component->object()); }
    static void drag(Vector2 from, Vector2 to);

private:
    Ref<SceneObject> canvas_;
};

} // namespace game
