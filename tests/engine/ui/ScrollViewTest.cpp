/*
 * Checks how a ScrollView follows drags, the wheel and its own momentum, and how it behaves at its
 * ends. Its normalized position is 1 at the top and 0 at the end, so pulling the content up makes
 * it smaller, and a value outside that range means it was pulled too far. The distance that counts
 * is the content's height less the view's; the tests choose heights that make the expected shares
 * easy to work out.
 */
#include "engine/ui/ScrollView.h"

#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/layout/Layout.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// 100 high, over a content of 300.
struct List {
    ScrollView& view;
    Vector2 middle;
    std::vector<float> heard;

    explicit List(TestEngine& engine)
        : view(SceneObject::create("list", engine.canvas())->need<ScrollView>()) {
        Rect::of(*view.object()).setSize({200, 100});
        // The layout would set the size of the content itself and undo the 300 given below.
        view.content->object()->get<Layout>()->setEnabled(false);
        view.content->setSize({200, 300});
        engine.frames(1);
        middle = Rect::of(*view.object()).center();
        // Added after the first frame, so that heard holds just what a test sets off. The callback
        // keeps the address of this List, which therefore must stay where it was made.
        view.scrolled.add([this](Vector2 position) { heard.push_back(position.y); });
    }
    float position() const { return view.normalizedPosition().y; }
};

TEST(ScrollView, IsPulledPastItsEndAndSpringsBack) {
    TestEngine engine;
    List list(engine);
    list.view.setNormalizedPosition({0, 0});
    Pointer::press(list.middle);
    // With 200 to scroll, 100 would be 0.5 if the content followed the pointer fully. It gives way
    // less and less far past its end.
    Pointer::move(list.middle + Vector2(0, 100));
    EXPECT_LT(list.position(), -0.1f);
    EXPECT_GT(list.position(), -0.3f); // it does not follow all the way
    EXPECT_EQ(list.heard, (std::vector<float>{0, list.position()}));
    engine.frames(5);
    EXPECT_LT(list.position(), -0.1f); // as long as it is held
    Pointer::release();
    engine.frames(1);
    // It is still past the end one frame after the release: it returns step by step and reports
    // each place on the way.
    EXPECT_LT(list.heard.back(), 0);
    EXPECT_TRUE(engine.until([&] { return list.position() == 0; }, 1));
    // Once it has come to rest it must fall silent, or listeners would be called on in each frame.
    const std::size_t count = list.heard.size();
    engine.frames(3);
    EXPECT_EQ(list.heard.size(), count);
}

TEST(ScrollView, StopsAtItsEndsUnlessElastic) {
    TestEngine engine;
    List list(engine);
    list.view.elastic = false;
    // It starts at the top, so pulling down has nowhere to go. Pulling up by 500 is more than the
    // 200 there are and stops at the end.
    engine.drag(list.middle, list.middle - Vector2(0, 300));
    EXPECT_FLOAT_EQ(list.position(), 1);
    engine.drag(list.middle, list.middle + Vector2(0, 500));
    EXPECT_FLOAT_EQ(list.position(), 0);
    // Now only 50 can be scrolled. A content left 200 up would stand at 1 - 200 / 50 = -3, so it
    // has to be brought back to its new end.
    list.view.content->setSize({200, 150}); // its rows became fewer
    engine.frames(1);
    EXPECT_FLOAT_EQ(list.position(), 0);
}

TEST(ScrollView, RunsOnWhenItIsLetGo) {
    TestEngine engine;
    List list(engine);
    // Long enough that it cannot reach its end while it runs on.
    list.view.content->setSize({200, 5000});
    Pointer::press(list.middle);
    for (int i = 1; i <= 5; ++i) {
        Pointer::move(list.middle + Vector2(0, 20.0f * static_cast<float>(i)));
        // A frame for each move gives the drag a speed of 20 a frame, which is what carries the
        // list on after the release.
        engine.frames(1);
    }
    Pointer::release();
    const float released = list.position();
    engine.frames(10);
    const float later = list.position();
    EXPECT_LT(later, released);
    // From here the position must not change at all, hence the exact comparison below.
    list.view.stop();
    engine.frames(5);
    EXPECT_EQ(list.position(), later);
}

TEST(ScrollView, FollowsTheFingerThatDragsItLast) {
    TestEngine engine;
    List list(engine);
    // 1000 can be scrolled, so a way of 10 is 0.01.
    list.view.content->setSize({200, 1100});
    list.view.setNormalizedPosition({0, 0.5f});
    const auto moveTo = [&](float way, int64_t finger) {
        Pointer::move(list.middle + Vector2(0, way), finger);
        return list.position();
    };
    Pointer::press(list.middle, 1);
    EXPECT_FLOAT_EQ(moveTo(60, 1), 0.44f);
    Pointer::press(list.middle, 2);
    // The second finger takes over from where the list stands: 60 down brings it from 0.44 back to
    // 0.5, without a jump.
    EXPECT_FLOAT_EQ(moveTo(-60, 2), 0.5f);
    // The first finger moves on by 10 but no longer leads, so nothing happens.
    EXPECT_FLOAT_EQ(moveTo(70, 1), 0.5f);
    Pointer::lift(1);
    // Lifting the first finger does not end the drag of the second. Its last 10 count from -60,
    // not from where it was pressed.
    EXPECT_FLOAT_EQ(moveTo(-70, 2), 0.51f);
    Pointer::lift(2);
}

TEST(ScrollView, ShowsNothingBesideItsMask) {
    TestEngine engine;
    List list(engine);
    SceneObject* row = SceneObject::create("row", list.view.content->object());
    row->add<Image>();
    // The row begins 200 below the top of the content, and the view shows the first 100. It is cut
    // off there, but not once the mask is disabled.
    Rect::of(*row).place("top 200 width 50 height 50");
    const Vector2 at = Rect::of(*row).center();
    EXPECT_TRUE(Pointer::hits(at).empty());
    list.view.object()->get<RectMask>()->setEnabled(false);
    EXPECT_EQ(Pointer::hits(at).size(), 1U);
}

TEST(ScrollView, FollowsTheWheelAndStandsStillWhileDisabled) {
    TestEngine engine;
    List list(engine);
    Pointer::move(list.middle);
    Pointer::turnWheel(-1);
    // One notch moves the list by 60 of its 200.
    EXPECT_FLOAT_EQ(list.position(), 0.7f);
    list.view.setEnabled(false);
    Pointer::turnWheel(-1);
    engine.drag(list.middle, list.middle + Vector2(0, 80));
    EXPECT_FLOAT_EQ(list.position(), 0.7f);
}

// Lists of letters and guilds bring more then.
TEST(ScrollView, IsPulledPastItsEndByTheWheel) {
    TestEngine engine;
    List list(engine);
    Pointer::move(list.middle);
    list.view.setNormalizedPosition({0, 0});
    // Twice, since it must be possible to ask for more again after it has sprung back.
    for (int i = 0; i < 2; ++i) {
        Pointer::turnWheel(-1);
        // The turn itself has to report a place past the end, because that is what a listener can
        // take as a wish for more.
        EXPECT_LT(list.heard.back(), 0);
        EXPECT_TRUE(engine.until([&] { return list.position() == 0; }, 1));
    }
}

TEST(ScrollView, MovesAlsoBetweenItsRows) {
    TestEngine engine;
    Templates::addFile("Ui/Rows", R"(
window: Button, Image
  box width 400 height 400
  view: ScrollView
    box width 200 height 100
    content list
    list:
      box left 0 right 0 top 0 height 300
      row: Image
        box top 0 height 20 left 0 right 0
)");
    SceneObject* window = Templates::make("Ui/Rows", engine.canvas());
    auto* view = window->getInTree<ScrollView>();
    int clicks = 0;
    window->get<Button>()->clicked.add([&] { ++clicks; });
    // The row takes the upper 20 of the list, so the middle of the view lies between rows. The
    // list has no image there, and behind it is the window, which is a button. Wheel and drag must
    // still go to the view.
    const Vector2 gap = Rect::of(*view->object()).center();
    Pointer::move(gap);
    Pointer::turnWheel(-1);
    EXPECT_FLOAT_EQ(view->normalizedPosition().y, 0.7f);
    engine.drag(gap, gap - Vector2(0, 50));
    // 50 of the 200 back towards the top adds 0.25.
    EXPECT_FLOAT_EQ(view->normalizedPosition().y, 0.95f);
    EXPECT_EQ(clicks, 0);
    view->content->setSize({200, 60}); // all of it is seen, so the window has its ground for itself
    engine.click(window->get<Button>());
    EXPECT_EQ(clicks, 1);
}

} // namespace
} // namespace game
