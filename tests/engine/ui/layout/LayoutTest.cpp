/*
 * Checks that layout groups give their children the right sizes and places, and that they work
 * only after something has changed. The tests build a small scene below the canvas of a
 * TestEngine, let frames pass or call rebuild(), and compare rectangles with numbers worked out by
 * hand. Those numbers rest on test letters that are 10 wide and lines that are 24 high. The y axis
 * points up, so a lower row has a smaller y.
 */
#include "engine/ui/layout/Layout.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/device/Screen.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/Flow.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LineGroup.h"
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
    // The list is 100 high, so this is its upper left corner. Cell 1 stands in column 1 of row 0:
    // its lower left corner is 40 to the right and 20 down. Cell 2 begins row 1, and its lower
    // edge is 40 down.
    const Vector2 corner = Rect::of(*list).min() + Vector2(0, 100);
    EXPECT_EQ(Rect::of(*cells[1]).min(), corner + Vector2(40, -20));
    EXPECT_EQ(Rect::of(*cells[2]).min(), corner + Vector2(0, -40));

    Rect::of(*cells[2]).anchoredPosition.x += 5; // it may be shaken
    engine.frames(1);
    // A move alone does not make the grid arrange again, so an effect may shift a child between
    // two layouts.
    EXPECT_EQ(Rect::of(*cells[2]).min(), corner + Vector2(5, -40));
    // Hiding a cell does make it arrange: cell 2 takes the second place, column 1 of row 0, and
    // its shift of 5 is gone.
    cells[0]->setActive(false);
    engine.frames(1);
    EXPECT_EQ(Rect::of(*cells[2]).min(), corner + Vector2(40, -20));
}

// Tells how often it was looked at.
class CountingGroup : public VerticalGroup {
public:
    int looks = 0;

protected:
    // Counts and then leaves the work to VerticalGroup, so the looks are those of a real layout.
    std::vector<Place> arrange() override {
        ++looks;
        return VerticalGroup::arrange();
    }
};

TEST(Layout, LooksOnlyAtWhatHasChanged) {
    TestEngine engine;
    SceneObject* outer = SceneObject::create("outer", engine.canvas());
    SceneObject* middle = SceneObject::create("middle", outer);
    SceneObject* list = SceneObject::create("list", middle);
    // All three stretch with the width of their parent. That way a new width of the canvas or of
    // outer gets through middle, which has no group, down to the list.
    for (SceneObject* each : {outer, middle, list}) Rect::of(*each).place("left 0 right 0 top 0 height 300");
    auto* group = list->add<CountingGroup>();
    auto* label = SceneObject::create("label", list)->add<Label>();
    auto* image = SceneObject::create("image", list)->add<Image>();
    auto* element = SceneObject::create("element", list)->add<LayoutElement>();
    SceneObject* row = element->object();
    Texture picture(Picture(4, 4));
    // The changes run in this order on one scene and build on each other: the row is hidden before
    // it is shown, and leaves before it comes back. Once it is destroyed, no later change may use
    // it. The new component goes to the last child, which is the row created just before.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a text", [&] { label->setText("other"); }},
        {"the size of its letters", [&] { label->fontSize = 30; }},
        {"a picture", [&] { image->picture = &picture; }},
        {"a wish", [&] { element->minHeight = 50; }},
        {"a component that is switched off", [&] { element->setEnabled(false); }},
        {"a hidden row", [&] { row->setActive(false); }},
        {"a shown row", [&] { row->setActive(true); }},
        {"the order", [&] { row->toFirst(); }},
        {"the size of a row",
         [&] {
             Rect::of(*row).setSize({10, 70});
         }},
        {"a row that left", [&] { row->setParent(outer); }},
        {"a row that came", [&] { row->setParent(list); }},
        {"a row that was destroyed", [&] { row->destroy(); }},
        {"a new row", [&] { SceneObject::create("row", list); }},
        {"a new component", [&] { list->children().back()->add<Label>(); }},
        {"the size around it", [&] { Rect::of(*outer).place("left 9 right 0 top 0 height 300"); }},
        {"the screen", [&] { Screen::resize(1000, 700); }},
        {"a tree that is shown again", [&] { outer->setActive(false), outer->setActive(true); }},
    };
    // The first layouts have to settle, or their looks would be counted for the first change.
    engine.frames(4);
    for (const auto& [name, change] : changes) {
        const int before = group->looks;
        change();
        engine.frames(4);
        const int after = group->looks;
        EXPECT_GT(after, before) << name;
        // Three more frames must bring no look. A group that took its own placing of the children
        // for a change would arrange itself again in every frame.
        engine.frames(3);
        EXPECT_EQ(group->looks, after) << name;
    }
    // Colour and position alter neither a size nor the order, so they must not cost a look.
    label->color = {1, 0, 0, 1};
    Rect::of(*label->object()).anchoredPosition = {};
    const int before = group->looks;
    engine.frames(2);
    EXPECT_EQ(group->looks, before);
}

TEST(Layout, GrowsWithInnerOnesAtOnce) {
    TestEngine engine;
    SceneObject* outer = SceneObject::create("outer", engine.canvas());
    SceneObject* inner = SceneObject::create("inner", outer);
    for (SceneObject* each : {outer, inner}) Flow::addTo(*each);
    SceneObject::create("label", inner)->add<Label>()->setText("twenty characters ok");
    engine.frames(1);
    // The 20 letters are 200 wide and 24 high. Each of the two flows adds 10 on every side, which
    // makes 4 * 10 in both directions. One frame has to be enough for both levels, although outer
    // can only be sized once the size of inner is known.
    EXPECT_EQ(Rect::of(*outer).size(), Vector2(200 + 4 * 10, 24 + 4 * 10));
}

TEST(Flow, BreaksItsLineWhereItHasNoRoom) {
    TestEngine engine;
    SceneObject* flow = SceneObject::create("flow", engine.canvas());
    Flow::addTo(*flow);
    const auto add = [&](const char* text) {
        auto* label = SceneObject::create("label", flow)->add<Label>();
        label->setText(text);
        return &Rect::of(*label->object());
    };
    // Each text has 30 letters and is 300 wide, so side by side they need at least 600. The width
    // a flow starts with has less room than that, while 700 is enough.
    const Rect *first = add("thirty letters, which are wide"),
               *second = add("and another thirty beside them");
    engine.frames(1);
    EXPECT_LT(second->max().y, first->min().y);
    EXPECT_EQ(second->min().x, first->min().x);
    flow->get<Flow>()->width = 700;
    // The fields changed in LooksOnlyAtWhatHasChanged are noticed without help. Here the flow is
    // touched after its width was written.
    flow->touch();
    engine.frames(1);
    EXPECT_EQ(second->min().y, first->min().y);
}

// Adds a child that has wishes for its width only. A negative number is no wish: -1 as the minimum
// counts as 0, and -1 as the flexible width takes no share of what is left over.
LayoutElement& addElement(SceneObject* parent, float minimum, float preferred, float flexible) {
    auto* element = SceneObject::create("element", parent)->add<LayoutElement>();
    element->minWidth = minimum;
    element->preferredWidth = preferred;
    element->flexibleWidth = flexible;
    return *element;
}

TEST(HorizontalGroup, GivesMinimumThenPreferenceThenShares) {
    TestEngine engine;
    SceneObject* row = SceneObject::create("row", engine.canvas());
    auto* group = row->add<HorizontalGroup>();
    group->spacing = 10;
    group->padding = Padding::Parse("5 5 0 0");
    const LayoutElement* parts[] = {&addElement(row, 20, 60, -1), &addElement(row, 40, 40, 1),
                                    &addElement(row, -1, 20, 3)};
    struct Case {
        float width, parts[3];
    };
    // Padding and gaps take 5 + 5 + 2 * 10 = 30. At 60 the minima stay, although only 30 are left
    // for them. At 120 there are 90: the minima use 60, and the other 30 are half of what the
    // preferences still want, so each part gets half of its way. At 150 the preferences fit
    // exactly. At 190 the surplus of 40 is shared 1 to 3, as 10 and 30.
    const Case cases[] = {{60, {20, 40, 0}}, {120, {40, 40, 10}}, {150, {60, 40, 20}}, {190, {60, 50, 50}}};
    for (const Case& each : cases) {
        Rect::of(*row).setSize({each.width, 30});
        group->rebuild();
        for (int i = 0; i < 3; ++i) {
            EXPECT_FLOAT_EQ(Rect::of(*parts[i]->object()).size().x, each.parts[i]) << each.width << " " << i;
        }
    }
    // The row still has the width of the last case, so its first part is 60 wide.
    EXPECT_FLOAT_EQ(Rect::of(*parts[1]->object()).min().x - Rect::of(*row).min().x, 5 + 60 + 10);
}

TEST(VerticalGroup, GrowsWithTextsThatWrap) {
    TestEngine engine;
    SceneObject* list = SceneObject::create("list", engine.canvas());
    auto* outer = list->add<VerticalGroup>();
    outer->fitHeight = true;
    SceneObject* entry = SceneObject::create("entry", list);
    entry->add<VerticalGroup>()->spacing = 6;
    auto* first = SceneObject::create("first", entry)->add<Label>();
    first->setText("ten letter words here");
    SceneObject* icon = SceneObject::create("icon", entry); // without any opinion
    icon->add<Image>();
    // Without wishes, an object keeps the size it has, and the group reckons with its height of
    // 40.
    Rect::of(*icon).setSizeDelta({30, 40});
    // A width of 100 holds ten letters, so the text wraps into "ten letter" and "words here". The
    // height of 1 is only a start, as fitHeight replaces it by 48 + 6 + 40 = 94.
    Rect::of(*list).setSize({100, 1});
    engine.frames(1);
    EXPECT_FLOAT_EQ(Rect::of(*list).size().y, 2 * 24 + 6 + 40);
    EXPECT_EQ(Rect::of(*icon).min(), Rect::of(*list).min());
    EXPECT_EQ(Rect::of(*icon).size(), Vector2(30, 40));

    first->setText("short");
    // Works at once, without a frame, and includes the entry inside: one line less makes 70 of the
    // 94.
    outer->rebuild();
    EXPECT_FLOAT_EQ(Rect::of(*list).size().y, 24 + 6 + 40);
}

TEST(Layout, TakesTheNumbersOfTheHighestPriority) {
    TestEngine engine;
    SceneObject* object = SceneObject::create("label", engine.canvas());
    object->add<Label>()->setText("four");
    auto* element = object->add<LayoutElement>();
    element->minWidth = 10;
    // The element has no preferred width yet, so the four letters of the label decide.
    EXPECT_FLOAT_EQ(Layout::widthOf(*object).preferred, 40);
    element->preferredWidth = 25;
    EXPECT_FLOAT_EQ(Layout::widthOf(*object).preferred, 25);
    // Now the label comes first, and the 25 no longer count. The minimum of 10 still does, since
    // each number is chosen by itself.
    element->priority = -1;
    EXPECT_FLOAT_EQ(Layout::widthOf(*object).preferred, 40);
    EXPECT_FLOAT_EQ(Layout::widthOf(*object).minimum, 10);
}

TEST(GridLayout, FillsRowsOrColumns) {
    struct Case {
        GridLayout::Axis axis;
        int32_t columns, rows;
        Vector2 fourth; // its place, in cells
    };
    using enum GridLayout::Axis;
    // The list has room for 4 columns and 3 rows, and a count of 0 is left open. Along rows, 2
    // columns put the fourth cell into column 1 of row 1; 2 rows make 3 columns of the 5 cells, so
    // it begins row 1; with neither, 4 columns fit and it ends row 0. Along columns, 2 rows put it
    // into column 1 of row 1, and the 3 rows that fit put it on top of column 1.
    const Case cases[] = {{Horizontal, 2, 0, {1, 1}},
                          {Horizontal, 0, 2, {0, 1}},
                          {Horizontal, 0, 0, {3, 0}},
                          {Vertical, 0, 2, {1, 1}},
                          {Vertical, 0, 0, {1, 0}}};
    for (const Case& each : cases) {
        TestEngine engine;
        SceneObject* list = SceneObject::create("list", engine.canvas());
        Rect::of(*list).setSize({4 * 50 + 20, 3 * 30});
        auto* grid = list->add<GridLayout>();
        grid->cellSize = {50, 30};
        grid->spacing = {0, 0};
        grid->startAxis = each.axis;
        grid->fixedColumns = each.columns;
        grid->fixedRows = each.rows;
        for (int i = 0; i < 5; ++i) SceneObject::create("cell", list);
        grid->rebuild();
        const Rect& cell = Rect::of(*list->children()[3]);
        const Vector2 from = Rect::of(*list).min() + Vector2(0, 90);
        // Compares upper left corners: that of the cell is 30 above its min(), and rows count
        // downwards, hence the -30.
        EXPECT_EQ(cell.min() + Vector2(0, 30), from + each.fourth * Vector2(50, -30));
    }
}

} // namespace
} // namespace game
