/*
 * Lets a small tool describe its panel in code and checks both directions: what it draws appears
 * in the scene, and what the player does comes back to it. Clicks return as the result of
 * button(), typing and scrolling are written into the variables handed over. What the tool changes
 * itself has to show in the panel too.
 */
#include "engine/ui/QuickPanel.h"

#include "engine/ui/Label.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Asks for a name and counts.
class Counter : public PanelTool {
public:
    int count = 0;
    std::string name = "Ann";
    Vector2 scrolled;

    void onPanel(QuickPanel& panel) override {
        // This label comes and goes before the buttons, so a button must stay the same one
        // although its place in the order changes.
        if (count > 0) panel.label("count " + std::to_string(count));
        panel.row([&] {
            panel.buttonSize = {200, 60};
            // By now the label above has been drawn with the old count, so the new one shows in
            // the next pass.
            if (panel.button("more")) ++count;
            if (panel.button("none")) count = 0;
        });
        panel.field("name", name);
        panel.scroll("list", {200, 100}, scrolled, [&] {
            for (int i = 0; i < 20; ++i) panel.label("line");
        });
    }
};

std::string texts(const QuickPanel& panel) {
    std::string texts;
    for (const Label* label : panel.root()->allInTree<Label>()) {
        // The twenty lines of the list are left out, or they would drown the rest. Labels are
        // joined in the order of the tree.
        if (label->text != "line") texts += label->text + "|";
    }
    return texts;
}

TEST(QuickPanel, ShowsWhatIsDrawnAndTellsWhatThePlayerDid) {
    TestEngine engine;
    auto* counter = SceneObject::create("tool")->add<Counter>();
    QuickPanel& panel = counter->panel();
    engine.frames(1);
    EXPECT_EQ(texts(panel), "more|none|Ann|");
    EXPECT_EQ(Rect::of(*panel.root()->find("more")).size(), Vector2(200, 60));
    for (int i = 0; i < 2; ++i) {
        engine.click(panel.root()->find("more"));
        // One frame to report the click and raise the count, another to draw it.
        engine.frames(2);
    }
    EXPECT_EQ(texts(panel), "count 2|more|none|Ann|");

    engine.click(panel.root()->find("name"));
    Input::type("a");
    engine.frames(1);
    EXPECT_EQ(counter->name, "Anna");
    // The field is still being edited here, yet a value changed by the tool replaces what it
    // shows.
    counter->name = "Bea";
    counter->count = 0;
    engine.frames(1);
    EXPECT_EQ(texts(panel), "more|none|Bea|");

    const Vector2 list = Rect::of(*panel.root()->find("list")).center();
    engine.drag(list, list + Vector2(0, 70));
    engine.frames(1);
    // The way scrolled is kept as a length, the 70 of the drag, and not as a share of the list.
    EXPECT_FLOAT_EQ(counter->scrolled.y, 70);

    // A disabled tool takes its panel off the screen, so nothing is left to hit.
    counter->setEnabled(false);
    engine.frames(1);
    EXPECT_TRUE(Pointer::hits(list).empty());
}

} // namespace
} // namespace game
