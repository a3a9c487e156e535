/*
 * Checks that the settings put their ambient colour into the global lighting once their scene runs
 * and again when the application resumes, and that the end of another light does not take it away.
 */
#include "client/app/loading/SceneSettings.h"

#include <gtest/gtest.h>

#include "engine/device/Application.h"
#include "engine/scene/SceneLight.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(SceneSettings, ColoursTheLightOfItsScene) {
    const TestEngine engine;
    const Color evening{0.5f, 0.4f, 0.7f, 1};
    SceneObject* const light = SceneObject::create("light");
    light->add<SceneLight>();
    light->add<SceneSettings>()->ambientColor = evening;
    engine.frames(1);
    EXPECT_EQ(Lighting::now.ambient, evening);
    // Wiped by hand, so that the next check passes only if resuming sets the colour again.
    Lighting::now.ambient = {};
    Application::paused(false); // the player is back
    EXPECT_EQ(Lighting::now.ambient, evening);
    SceneObject::create("the scene before")->add<SceneLight>()->object()->destroyNow();
    EXPECT_EQ(Lighting::now.ambient, evening);
}

} // namespace
} // namespace game
