/*
 * Checks that a routine can hand a function to another thread, wait for it and go on in the frame
 * loop with its result or its exception. The routine works() goes through these cases and writes
 * what it got into a log, which the tests compare.
 */
#include "engine/loop/Background.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Takes and returns a unique_ptr, so arguments and results must be moved all the way, as they
// cannot be copied.
std::unique_ptr<std::string> join(const std::string& first, std::unique_ptr<std::string> second) {
    return std::make_unique<std::string>(first + *second);
}
void refuse(int number) {
    if (number > 1) throw Exception("too many");
}

// Leaves "abtoo many": "ab" from join, nothing from refuse(1), and the message that refuse(2)
// throws. The log is held by reference and must outlive the routine.
Routine works(std::string& log) {
    auto second = std::make_unique<std::string>("b");
    const auto joined = co_await inBackground(&join, std::string("a"), std::move(second));
    log += *joined;
    co_await inBackground(&refuse, 1);
    try {
        co_await inBackground(&refuse, 2);
    } catch (const Exception& e) {
        log += e.what();
    }
}

TEST(Background, ParallelWorkComesBackToTheFrameLoop) {
    TestEngine engine;
    auto* owner = SceneObject::create("owner")->add<Component>();
    std::string logs[20];
    for (std::string& log : logs) owner->start(works(log));
    for (const std::string& log : logs) {
        EXPECT_TRUE(engine.soon([&] { return log == "abtoo many"; })) << log;
    }
}

TEST(Background, ParallelWorkMayOutliveItsTask) {
    TestEngine engine;
    std::string log;
    auto* owner = SceneObject::create("owner")->add<Component>();
    owner->start(works(log));
    // The routine ends with its owner while join may still be running. Its result then finds
    // nobody waiting, and the log stays empty.
    owner->object()->destroyNow();
    for (int i = 0; i < 10; ++i) engine.soon([] { return true; });
    EXPECT_EQ(log, "");
}

} // namespace
} // namespace game
