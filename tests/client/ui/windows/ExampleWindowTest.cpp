/*
 * Holds a small working window, a list of worn equipment with a button to take each piece off, and
 * keeps it in step with the guide. A tap sends a request to the test server, and the answer closes
 * the window. The other tests read CONTRIBUTING.md: its template must give the window its size and
 * its grid, and its lines of code must be found in this source. Whoever changes code here that the
 * guide shows must change the guide as well.
 */
#include <gtest/gtest.h>

#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/items/ItemData.h"
#include "messages/inventory/Equipment.h"
#include "records/team/items/ItemSchema.h"
#include "server/Player.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/ShownRows.h"

// The window that CONTRIBUTING.md shows.
namespace game {
namespace {

class ArmourRow : public Component {
public:
    Ref<Label> tmp_name;
    Ref<Button> Btn_TakeOff;
    COMPONENT
};

class ArmourWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;

    void DoInvalidate() override;
    COMPONENT
};

AUTHORED(ArmourRow, Component, tmp_name, Btn_TakeOff)
AUTHORED(ArmourWindow, WidgetWindow, rows<ArmourRow>(grid))

void ArmourWindow::DoInvalidate() {
    // Runs for each piece the player wears and fills one row with it.
    grid->SetData<ArmourRow>(*mine().inventory.equips, [this](const auto& item, ArmourRow& row) {
        row.tmp_name->setText(textOf("itemnames", item->data()->strId));
        // The costume a character starts with cannot be taken off, so its row does not offer the
        // button.
        offer(row.Btn_TakeOff, !item->initialCostume());
        // The slot is copied into the handler, which runs long after this row was filled.
        onClick(row.Btn_TakeOff, [this, slot = item->data()->slot] {
            NetMsg::UnequipItem request;
            request.slotType = static_cast<int32_t>(slot);
            // The window closes in the handler of the answer, not when the request is sent.
            ask(this, request, [this](const NetMsg::UnequipItem::Result&) { Close(); });
        });
    });
}

std::string projectFile(const char* path) {
    return FileUtil::readText(sampleDataDir().parent_path() / path);
}
// The guide's block of code that begins so.
std::string block(std::string_view begin) {
    const std::string guide = projectFile("CONTRIBUTING.md");
    // The search includes the line break before the block, so that only the start of a line
    // matches. The 1 skips that break again.
    const std::size_t from = guide.find(format("\n{0}", begin)) + 1;
    return guide.substr(from, guide.find("```", from) - from);
}

TEST(ArmourWindow, TakesOffWhatIsTapped) {
    TestClient client;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader");
    // Counted on the server's side, so the test sees that the piece really went and not just that
    // the window closed.
    const std::size_t worn = player.theirs().inventory.equips->size();
    auto* const window = WindowManager::open<ArmourWindow>();
    client.frames(2);
    client.click(rowsOf<ArmourRow>(*window->grid)[0]->Btn_TakeOff);
    EXPECT_TRUE(client.until([&] { return !window->isActive(); }, 1));
    EXPECT_EQ(player.theirs().inventory.equips->size(), worn - 1);
}

TEST(ArmourWindow, HasTheLookOfItsTemplate) {
    TestClient client;
    // The template must be known before the window is opened, since it is made from it.
    Templates::addFile("Ui/Windows/ArmourWindow", block("# templates/Ui/Windows/inventory/ArmourWindow.txt"));
    auto* const window = WindowManager::open<ArmourWindow>();
    client.frames(1);
    EXPECT_EQ(Rect::of(*window->object()).size(), Vector2(420, 500));
    EXPECT_TRUE(window->grid);
}

// Each line of the guide's code stands here, whatever its breaks and comments.
TEST(ArmourWindow, IsThatOfTheGuide) {
    const auto joined = [](std::string_view text) {
        // Cuts a line at its comment, then drops spaces and line breaks: "Ref<Label> tmp_name; //
        // x" becomes "Ref<Label>tmp_name;".
        std::string code(text.substr(0, text.find("//")));
        std::erase_if(code, [](char c) { return c == ' ' || c == '\n'; });
        return code;
    };
    const std::string source = projectFile("tests/client/ui/windows/ExampleWindowTest.cpp");
    std::string here;
    // The lines are joined without a gap, so a statement that is broken differently in the guide
    // is still found.
    for (const auto line : split(source, '\n')) here += joined(line);
    for (const char* begin : {"// client/inventory/armour/ArmourWindow.h", "TEST(ArmourWindow"}) {
        const std::string code = block(begin);
        // A block that was not found or is cut short would have few lines to check and pass too
        // easily.
        ASSERT_GT(code.size(), 100u) << begin;
        for (const auto line : split(code, '\n'))
            EXPECT_NE(here.find(joined(line)), std::string::npos) << line;
    }
}

} // namespace
} // namespace game
