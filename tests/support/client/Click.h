#pragma once

#include "tests/support/TestEngine.h"

namespace game {

// Clicks as a player does: once what has just opened is in its place. Then it waits for what comes of that,
// also from the server.
inline void click(SceneObject* object) {
    TestEngine::frames(3);
    TestEngine::click(object);
    TestEngine::wait(0.5f);
}
inline void click(Component* component) {
    click(component->object());
}

} // namespace game
