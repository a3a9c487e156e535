/*
 * Makes windows from a short text of parts, with no template of their own, and checks the look
 * they get: where the parts of a row stand, how wide a list is and which buttons are red. Deeper
 * indentation in the text puts a part inside the one above it. The tests read the finished
 * rectangles and styles, so they need the frames that make runs.
 */
#include "client/ui/lists/SmartGrid.h"
#include "tests/support/TestClient.h"
#include "tests/support/client/PartsWindow.h"

namespace game {
namespace {

class BareWindow : public testing::Test {
protected:
    TestClient client;

    SceneObject& make(std::string_view parts) {
        SceneObject* window = makePartsWindow(parts, WindowManager::instance()->root->object());
        // The layout needs some frames before sizes and places can be read.
        client.frames(4);
        return *window;
    }
};

TEST_F(BareWindow, ShowsListsInRowsAsALineOfSmallTiles) {
    SceneObject& window = make(R"(
 list grid 2
  label tmp_name Wolves at the door
  list rewards 3 | 9
   image icon gold
  button Btn_Accept
)");
    auto& grid = *window.getInTree<SmartGrid>();
    for (SceneObject* row : grid.Objs()) {
        const Rect &all = Rect::of(*row), &name = Rect::of(*row->find("tmp_name")),
                   &rewards = Rect::of(*row->find("rewardsView")),
                   &button = Rect::of(*row->find("Btn_Accept"));
        // From left to right a row has its name, its rewards and its button, none over the other,
        // and the tiles keep within the height of the row.
        EXPECT_LE(name.max().x, rewards.min().x);
        EXPECT_LE(rewards.max().x, button.min().x);
        EXPECT_GT(rewards.min().y, all.min().y);
        EXPECT_LT(rewards.max().y, all.max().y);
    }
    const Rect& tile = Rect::of(*grid.Objs()[0]->find("rewards")->get<SmartGrid>()->Objs()[2]);
    EXPECT_GT(tile.max().x - tile.min().x, 40) << "the third one has room, too";
    Pointer::press(tile.center());
    // The tile belongs to the inner list, but a pull of 80 upwards on it must reach the outer one,
    // or the rows could not be scrolled from there.
    Pointer::move(tile.center() + Vector2(0, 80));
    EXPECT_TRUE(grid.Scroll()->dragging()) << "who pulls a tile moves the rows";
    Pointer::release();
}

TEST_F(BareWindow, GivesListsOfItsPartsTheWidthOfItsOwn) {
    const auto widthOf = [&](const char* parts) {
        SceneObject& window = make(parts);
        const float width = Rect::of(*window.getInTree<SmartGrid>()->object()).size().x;
        // Each window goes before the next is made, so both are measured under the same
        // conditions.
        window.destroyNow();
        return width;
    };
    EXPECT_EQ(widthOf(" pane members\n  list grid 3\n   label tmp_name Anna"),
              widthOf(" list grid 3\n  label tmp_name Anna"));
}

TEST_F(BareWindow, PaintsRedWhatTakesSomethingAway) {
    // Reset alone does not make a button red, nor does it for tickets; for skill points it does.
    const std::pair<const char*, const char*> cases[] = {{"Btn_Delete", "danger"},
                                                         {"Btn_ResetSkillpoints", "danger"},
                                                         {"Btn_ResetTickets", "button"},
                                                         {"Btn_Reset", "button"}};
    for (const auto& [name, style] : cases) {
        SceneObject& window = make(std::string(" button ") + name);
        EXPECT_EQ(window.find(name)->get<Image>()->style->name, style) << name;
        window.destroyNow();
    }
}

} // namespace
} // namespace game
