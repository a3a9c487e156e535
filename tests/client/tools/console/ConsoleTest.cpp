/*
 * Tests the developer console from the keyboard down to the reports it sends: who may open it, how
 * lines are run, kept and recalled, and how it starts test scenarios. Most tests share a fixture
 * with a client and a console, type lines through the test console and compare the whole log or
 * single entries by index. A line that succeeds leaves its echo, its answer and the line itself,
 * and the indexes count on that. Two tests build their own surroundings, because they need a
 * played field or a server with accounts.
 */
#include "client/tools/console/Console.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/tools/MiscModule.h"
#include "client/tools/console/ConsoleInput.h"
#include "client/tools/console/ItemCheatPad.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Attention.h"
#include "engine/ui/Canvas.h"
#include "messages/datastore/Reports.h"
#include "server/GameServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/MakeDetails.h"
#include "tests/support/client/TestConsole.h"

namespace game {
namespace {

using Lines = std::vector<std::string>;

class ConsoleTest : public testing::Test {
protected:
    TestClient client;
    TestConsole master;
    // Refers to the console inside master, so it has to be declared after it: members are
    // constructed in the order of their declaration.
    Console& console = master.console;
    const std::string& line() const { return console.input->text(); }
    // Presses the key as a keyboard does: the letter comes with the press, and again while it is held.
    void pressBackQuote() {
        Input::press(Key::backQuote);
        Input::type("`");
        client.frames(1);
        Input::type("`");
        client.frames(1);
        Input::release(Key::backQuote);
        client.frames(2);
    }
};

TEST_F(ConsoleTest, OpensAndClosesByItsKeyForGameMastersOnly) {
    Session::SetManager(false);
    pressBackQuote();
    EXPECT_FALSE(Console::IsActive());
    Session::SetManager(true);
    pressBackQuote();
    EXPECT_TRUE(Console::IsActive());
    EXPECT_TRUE(Attention::isAsked()) << "keys mean nothing to the game";
    Input::type("kill");
    client.frames(1);
    EXPECT_EQ(line(), "kill") << "it has the keyboard, and its own key is not written";
    // The settings window is opened by hand, to show that closing the console takes it along while
    // the unfinished line stays.
    console.configWnd->object()->setActive(true);
    pressBackQuote();
    EXPECT_FALSE(Console::IsActive());
    EXPECT_EQ(line(), "kill");
    EXPECT_FALSE(console.configWnd->object()->activeSelf());
    pressBackQuote();
    master.press(Key::escape);
    client.frames(1);
    EXPECT_FALSE(Console::IsActive());
    pressBackQuote();
    // The right is taken away while the console is open. The next frame has to close it, because
    // the key does nothing for others, as the first check above shows.
    Session::SetManager(false);
    client.frames(1);
    EXPECT_FALSE(Console::IsActive()) << "somebody else could not close it";
}

// Whoever has misspelt what he closes would take it for closed.
TEST_F(ConsoleTest, HidesNoRefusal) {
    Toast::ShowMsg("The server knows no such command.");
    const Canvas* const toast = Canvas::of(*Scenes::find<Toast>()->root->object());
    // Both are drawn on canvases, and the higher sorting order lies on top, so the message stays
    // readable over the open console.
    EXPECT_GT(toast->sortingOrder, Canvas::of(*console.root)->sortingOrder);
}

TEST_F(ConsoleTest, RunsALineOnceByEnterOrByItsButton) {
    master.type("  steplog takedamage ");
    // The blanks around the line are cut off before it is run and logged. The command switches a
    // setting and answers with its new state: True here, and False when the same line is run again
    // below.
    EXPECT_EQ(master.log(), (Lines{"> steplog takedamage", "True", "steplog takedamage"}));
    EXPECT_EQ(line(), "");
    Input::type("steplog takedamage");
    client.frames(1);
    EXPECT_EQ(line(), "steplog takedamage") << "the next one can be typed at once";
    client.click(console.Btn_exec);
    EXPECT_EQ(master.log().size(), 6u);
    // The first run filled entries 0 to 2, so entry 3 is the echo of the second run and entry 4
    // its answer.
    EXPECT_EQ(master.log()[4], "False");

    // A line that is not finished waits.
    Input::type("steplog takedamage");
    client.frames(1);
    // Clicking elsewhere, editing again, and closing and reopening the console all end or begin
    // the input without the enter key. If one of them ran the line, the log would have more than
    // nine entries after the next step.
    client.click(console.logGrid->Scroll());
    console.input->edit();
    Console::Show(false);
    Console::Show(true);
    master.type(" ");
    EXPECT_EQ(master.log().size(), 9u) << "only by the enter key";
    // Nothing but blanks counts as no line, so not even an echo is added.
    master.type("   ");
    EXPECT_EQ(master.log().size(), 9u);
}

TEST_F(ConsoleTest, KeepsALineThatFails) {
    const LogCapture errors;
    master.type("test exception");
    EXPECT_EQ(line(), "test exception");
    // Only the echo is there, since the exception comes before an answer. The line stays in the
    // input, so the button can run it once more, and it is not saved in the history.
    EXPECT_EQ(master.log(), Lines{"> test exception"});
    client.click(console.Btn_exec);
    EXPECT_EQ(master.log().size(), 2u) << "once more";
    EXPECT_EQ(ClientSaveData::ConsoleHistory.get(), Lines());
    // The failed line is still in the input, and typing would be added to it.
    console.input->setText("");
    master.type("nosuch x");
    EXPECT_EQ(master.log()[3], "Command NOSUCH not found.");
}

TEST_F(ConsoleTest, RemembersWhatWasTyped) {
    for (const char* const each : {"log a", "log b", "log b", "log a", "log c"}) master.type(each);
    // Only a repetition directly after the same line is dropped: the second "log b" is missing,
    // but "log a" is there twice.
    EXPECT_EQ(ClientSaveData::ConsoleHistory.get(), (Lines{"log a", "log b", "log a", "log c"}));
    Lines seen;
    // The history is a ring. Four steps up go from its last entry to its first, the fifth begins
    // again at "log c", and a step down from there leads to the first entry, "log a".
    for (const Key key : {Key::up, Key::up, Key::up, Key::up, Key::up, Key::down, Key::down}) {
        master.press(key);
        seen.push_back(line());
    }
    EXPECT_EQ(seen, (Lines{"log c", "log a", "log b", "log a", "log c", "log a", "log b"}));
    // A new console finds the lines of the first one, so they come from the saved data and not
    // from the console's own memory.
    const TestConsole next;
    Console::Show(true);
    master.press(Key::up);
    EXPECT_EQ(next.console.input->text(), "log c");
}

TEST_F(ConsoleTest, KeepsTheLastHundredLines) {
    for (int32_t i = 0; i < 101; ++i) Console::AddLog(toText(i));
    EXPECT_EQ(master.log().size(), 100u);
    EXPECT_EQ(master.log().front(), "1");
}

// Three quick taps, on the hero's level or on the name of a thing.
TEST(ConsoleTaps, OpenItForGameMasters) {
    Session::SetManager(true);
    PlayedField play("WolfMeadow");
    const TestConsole master;
    // Requires the console to be closed before each of the three clicks, so it cannot have opened
    // after the first or second one. The caller has to close it before the next use.
    const auto tap = [&](Label* label) {
        for (int i = 0; i < 3; ++i) {
            EXPECT_FALSE(Console::IsActive());
            play.client.click(label);
        }
        play.client.frames(2);
        return Console::IsActive();
    };
    EXPECT_TRUE(tap(play.control().tmp_level));
    master.press(Key::escape);
    play.client.frames(2);
    EXPECT_FALSE(Console::IsActive());
    // The overlay may not exist at all, which is as good as closed here, so the pointer is tested
    // first.
    const auto* const exit = WindowManager::getOverlay<ExitConfirmWindow>(false);
    EXPECT_FALSE(exit && exit->isActive()) << "one press closes one thing";

    auto& details = makeDetails();
    details.ShowRow(makeItem("WornSword_A", 9));
    play.client.frames(2);
    EXPECT_TRUE(tap(details.tmp_name));
    EXPECT_TRUE(master.console.itemCheatPad->object()->active());
}

// A scenario with two contexts. It counts its runs in a static member, because the console creates
// the object itself and the test has no hold on it.
class TestScenario_Sample : public TestScenarioBase {
public:
    inline static int32_t runs = 0;
    Contexts CreateTestContexts(Config&) override {
        return {std::make_shared<Context>(), std::make_shared<Context>()};
    }
    Routine DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) override {
        co_await WaitForScene(SceneType::None);
        ++runs;
    }
    COMPONENT
};
AUTHORED(TestScenario_Sample, TestScenarioBase)

TEST_F(ConsoleTest, BeginsTestsAfterTheirSettings) {
    master.type("test Sample");
    // The command only prepares the scenario. It runs when its settings are confirmed, once for
    // each of the two contexts, which makes two runs.
    EXPECT_EQ(master.log()[1], "sample test activated ");
    client.frames(2);
    client.click(console.configWnd->Btn_Confirm);
    client.frames(5);
    EXPECT_EQ(TestScenario_Sample::runs, 2);
    EXPECT_FALSE(Console::IsActive());
    // Stopping takes some frames too, so the scenario is looked at only after them.
    TestScenarioBase::Stop(true);
    client.frames(2);
    EXPECT_FALSE(TestScenarioBase::scenario);
}

TEST(ConsoleUse, IsToldOnceForEachAccount) {
    TestClient client;
    TestGame game;
    const auto reports = [&] { return game.server.wire.all<NetMsg::GMConsoleUseReport>(); };
    TestPlayer player(game, "Hunter", "Crusader");
    client.frames(2);
    SceneObject::create("scene")->add<Component>()->start(ModuleManager::AddModule<MiscModule>());
    client.frames(3);
    EXPECT_FALSE(Console::IsActive());
    Console::Show(true);
    client.frames(5);
    EXPECT_TRUE(reports().empty()) << "not before a battle in a field";
    // The console has been open since before this point, and now that a battle has begun its use
    // is reported late rather than lost.
    FieldBattleSceneParam::begun(*SceneObject::create("param")->add<FieldBattleSceneParam>());
    client.soon([&] { return !reports().empty(); });
    // Opening it again must not add a report for the same account.
    Console::Show(false);
    Console::Show(true);
    client.frames(5);
    ASSERT_EQ(reports().size(), 1u);
    EXPECT_EQ(reports()[0]->reporterId, player.team->team.userNid);
    // The account changes while the console is still open. That does not count as use by the new
    // player, so it is closed first and reported only when it is shown again.
    TestPlayer other(game, "Archer", "ShadowArrow");
    Console::Show(false);
    client.frames(5);
    EXPECT_EQ(reports().size(), 1u) << "this one has not opened it";
    Console::Show(true);
    client.soon([&] { return reports().size() > 1; });
    EXPECT_EQ(reports().size(), 2u);
}

} // namespace
} // namespace game
