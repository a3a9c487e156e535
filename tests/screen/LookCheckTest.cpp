/*
 * Holds the look check against small templates, each with one known fault or with none. Every case
 * is put into the same panel, made on the canvas of one engine, measured and destroyed again. No
 * window is opened, as the check needs only the places of things and no picture.
 */
#include "tests/screen/LookCheck.h"

#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// A panel with something on it, and the end of what the check says about that. All letters are 10 wide.
TEST(LookCheck, FindsWhatPlayersWouldMind) {
    // An empty second text stands for no fault. In the second case the word outside is 70 wide in
    // a box from 190 to 290, so it ends at 260 or later, beyond the panel's 200. The two buttons
    // share the stretch from 90 to 110. The button under the large image is wholly hidden and so
    // not told.
    const std::pair<const char*, const char*> cases[] = {
        {"a: Label\n    box left 10 top 10 width 100 height 24\n    text fine\n", ""},
        {"a: Label\n    box left 190 top 10 width 100 height 24\n    text outside\n", "leaves its ground"},
        {"a: Label\n    box left 10 top 10 width 30 height 24\n    text too long for it\n    fit Smaller\n",
         "is cut"},
        {"a: Label\n    box left 10 top 10 width 99 height 24\n    fontSize 9\n    text tiny\n",
         "is too small to read"},
        {"a: Label\n    box left 10 top 10 width 99 height 24\n    text ui.gifts\n",
         "is no text for players"},
        {"a: Button\n    box left -300 top 10 width 100 height 24\n", "leaves the screen"},
        {"a: Button\n    box left 10 top 10 width 100 height 24\n  b: Button\n    box left 90 top 10 width "
         "99 height 24\n",
         "lies on canvas/panel/b"},
        {"a: Button\n    box left 10 top 10 width 100 height 24\n  b: Image\n    box left 90 top 0 width 99 "
         "height 99\n",
         "is half under canvas/panel/b"},
        {"a: Button\n    box left 10 top 10 width 50 height 24\n  b: Image\n    box left 0 top 0 width 99 "
         "height 99\n",
         ""},
        {"a: ScrollView\n    box left 0 top 0 width 99 height 50\n    content b\n    b: Label\n"
         "      box left 0 right 0 top 30 height 40\n      text a line\n      alignment 0 0\n",
         ""},
    };
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    for (const auto& [text, fault] : cases) {
        Templates::addFile(
            "panel",
            std::string("panel: Image\n  style window\n  box left 50 top 50 width 200 height 200\n  ") +
                text);
        SceneObject* panel = Templates::make("panel", engine.canvas());
        ASSERT_TRUE(panel) << text;
        const auto faults = findLookFaults();
        // Asks for the exact number, so a second fault from the same template fails as well.
        ASSERT_EQ(faults.size(), *fault ? 1 : 0) << text;
        // The message begins with the text and the path of the element, so only its end is
        // compared.
        if (*fault) EXPECT_TRUE(faults[0].ends_with(fault)) << faults[0];
        // Must be gone at once, or the next round would find this panel in the scene too.
        panel->destroyNow();
    }
}

} // namespace
} // namespace game
