/*
 * Tests the smaller parts around scrolling lists: an elastic end only where there is something to
 * scroll, a text column sized to its parts, the emptying of a grid, and a filtered list. The tests
 * build a view or grid in code or from a template, change its content and read sizes, positions or
 * rows back. Some results are expected at once, others after a frame.
 */
#include "client/ui/lists/AutoScrollRect.h"
#include "client/ui/lists/GridHelper.h"
#include "client/ui/lists/SmartListView.h"
#include "client/ui/lists/VerticalLayoutter.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "tests/support/TestEngine.h"
#include "tests/support/client/ShownRows.h"

namespace game {

class NameList : public SmartListView<Label, std::string> {
public:
    COMPONENT
};
AUTHORED(NameList, Component, optional(grid))

namespace {

TEST(AutoScrollRect, GivesOnlyWhatScrollsAnElasticEnd) {
    TestEngine engine;
    auto& view = SceneObject::create("view", engine.canvas())->need<ScrollView>();
    // Switched off so that the heights set below are not replaced by ones the layout works out.
    view.content->object()->get<Layout>()->setEnabled(false);
    Rect::of(*view.object()).setSize({300, 500});
    view.object()->add<AutoScrollRect>();
    // Content has to be higher than the 500 of the view; an equal height does not scroll.
    for (const auto& [height, elastic] : {std::pair(400.0f, false), {600.0f, true}, {500.0f, false}}) {
        view.content->setSize({300, height});
        engine.frames(1);
        EXPECT_EQ(view.elastic, elastic) << height;
    }
    view.content->setSize({300, 900});
    view.setNormalizedPosition({0, 0.2f});
    // Closing and opening the view takes it from 0.2 back to the top, which is 1.
    view.object()->setActive(false);
    view.object()->setActive(true);
    EXPECT_EQ(view.normalizedPosition().y, 1);
}

TEST(VerticalLayoutter, IsAsHighAsItsParts) {
    TestEngine engine;
    Templates::addFile("Ui/Desc",
                       "view: ScrollView, Image\n  box width 200 height 100\n  content text\n"
                       "  text: VerticalLayoutter, VerticalGroup\n    box width 180 height 40\n"
                       "    spacing 10\n    childs a\n    childs b\n    childs c\n"
                       "    a: LayoutElement\n      preferredHeight 100\n"
                       "    b: LayoutElement\n      preferredHeight 50\n"
                       "    c: LayoutElement\n      preferredHeight 30\n");
    auto* text = Templates::make("Ui/Desc", engine.canvas())->getInTree<VerticalLayoutter>();
    // The parts need 100 + 50 + 30 and two gaps of 10, so 200 replaces the template's height of
    // 40, while the width stays 180. The view around it is scrolled to the top as well.
    text->object()->send("CalcLayout");
    EXPECT_EQ(Rect::of(*text->object()).size(), Vector2(180, 200));
    EXPECT_EQ(text->object()->getInParents<ScrollView>()->normalizedPosition().y, 1);
}

TEST(GridHelper, GivesAllChildrenBack) {
    TestEngine engine;
    auto* grid = SceneObject::create("grid", engine.canvas())->add<GridLayout>();
    grid->cellSize = {50, 50};
    // Clearing a grid that has no children yet is allowed.
    GridHelper::ClearGrid(*grid);
    for (int round = 0; round < 2; ++round) { // the second time in place of the first ones
        GridHelper::ClearGrid(*grid);
        for (int i = 0; i < 5; ++i) SceneObject::create("reward", grid->object());
    }
    grid->rebuild();
    // Cleared children stay in the list until the frame has run, so index 5 is the first new one.
    // It must already sit in the first cell, whose centre is at 25, -25; the old ones take up no
    // cells.
    SceneObject* first = grid->object()->children()[5];
    EXPECT_EQ(Rect::of(*first).anchoredPosition, Vector2(25, -25));
    engine.frames(1);
    EXPECT_EQ(grid->object()->children().size(), 5U);

    SceneObject* pool = SceneObject::create("pool");
    // Replaces what happens to cleared children and keeps the former function, which has to be put
    // back because poolResource is shared. The new one moves a child out of the grid during the
    // clearing, and still none of the five may be skipped.
    const auto destroy =
        std::exchange(GridHelper::poolResource, [=](SceneObject& res) { res.setParent(pool); });
    GridHelper::ClearGrid(*grid);
    EXPECT_EQ(pool->children().size(), 5U);
    GridHelper::poolResource = destroy;
}

// Leaves the texts that begin with a letter.
class BeginsWith : public ISmartListViewFilter<std::string> {
public:
    char letter = 'a';
    List<std::string> ApplyFilter(const std::vector<std::string>& source) override {
        std::vector<std::string> chosen;
        for (const auto& each : source) {
            // In an empty text, [0] is the null character, so it is simply not chosen.
            if (each[0] == letter) chosen.push_back(each);
        }
        return chosen;
    }
};

TEST(SmartListView, ShowsWhatItsFilterChooses) {
    TestEngine engine;
    auto* grid = SceneObject::create("names", engine.canvas())->need<SmartGrid>().object();
    // Nobody assigns grid: the list finds the SmartGrid on its own object.
    auto* list = grid->add<NameList>();
    const auto shown = [&] {
        std::vector<std::string> names;
        // Reads what the rows display and not what the list was given.
        for (const auto* const each : rowsOf<Label>(*list->grid)) names.push_back(each->text);
        return names;
    };
    const std::vector<std::string> names{"adam", "bert", "anna"};
    const auto show = [](Label& label, const std::string& name) { label.setText(name); };
    list->SetSource(names, show);
    EXPECT_EQ(shown(), names);
    list->SetFilter(std::make_shared<BeginsWith>());
    // The source is set again after a change of filter. The filter picks from the whole of it and
    // keeps the order.
    list->SetSource(names, show);
    EXPECT_EQ(shown(), (std::vector<std::string>{"adam", "anna"}));
    list->SetFilter(std::make_shared<SmartListViewFilterNull<std::string>>());
    list->SetSource(names, show);
    EXPECT_EQ(shown(), names);
}

} // namespace
} // namespace game
