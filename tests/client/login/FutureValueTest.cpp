/*
 * Starts a coroutine that waits for a FutureValue and checks what lets it go on. Set delivers the
 * value, and a token that reports cancellation ends the wait with an exception, which take() notes
 * as "nothing".
 */
#include "client/login/FutureValue.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

Routine take(FutureValue<int32_t>& choice, TaskToken token, std::string& taken) {
    try {
        taken = std::to_string(co_await choice.Wait(token));
    } catch (const OperationCanceledException&) {
        taken = "nothing";
    }
}

TEST(FutureValue, OnlyAChoiceOrTheTokenEndsAWait) {
    const TestEngine engine;
    auto* const scene = SceneObject::create("scene")->add<Component>();
    for (const bool isChosen : {true, false}) {
        FutureValue<int32_t> choice(-1);
        bool isStopped = false;
        std::string taken;
        scene->start(take(choice, {.isCanceled = [&] { return isStopped; }}, taken));
        // Both calls just raise their flags: after three frames the coroutine still waits and the
        // value is still the initial -1.
        choice.Cancel();
        choice.Error();
        engine.frames(3);
        EXPECT_EQ(taken, "");
        EXPECT_TRUE(choice.isCanceled() && choice.isError());
        EXPECT_EQ(choice.GetValue(), -1);
        if (isChosen) {
            choice.Set(7);
        } else {
            isStopped = true;
        }
        engine.frames(2);
        EXPECT_EQ(taken, isChosen ? "7" : "nothing");
    }
}

} // namespace
} // namespace game
