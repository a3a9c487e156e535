/*
 * Puts the layout widgets on small trees of objects, changes what they depend on, such as the
 * screen, the parent, a collider or a list, and compares the resulting rectangles with numbers
 * worked out by hand. Some widgets are called directly; UprightPlace and RowsHeight do their work
 * in frames, so client.frames() has to run between a change and its check. Tests that resize the
 * screen set it back to 1280 x 720 at their end, since Screen is reached through static calls and
 * not through the client.
 */
#include <gtest/gtest.h>

#include "client/ui/lists/SmartGrid.h"
#include "client/widgets/layout/RowsHeight.h"
#include "client/widgets/layout/ScreenSafeAreaHelper.h"
#include "client/widgets/layout/UIChildScalerWithAnchor.h"
#include "client/widgets/layout/UIHighlight.h"
#include "client/widgets/layout/UprightPlace.h"
#include "engine/scene/Collider.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(ScreenSafeAreaHelper, LeavesOnlyTheEndsOfTheScreenFree) {
    TestClient client;
    // The free area starts at 100 and is 2200 wide, so the anchors are 100 / 2400 = 0.041667 and
    // 2300 / 2400 = 0.958333. The margins below and above, 50 and 30, must not count: y stays at 0
    // and 1.
    Screen::resize(2400, 1080, {100, 50, 2200, 1000});
    SceneObject* const panel = SceneObject::create("panel", client.canvas());
    const Rect& rect = Rect::of(*panel);
    panel->add<ScreenSafeAreaHelper>();
    EXPECT_NEAR(rect.anchorMin.x, 0.041667f, 1e-6f);
    EXPECT_NEAR(rect.anchorMax.x, 0.958333f, 1e-6f);
    EXPECT_EQ(Vector2(rect.anchorMin.y, rect.anchorMax.y), Vector2(0, 1));
    Screen::resize(1280, 720);
}

TEST(UIChildScalerWithAnchor, GrowsWithItsParent) {
    TestClient client;
    SceneObject* const parent = SceneObject::create("parent", client.canvas());
    SceneObject* const child = SceneObject::create("child", parent);
    Rect::of(*parent).setSize({800, 600});
    Rect::of(*child).anchoredPosition = {10, 20};
    // The scaler is added while the parent is 800 x 600, and that size is what later ones are
    // compared with.
    auto* const scaler = child->add<UIChildScalerWithAnchor>();
    Rect::of(*parent).setSize({1600, 600});
    // 1600 / 800 doubles the scale and the position in x, 600 / 600 leaves y alone. The second
    // call must change nothing: a scale that built upon the last one would end at 4, with the
    // child at 40.
    for (int32_t i = 0; i < 2; ++i) scaler->updateScale();
    EXPECT_EQ(child->localScale(), Vector3(2, 1, 1));
    EXPECT_EQ(Rect::of(*child).anchoredPosition, Vector2(20, 20));
}

TEST(UIHighlight, FramesAnArea) {
    TestClient client;
    SceneObject* const button = SceneObject::create("button", client.canvas());
    UIHighlight::Set(*button, true);
    EXPECT_TRUE(button->children().empty()) << "it has no area";
    button->add<BoxCollider>()->size = {120, 40, 1};
    // Switching it on twice must reuse the frame, and switching it off hides the frame without
    // destroying it, hence one child that is inactive.
    for (const bool on : {true, true, false}) UIHighlight::Set(*button, on);
    ASSERT_EQ(button->children().size(), 1u);
    SceneObject* const frame = button->children()[0];
    EXPECT_FALSE(frame->activeSelf());
    EXPECT_EQ(Rect::of(*frame).size(), Vector2(120, 40));
}

TEST(UprightPlace, EndsWhenTheScreenIsTurnedBack) {
    TestClient client;
    SceneObject* const menu = SceneObject::create("menu", client.canvas());
    Rect::of(*menu).place("right 70 width 300 height 200");
    auto* const grid = menu->add<GridLayout>();
    grid->fixedColumns = 6;
    auto* const place = menu->add<UprightPlace>();
    place->upright = "left 10 width 250 height 400";
    place->uprightScale = 1.2f;
    place->uprightColumns = 5;
    // Upright comes twice with the wide screen between, so the widget has to keep the 6 columns,
    // the scale of 1 and the 300 x 200 of the menu and give them back, not just apply its own
    // values once.
    for (const bool isUpright : {true, false, true}) {
        isUpright ? Screen::resize(720, 1280) : Screen::resize(1280, 720);
        client.frames(1);
        EXPECT_EQ(grid->fixedColumns, isUpright ? 5 : 6);
        EXPECT_EQ(menu->localScale().x, isUpright ? 1.2f : 1);
        EXPECT_EQ(Rect::of(*menu).size(), isUpright ? Vector2(250, 400) : Vector2(300, 200));
    }
    Screen::resize(1280, 720);
}

TEST(RowsHeight, FollowsTheListUpToTheTemplate) {
    TestClient client;
    SceneObject* const screen = SceneObject::create("screen", client.canvas());
    Rect::of(*screen).place("width 300 height 400");
    SceneObject* const window = SceneObject::create("window", screen);
    Rect::of(*window).place("left 0 right 0 top 0 bottom 0");
    // The window fills the 400 of the screen, and this is the least height it may shrink to.
    window->add<RowsHeight>()->leastHeight = 120;
    SceneObject* const view = SceneObject::create("view", window);
    // The view leaves 60 above and 20 below, so the window wants 60 + rows * 50 + 20. Spacing and
    // padding are emptied further down to keep a row at exactly 50.
    Rect::of(*view).place("left 0 right 0 top 60 bottom 20");
    SceneObject* const list = SceneObject::create("list", view);
    Rect::of(*list).place("left 0 right 0 top 0 height 0");
    SceneObject::create("row", list);
    view->add<ScrollView>()->content = &Rect::of(*list);
    auto* const grid = list->add<SmartGrid>();
    grid->fixedColumns = 1;
    grid->cellSize = {280, 50};
    grid->spacing = {};
    grid->padding = {};
    const auto heightWith = [&](int32_t rows) {
        grid->SetData3([rows] { return rows; }, [](int32_t, SceneObject&, bool) {});
        client.frames(2);
        return Rect::of(*window).size().y;
    };
    EXPECT_EQ(heightWith(3), 60 + 150 + 20);
    EXPECT_EQ(heightWith(5), 60 + 250 + 20);
    // 50 rows would need 2580 and are held at the 400 of the template; no rows would need 80 and
    // are raised to 120. Five rows afterwards show that neither limit sticks.
    EXPECT_EQ(heightWith(50), 400);
    EXPECT_EQ(heightWith(0), 120);
    EXPECT_EQ(heightWith(5), 60 + 250 + 20);
    // Without a visible view the window returns to the height of its template until heightWithout
    // names another. That one is taken as it is: 90 lies below leastHeight.
    view->setActive(false);
    client.frames(2);
    EXPECT_EQ(Rect::of(*window).size().y, 400);
    window->get<RowsHeight>()->heightWithout = 90;
    client.frames(2);
    EXPECT_EQ(Rect::of(*window).size().y, 90);
    view->setActive(true);
    EXPECT_EQ(heightWith(5), 60 + 250 + 20);
    // The upper limit follows the present height of the parent, not the 400 it had when the widget
    // was added.
    Rect::of(*screen).setSize({300, 300});
    EXPECT_EQ(heightWith(50), 300) << "it would be higher than the screen";
}

} // namespace
} // namespace game
