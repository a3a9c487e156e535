/*
 * Turns a simulated device and checks which way the screen follows. The module takes over a new
 * landscape side after the device has been held so for about a second, and tells its listeners of
 * each change. A forced orientation overrides the device until AutoRotation is asked for.
 */
#include "client/platform/DeviceOrientationModule.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "engine/device/Device.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(DeviceOrientationModule, TurnsTheScreenAsFarAsItMayTurn) {
    using Orientation = ScreenOrientation;
    using Module = DeviceOrientationModule;
    TestEngine engine;
    Screen::orientation = Orientation::LandscapeLeft;
    auto* scene = SceneObject::create("scene")->add<Component>();
    scene->start(ModuleManager::AddModule<Module>());
    std::vector<Orientation> heard;
    scene->listen(Module::OnScreenOrientationChanged, [&](Orientation to) { heard.push_back(to); });
    const auto after = [&](float seconds) {
        engine.wait(seconds);
        return Module::CurrentOrientation();
    };

    Device::orientation = Orientation::LandscapeRight;
    // After 0.9 seconds nothing has changed, after 1.1 it has.
    EXPECT_EQ(after(0.9f), Orientation::LandscapeLeft);
    EXPECT_EQ(after(0.2f), Orientation::LandscapeRight);
    // Neither upright nor flat is followed, so the last landscape side stays.
    for (const Orientation held : {Orientation::Portrait, Orientation::FaceUp}) {
        Device::orientation = held;
        EXPECT_EQ(after(1), Orientation::LandscapeRight);
    }
    Device::orientation = Orientation::LandscapeLeft;
    Module::ForceOrientation(Orientation::Portrait);
    // Unknown does not lift the force: the device is held to the left, yet the screen stays in
    // Portrait.
    Module::ForceOrientation(Orientation::Unknown);
    Module::SetCurrentOrientation(Orientation::Portrait);
    EXPECT_EQ(after(1), Orientation::Portrait);
    EXPECT_EQ(Screen::orientation, Orientation::Portrait);
    Module::ForceOrientation(Orientation::AutoRotation);
    EXPECT_EQ(after(1), Orientation::LandscapeLeft);
    EXPECT_EQ(heard,
              (std::vector{Orientation::LandscapeRight, Orientation::Portrait, Orientation::LandscapeLeft}));
    // The device's orientation is static and would reach the next test.
    Device::orientation = Orientation::Unknown;
}

} // namespace
} // namespace game
