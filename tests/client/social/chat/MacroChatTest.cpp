// The lines that a player has at hand.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/net/session/Session.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/MacroChatEditor.h"
#include "client/social/chat/MacroChatWidget.h"
#include "client/ui/windows/Modal.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

using ClientSaveData::HeroDependency::Get;
using testing::ElementsAre;
using testing::SizeIs;

// Each test runs under a team id of its own, 7001 for the first and one more for each after it,
// because macros are saved per id and an earlier test's text would otherwise be loaded again.
class MacroChatTest : public testing::Test {
protected:
    MacroChatTest() {
        // The id has to be set before Show(), which loads the macros of whoever is in the session
        // at that moment.
        play(++lastTeam);
        client.frames(1);
        widget.Show();
        client.frames(2);
    }
    static void play(uint64_t teamId) { Session::getTeamInfo()->team.Id = teamId; }
    // Reads under the test's own id, not the session's, so it still finds the right text after a
    // test has moved the session to someone else.
    std::string saved() const { return Get(lastTeam, "MacroChatWidget", "English"); }
    // Leaves the editor open with the text typed but not taken over; how it ends, by button or by
    // key, is up to the caller.
    void edit(std::size_t place, const std::string& text) {
        client.click(widget.itemGrid->Objs()[place]->get<MacroChatItem>()->Btn_Edit);
        client.frames(2);
        client.click(editor.InputField);
        editor.InputField->setText(text);
    }
    void press(Button* button) {
        client.click(button);
        client.frames(2);
    }
    bool isEditing() const { return editor.object()->active(); }

    const SampleData data;
    TestClient client;
    ChatWindowMini& box = *Templates::make<ChatWindowMini>("Ui/Hud/ChatWindowMini", client.canvas());
    MacroChatWidget& widget = *box.macroWidget;
    MacroChatEditor& editor = *widget.editorWidget;
    // A reference to the widget's own list, so it shows later edits and reloads without being
    // fetched again.
    const std::vector<std::string>& macros = MacroChatWidget::data().macros;
    inline static uint64_t lastTeam = 7000;
};

TEST_F(MacroChatTest, AreThereFromTheBeginningAndGrowToSeven) {
    EXPECT_THAT(macros, ElementsAre("Hello!", "Thank you!", "Help me!", "Meet me here."));
    EXPECT_EQ(saved(), "MACRO,Hello!,Thank you!,Help me!,Meet me here.");
    const auto rows = [this] {
        std::size_t shown = 0;
        for (const SceneObject* const each : widget.itemGrid->Objs()) shown += each->activeSelf();
        return shown;
    };
    // Four macros and the row that offers to add one.
    EXPECT_EQ(rows(), 5) << "the last one adds another";
    const auto adds = [](const SceneObject* row) {
        return row->get<MacroChatItem>()->Btn_Add->object()->active();
    };
    for (int i = 0; i < 3; ++i) {
        widget.itemGrid->setPos2({0, 0});
        client.frames(2);
        // Fetched anew in each round, since adding changes which row has the button. Below seven
        // macros there is such a row, so the search result can be used unchecked.
        const auto objects = widget.itemGrid->Objs();
        press((*std::ranges::find_if(objects, adds))->get<MacroChatItem>()->Btn_Add);
        EXPECT_TRUE(isEditing());
        Pointer::press({10, 10}); // beside it
        Pointer::release();
        client.frames(2);
        EXPECT_FALSE(isEditing());
    }
    // Three additions make seven out of four, and at seven no row offers another.
    EXPECT_EQ(std::ranges::count_if(widget.itemGrid->Objs(), adds), 0);
    EXPECT_THAT(macros, SizeIs(7));
    EXPECT_EQ(macros[6], "New line") << "closing keeps it";
    EXPECT_TRUE(saved().ends_with(",New line,New line,New line"));
}

TEST_F(MacroChatTest, ChangeAsTheirButtonsSay) {
    // The tags are dropped and the backslash stays. The comma must survive a saved format that
    // itself separates macros by commas.
    edit(0, "Hi, <b>friends</b>\\o/");
    press(editor.Btn_Confirm);
    EXPECT_FALSE(isEditing());
    EXPECT_EQ(macros[0], "Hi, friends\\o/");
    MacroChatData copy;
    copy.deserialize(saved());
    EXPECT_EQ(copy.macros, macros) << "with its comma";

    // An empty text that is confirmed removes its macro, and those behind it move up: "Help me!"
    // is now at place 1.
    edit(1, "");
    press(editor.Btn_Confirm);
    EXPECT_THAT(macros, ElementsAre("Hi, friends\\o/", "Help me!", "Meet me here."));
    edit(1, "No!");
    // Delete ignores what was typed, so "No!" appears nowhere.
    press(editor.Btn_Delete);
    EXPECT_FALSE(isEditing());
    EXPECT_THAT(macros, ElementsAre("Hi, friends\\o/", "Meet me here."));
}

TEST_F(MacroChatTest, KeepTheirPlaceWhenEnterEndsAnEmptyOne) {
    // Enter takes the empty text over as it is, where the confirm button would have removed the
    // line.
    edit(1, "");
    pressKey(Key::enter);
    EXPECT_FALSE(isEditing());
    EXPECT_THAT(macros, ElementsAre("Hello!", "", "Help me!", "Meet me here."));
}

TEST_F(MacroChatTest, AreSavedForTheCharacterWhoHasThem) {
    edit(0, "Mine");
    // The session changes while the editor is open. The text still belongs to the character it was
    // opened for, and 6999 has nothing saved.
    play(6999);
    press(editor.Btn_Confirm);
    EXPECT_TRUE(saved().starts_with("MACRO,Mine"));
    EXPECT_EQ(Get(6999, "MacroChatWidget", "English"), "");
    // Loads the macros for 6999, who gets the starting ones.
    widget.Show();
    EXPECT_EQ(macros[0], "Hello!");
}

} // namespace
} // namespace game
