/*
 * Checks a queue that gathers redraws and runs them on a later frame step, for a bare component
 * with a given function or for a widget through DoInvalidate. A part has at most one redraw
 * waiting. The time allowed is set for the class and not for one queue, so each test sets its own
 * before it enqueues.
 */
#include "client/widgets/UIInvalidationQueue.h"

#include <gtest/gtest.h>

#include "client/ui/windows/WidgetBase.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Rect.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(UIInvalidationQueue, DrawsEachPartOnce) {
    const TestEngine engine;
    auto* const queue = SceneObject::create("queue")->add<UIInvalidationQueue>();
    UIInvalidationQueue::SetAllowableTime(INT32_MAX); // a busy machine takes any time
    Component& a = Rect::of(*SceneObject::create("a"));
    Component& b = Rect::of(*SceneObject::create("b"));
    Component& gone = Rect::of(*SceneObject::create("gone"));
    std::string drawn;
    const auto enqueue = [&](Component& part, const char* what) {
        UIInvalidationQueue::Enqueue(queue, part, [&drawn, what] { drawn += what; });
    };
    enqueue(a, "a1 ");
    enqueue(b, "b1 ");
    // Replaces a1 and goes to the end, hence b1 before a2.
    enqueue(a, "a2 ");
    enqueue(gone, "gone ");
    // A redraw whose part is gone by the time of the step is skipped.
    gone.object()->destroyNow();
    EXPECT_EQ(drawn, "");
    FrameLoop::step(0.02f);
    EXPECT_EQ(drawn, "b1 a2 ");

    enqueue(a, "dropped ");
    // Switching the queue off discards what waits, yet what is enqueued while it is off still gets
    // drawn.
    queue->object()->setActive(false);
    enqueue(b, "at once");
    queue->object()->setActive(true);
    FrameLoop::step(0.02f);
    EXPECT_EQ(drawn, "b1 a2 at once");
}

TEST(UIInvalidationQueue, RefreshesWidgetsThatAreShown) {
    const TestClient client;
    struct Counter : WidgetBase {
        int drawn = 0;
        void DoInvalidate() override { ++drawn; }
    };
    auto* const queue = SceneObject::create("queue")->add<UIInvalidationQueue>();
    UIInvalidationQueue::SetAllowableTime(60'000);
    auto* const shown = SceneObject::create("shown")->add<Counter>();
    auto* const hidden = SceneObject::create("hidden")->add<Counter>();
    for (Counter* const each : {shown, hidden, shown}) UIInvalidationQueue::Enqueue(queue, *each);
    // Hidden only after it was enqueued, so whether a widget is shown must be judged later than in
    // Enqueue.
    hidden->object()->setActive(false);
    FrameLoop::step(0.02f);
    EXPECT_TRUE(shown->drawn == 1 && hidden->drawn == 0);
}

TEST(UIInvalidationQueue, LeavesTheRestForLaterFrames) {
    const TestEngine engine;
    auto* const queue = SceneObject::create("queue")->add<UIInvalidationQueue>();
    UIInvalidationQueue::SetAllowableTime(-1); // none
    int drawn = 0;
    for (int i = 0; i < 3; ++i) {
        UIInvalidationQueue::Enqueue(queue, Rect::of(*SceneObject::create("part")), [&] { ++drawn; });
    }
    // Even with no time allowed one redraw is done in a frame, so the queue keeps moving: of three
    // parts, 1 is drawn and then 2.
    FrameLoop::step(0.02f);
    EXPECT_EQ(drawn, 1);
    FrameLoop::step(0.02f);
    EXPECT_EQ(drawn, 2);
}

} // namespace
} // namespace game
