/*
 * Checks when memory is tidied up, with a made-up reading in place of the real one and frames of
 * one second each. A collection is seen by the line it logs, and the thorough kind, which also
 * unloads unused assets, by a listener that counts.
 */
#include "client/app/modules/MemoryWatch.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class MemoryWatchTest : public testing::Test {
protected:
    TestEngine engine;
    LogCapture log{Logger::levelDebug};
    int64_t memory = 100; // MiB
    int unloads = 0;

    MemoryWatchTest() {
        MemoryWatch::usedMemory = [this] { return memory << 20; };
        SceneObject::create("cache")->add<Component>()->listen(Assets::unloadUnused, [this] { ++unloads; });
    }
    // The reading is static and the function set above refers to this fixture, so it must not stay
    // behind.
    ~MemoryWatchTest() override { MemoryWatch::usedMemory = Device::usedMemory; }

    // How often it tidies up in the next ten seconds.
    std::size_t collections() {
        const std::size_t before = log.lines().size();
        for (int i = 0; i < 10; ++i) FrameLoop::step(1);
        return log.lines().size() - before;
    }
};

TEST_F(MemoryWatchTest, TidiesUpWheneverMemoryHasGrownEnough) {
    ModuleManager::instance();
    EXPECT_EQ(collections(), 0u); // nobody has told it when
    ModuleManager::SetManageMemoryConfig({.GCAfterAllocMb = 8, .SleepEnoughSec = 100000, .Log = true});
    // Growth counts from the last collection, or from a lower reading since: 108 is 8 above 100,
    // and after the fall to 60 it is 68 that sets it off, not 116.
    const std::pair<int64_t, std::size_t> readings[] = {{100, 1}, {100, 0}, {104, 0}, {107, 0}, {108, 1},
                                                        {109, 0}, {60, 0},  {67, 0},  {68, 1}};
    for (const auto& [reading, expected] : readings) {
        memory = reading;
        EXPECT_EQ(collections(), expected) << reading;
    }
    EXPECT_EQ(unloads, 0);
}

TEST_F(MemoryWatchTest, IsThoroughWhileNobodyPlays) {
    ModuleManager::instance();
    // These seconds without input count as idle although no settings have been given yet.
    for (int i = 0; i < 200; ++i) FrameLoop::step(1);
    ModuleManager::SetManageMemoryConfig({});
    collections();
    EXPECT_EQ(unloads, 1);

    memory += 1000; // ten seconds later it has not been idle for long
    collections();
    for (int i = 0; i < 180; ++i) FrameLoop::step(1);
    // Ends about 190 idle seconds, so the growth that follows does not unload anything.
    Input::press(Key::pointer);
    memory += 1000;
    collections();
    EXPECT_EQ(unloads, 1);
}

} // namespace
} // namespace game
