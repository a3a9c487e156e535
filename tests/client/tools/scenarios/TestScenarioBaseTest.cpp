/*
 * Tests the machinery that all scenarios share: contexts, steps within steps, button presses,
 * cheats, stopping, reports, the console and its log files. A small scenario runs whichever
 * routine a test hands to begin(), once for each of its two contexts, so the expected effects come
 * in pairs. The tests then let the client run frames and compare the console's entries and the
 * messages on the server's wire. The running scenario is a static pointer, valid until the console
 * is closed; the fixture stops whatever is left.
 */
#include "client/tools/scenarios/TestScenarioBase.h"

#include <gmock/gmock.h>

#include <thread>

#include "client/app/modules/ModuleManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/tools/scenarios/TestScenarioConsole.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/system/ServerCommand.h"
#include "server/GameServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Lines = std::vector<std::string>;

// Does what a test gives it.
class TestScenario_Steps : public TestScenarioBase {
public:
    // Static, because the scenario is made inside begin(), which has to set this before Start().
    // The routines given here are plain functions, so they have no captures that could vanish
    // while they are suspended.
    inline static std::function<Routine(TestScenario_Steps& self)> steps;
    inline static int32_t ends = 0;
    // Two contexts, so that a step done once too often or too seldom shows in the numbers.
    Contexts CreateTestContexts(Config&) override {
        return {std::make_shared<Context>(), std::make_shared<Context>()};
    }
    Routine DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) override { co_await steps(*this); }
    Routine OnEnd(Contexts contexts, std::shared_ptr<Config> config) override {
        // The count rises only after the base class has finished its own ending, so 0 also means
        // that the ending was cut short.
        co_await TestScenarioBase::OnEnd(contexts, config);
        ++ends;
    }
    COMPONENT
};
AUTHORED(TestScenario_Steps, TestScenarioBase)

// Is a step of that one.
class TestScenario_Inner : public TestScenarioBase {
public:
    inline static int32_t done = 0;
    Routine DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) override {
        AddResult("inner");
        co_await CheatServer("reset.tickets now");
        // Reached only when the server has answered the command, so it stays 0 if the scenario is
        // stopped during the wait.
        ++done;
    }
    COMPONENT
};
AUTHORED(TestScenario_Inner, TestScenarioBase)

std::string pressed; // names of buttons

Routine runInner(TestScenario_Steps& self) {
    // Both arguments may be null here, as the inner DoTest() uses neither.
    co_await self.SubTest<TestScenario_Inner>(nullptr, nullptr);
}
// The first list gives up at the missing button, so its second "a" is not pressed, and the routine
// goes on. The list with true waits for its buttons, and when one does not come the whole scenario
// ends; "never" must not be reached.
Routine pressSome(TestScenario_Steps& self) {
    co_await self.ClickBtns(false, 0, 0, {"canvas/a", "canvas/no", "canvas/a"});
    co_await self.ClickYes();
    co_await self.ClickBtns(true, 5, 0, {"canvas/b", "canvas/no", "canvas/a"});
    pressed += "never";
}
Routine cheat(TestScenario_Steps& self) {
    co_await self.CheatPoint(RewardType::Exp, 10);
    co_await self.CheatPoint(RewardType::Gold, 300);
    // The player already has level 5, so this is expected to send nothing.
    co_await self.CheatPoint(RewardType::Level, 5);
}
Routine becomeNine(TestScenario_Steps& self) {
    co_await self.CheatPoint(RewardType::Level, 9);
}
Routine waitLong(TestScenario_Steps&) {
    // Far longer than any test here lasts, so that the scenario is still running while its console
    // is looked at.
    co_await seconds(1000);
}

class TestScenarioBaseTest : public testing::Test {
protected:
    const LogCapture log;
    const DeveloperServer developers;
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Hunter", "Crusader", 5};

    ~TestScenarioBaseTest() override {
        TestScenarioBase::Stop(true);
        client.frames(1);
    }
    using Steps = Routine (*)(TestScenario_Steps& self);
    // Resets the counters as well, so a test may call it several times. TestScenario_Steps needs a
    // routine, since calling an empty std::function throws.
    template <class T = TestScenario_Steps>
    T& begin(Steps steps = nullptr) {
        TestScenario_Steps::steps = steps;
        TestScenario_Steps::ends = TestScenario_Inner::done = 0;
        T& scenario = TestScenarioBase::Create<T>();
        const auto config = scenario.CreateTestConfig();
        TestScenarioBase::Start(scenario, scenario.CreateTestContexts(*config), config);
        return scenario;
    }
    // Follows the static pointer without a check, so it may not be used once the console has been
    // closed.
    static bool isOver() { return !TestScenarioBase::scenario->IsTesting(); }
    bool ends() {
        return client.soon([] { return isOver(); });
    }
    static Lines told() {
        Lines told;
        for (const LogItem& each : TestScenarioBase::scenario->console()->logs()) told.push_back(each.msg);
        return told;
    }
    Lines commands() const {
        Lines commands;
        for (const auto* each : game.server.wire.all<NetMsg::CheatServerCommand>())
            commands.push_back(each->cmd.get() + " " + each->arg0.get());
        return commands;
    }
};

TEST_F(TestScenarioBaseTest, DoesEachContextAndWhatIsAStepOfIt) {
    auto& scenario = begin(runInner);
    EXPECT_TRUE(ends());
    // One command for each context, but the time scale is set back just once, at the very end.
    EXPECT_THAT(commands(), ElementsAre("reset.tickets now", "reset.tickets now", "timescale 1"));
    EXPECT_EQ(scenario.GetResultTxt(), "inner\ninner\n");
    EXPECT_THAT(
        told(),
        ElementsAre("TestScenario_Steps", "TestScenario_Steps (TestScenario_Steps).TestScenario_Inner",
                    "reset.tickets now done", testing::_, "reset.tickets now done", "timescale 1 done"));
    // The steps within are gone only after a further frame, not as soon as the scenario is over.
    client.frames(1);
    EXPECT_FALSE(Scenes::find<TestScenario_Inner>());
    EXPECT_EQ(TestScenario_Steps::ends, 1);
    // Each call makes a config that shows the choices made through earlier ones, so a test that
    // changes one has to undo it if others would mind.
    scenario.CreateTestConfig()->Get("TimeScale", TestConfigWindow::ConfigType::Slider)->sliderVal = 7;
    EXPECT_EQ(scenario.CreateTestConfig()->GetSlider("TimeScale"), 7) << "what was chosen stays";
    EXPECT_EQ(scenario.CreateTestConfig()->configs.size(), 3u);
}

TEST_F(TestScenarioBaseTest, PressesWhatIsThereAndStopsWhenAButtonDoesNotCome) {
    pressed.clear();
    const auto add = [this](const char* name) {
        // The handler captures only the pointer to the name, which holds because add() is given
        // string literals.
        auto& button = SceneObject::create(name, client.canvas())->need<Button>();
        GUIHelper::AddButtonHandler(&button, [name] { pressed += name; });
    };
    add("a");
    begin(pressSome);
    client.wait(4);
    EXPECT_EQ(pressed, "a");
    EXPECT_EQ(told().back(), "nullbtn canvas/no");
    // "b" comes while the second list is already waiting for it; so pressed grows from "a" to
    // "ab".
    add("b");
    client.until([] { return isOver(); }, 60);
    // Time for a second context or a leftover step to press something more, which must not happen.
    client.wait(10);
    EXPECT_EQ(pressed, "ab");
    EXPECT_EQ(told().back(), "expired ClickBtns canvas/no");
    EXPECT_EQ(TestScenario_Steps::ends, 0);
    EXPECT_TRUE(TestScenarioBase::scenario->console()->Btn_Close->object()->activeSelf());
}

TEST_F(TestScenarioBaseTest, EndsAllOfItAtOnceWhenItIsStopped) {
    // Swallows the command without an answer, so the inner step hangs in its wait.
    game.server.wire.answer<NetMsg::CheatServerCommand>([](const auto&) { return nullptr; });
    begin(runInner);
    ASSERT_TRUE(client.soon([this] { return commands().size() == 1; }));
    EXPECT_FALSE(client.until([] { return isOver(); }, 60)) << "an answer may take long";
    // One click has to end the outer scenario and its inner step together, even while the answer
    // is outstanding.
    client.click(TestScenarioBase::scenario->console()->Btn_Stop);
    EXPECT_TRUE(isOver());
    client.frames(1);
    EXPECT_FALSE(Scenes::find<TestScenario_Inner>());
    const auto& asked = *game.server.wire.all<NetMsg::CheatServerCommand>()[0];
    // Builds the answer to the very request that was sent, so that it would be matched if anyone
    // still waited for it.
    auto late = NetMsg::CheatServerCommand::Result(&asked);
    late.msg = "late";
    player.client.OnMsg(late);
    client.frames(3);
    EXPECT_EQ(TestScenario_Inner::done, 0);
    EXPECT_THAT(told(), testing::Not(testing::Contains("late")));
    client.click(TestScenarioBase::scenario->console()->Btn_Close);
    client.frames(1);
    EXPECT_FALSE(TestScenarioBase::scenario);
}

TEST_F(TestScenarioBaseTest, CheatsPointsAndLevelsForBothSides) {
    begin(cheat);
    // Read before a frame has passed, and so before the cheats take effect.
    const int64_t exp = player.team->team.exp, gold = player.team->team.gold;
    EXPECT_TRUE(ends());
    EXPECT_EQ(player.team->level(), 5) << "experience is no level";
    // 10 for each of the two contexts, as 300 twice makes the 600 of gold below.
    EXPECT_EQ(player.team->team.exp, exp + 20);
    EXPECT_EQ(player.team->team.gold, gold + 600);
    // Experience and gold, twice each, make 4; the request for level 5 is left out both times.
    EXPECT_EQ(game.server.wire.all<NetMsg::CheatPoint>().size(), 4u) << "it has that level";
    begin(becomeNine);
    EXPECT_TRUE(ends());
    EXPECT_EQ(player.team->level(), 9);
    EXPECT_EQ(player.theirs().level(), 9);
    EXPECT_EQ(player.team->team.exp, player.theirs().team.exp);
}

TEST_F(TestScenarioBaseTest, SendsAReportWhenItHasEnded) {
    TestWebServer tracker([](const TestWebServer::Request&) {
        return TestWebServer::Reply{R"({"upload": {"id": 3, "token": "t3"}})"};
    });
    // The address for reports comes from the status file, so it has to be written before the
    // modules that read it are started.
    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}, "RedmineUrl": ")" + tracker.address() +
                R"("}})");
    auto* const scene = SceneObject::create("scene")->add<Component>();
    scene->start(ModuleManager::AddModule<VersionCheckModule>());
    scene->start(ModuleManager::AddModule<ErrorReportModule>());
    const auto config = TestScenarioBase::Create<TestScenario_Steps>().CreateTestConfig();
    // A reference into the list of choices. begin() makes another config, which still finds this
    // choice, and it is switched off below so that other tests send no report.
    bool& sends = config->Get("SendReport", TestConfigWindow::ConfigType::Toggle)->list[0].selected;
    sends = true;
    begin(runInner);
    EXPECT_TRUE(client.soon([&] { return !tracker.requests().empty(); }));
    sends = false;
    // Modules and status file are static too and would otherwise stay for the tests that follow.
    ModuleManager::Release();
    VersionCheckModule::statusFile.clear();
    const std::string body = tracker.requests().at(0).body;
    EXPECT_THAT(body, testing::ContainsRegex("subject\"\r\n\r\nTestScenario_Steps_[0-9]{6}-[0-9]{4}\r\n"));
    EXPECT_THAT(body, HasSubstr("summary.txt"));
    EXPECT_THAT(body, HasSubstr("result.txt"));
}

// --- What it shows ---

// Something that fails whenever an entry is written.
class Grumbler : public Logger::IOutput {
public:
    int32_t level() const override { return Logger::levelInfo; }
    void printLine(std::string_view, std::string_view line, int32_t, uint32_t) override {
        // This message is an error itself. Passing it to the outputs again in the same way would
        // never come to an end.
        if (line.starts_with("Error,")) Logger::Error("cannot write");
    }
};

TEST_F(TestScenarioBaseTest, ShowsErrorsOfAllThreadsOnce) {
    begin(waitLong);
    Logger::Add(std::make_shared<Grumbler>());
    // The thread is joined at once, so both entries are written before the first check. They still
    // have to wait for the main thread's next frames to be shown.
    std::thread([] {
        Logger::Error("lost");
        Logger::Warning("odd");
    }).join();
    EXPECT_EQ(told(), Lines{"TestScenario_Steps"}) << "the main thread shows it";
    client.frames(5);
    // The error appears a single time, without the warning and without the grumbling that it set
    // off.
    EXPECT_THAT(told(), ElementsAre("TestScenario_Steps", "lost"));
}

TEST_F(TestScenarioBaseTest, WritesEachEntryAtOnceIntoAFileOfItsOwn) {
    const auto files = [] {
        Lines files;
        for (const auto& each : std::filesystem::directory_iterator(Folders::data / "testlogs"))
            files.push_back(FileUtil::readText(each.path()));
        return files;
    };
    auto& console = *begin(waitLong).console();
    // With the title that makes 101 entries, yet count() is 100, while the file still begins with
    // the title.
    for (int32_t i = 0; i < 100; ++i) console.Log(toText(i), "a\r\nb\r\n", LogMessageType::Warning);
    EXPECT_EQ(console.count(), 100);
    ASSERT_EQ(files().size(), 1u);
    EXPECT_THAT(files()[0], testing::StartsWith("Log,\"TestScenario_Steps\",\""));
    // Each line break inside a text becomes "///", so "a\r\nb\r\n" turns into "a///b///" and an
    // entry stays on one line.
    EXPECT_THAT(files()[0], testing::EndsWith("\nWarning,\"99\",\"a///b///\"\n"));
    begin(waitLong);
    EXPECT_EQ(files().size(), 2u) << "in the same second";
}

TEST_F(TestScenarioBaseTest, RecordsTheButtonsThatATesterPresses) {
    auto& button = SceneObject::create("Btn_Go", client.canvas())->need<Button>();
    GUIHelper::AddButtonHandler(&button, [] {});
    const auto press = [&] { button.object()->get<ButtonHandler>()->onClick(); };
    auto& recorder = TestScenarioBase::Create(*ComponentTypes::find("TestScenario_Recorder"));
    // Without contexts there is nothing to do, so the recorder ends without listening and the
    // press leaves no entry.
    TestScenarioBase::Start(recorder, {}, recorder.CreateTestConfig());
    EXPECT_TRUE(ends());
    press();
    EXPECT_NE(told().back(), "\"@canvas/Btn_Go\"") << "there was nothing to do";
    TestScenarioBase::Start(recorder, recorder.CreateTestContexts(*recorder.CreateTestConfig()),
                            recorder.CreateTestConfig());
    EXPECT_TRUE(ends());
    // The recorder goes on listening after its test is over, until it is stopped.
    press();
    GUIHelper::SetInteractable(button.object(), false);
    press();
    const auto& logs = recorder.console()->logs();
    // Both presses give the same text; only the type tells them apart: Log while the button could
    // be used, Warning once it was disabled.
    EXPECT_EQ(logs.back().msg, "\"@canvas/Btn_Go\"");
    EXPECT_EQ(logs.back().type, LogMessageType::Warning);
    EXPECT_EQ(logs[logs.size() - 2].type, LogMessageType::Log);
    TestScenarioBase::Stop(false);
    press();
    EXPECT_EQ(recorder.console()->logs().size(), logs.size());
}

} // namespace
} // namespace game
