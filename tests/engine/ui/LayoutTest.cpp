/*
 * Checks that a group places its children within a frame, does it again when one of them is
 * switched off, and that nested groups have their final size after a single frame.
 */
#include "engine/ui/Layout.h"

#include <gtest/gtest.h>

#include "engine/ui/Flow.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Label.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Layout, PlacesAGroupWhenSomethingChanges) {
    TestEngine engine;
    SceneObject* list = SceneObject::create("list", engine.canvas());
    auto* grid = list->add<GridLayout>();
    grid->cellSize = {40, 20};
    grid->spacing = {0, 0};
    grid->fixedColumns = 2;
    std::vector<SceneObject*> cells;
    for (int i = 0; i < 3; ++i) cells.push_back(SceneObject::create("cell", list));
    engine.frames(1);
    // The upper left corner of the list, which is 100 high. Cell 1 stands in the second column, 40
    // to the right; cell 2 begins the second row, so its lower edge is 2 * 20 below the corner.
    const Vector2 corner = Rect::of(*list).min() + Vector2(0, 100);
    EXPECT_EQ(Rect::of(*cells[1]).min(), corner + Vector2(40, -20));
    EXPECT_EQ(Rect::of(*cells[2]).min(), corner + Vector2(0, -40));

    Rect::of(*cells[2]).anchoredPosition.x += 5; // it may be shaken
    engine.frames(1);
    EXPECT_EQ(Rect::of(*cells[2]).min(), corner + Vector2(5, -40));
    // The cells behind it move up: cell 2 takes the place that cell 1 had, and its shift of 5 is
    // gone.
    cells[0]->setActive(false);
    engine.frames(1);
    EXPECT_EQ(Rect::of(*cells[2]).min(), corner + Vector2(40, -20));
}

TEST(Layout, GrowsWithInnerOnesAtOnce) {
    TestEngine engine;
    SceneObject* outer = SceneObject::create("outer", engine.canvas());
    SceneObject* inner = SceneObject::create("inner", outer);
    for (SceneObject* each : {outer, inner}) Flow::addTo(*each);
    SceneObject::create("label", inner)->add<Label>()->setText("twenty characters ok");
    engine.frames(1);
    // Twenty letters are 200 wide and one line is 24 high. Each of the two groups adds 10 on
    // either side, hence 4 * 10 both ways.
    EXPECT_EQ(Rect::of(*outer).size(), Vector2(200 + 4 * 10, 24 + 4 * 10));
}

} // namespace
} // namespace game
