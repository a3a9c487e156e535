// The whole client plays the sample game by itself, from a new account on: testers' scenarios press the buttons
// of its real windows.
#include <gmock/gmock.h>

#include "client/battle/view/WorldProxy.h"
#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/tools/scenarios/TestScenarioConsole.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/DeveloperServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TitleScreen.h"
#include "tools/Client/Guest.h"

namespace game {
namespace {

using Lines = std::vector<std::string>;

class PlayThrough : public testing::Test {
protected:
    const LogCapture log{Logger::levelError};
    const DeveloperServer developers;
    TitleScreen title;

    PlayThrough() {
        title.begin();
        const auto& guest = *SceneObject::create("guest")->add<Guest>();
        guest.object()->keepAcrossScenes();
        EXPECT_TRUE(title.engine.soon([&] { return guest.isPlaying() || !guest.error().empty(); }));
        EXPECT_EQ(guest.error(), "");
        guest.object()->destroy();
        title.engine.until([] { return false; }, 5);
    }
    ~PlayThrough() override {
        TestScenarioBase::Stop(true);
        title.engine.frames(1);
    }

    // Gives the errors that it tells.
    Lines run(const char* name, const std::function<void(TestScenarioContext&)>& set = {}) {
        TestScenarioBase& scenario = TestScenarioBase::Create(*ComponentTypes::find(std::string("TestScenario_") + name));
        const auto config = scenario.CreateTestConfig();
        const auto contexts = scenario.CreateTestContexts(*config);
        if (set) set(*contexts[0]);
        TestScenarioBase::Start(scenario, contexts, config);
        const bool ends = title.engine.soon([&] { return !scenario.IsTesting(); });
        Lines errors;
        for (const LogItem& each : scenario.console()->logs()) std::cerr << each.msg << "\n";
        std::cerr << FrameLoop::time() << " points " << mine().getSkillPoint() << "\n";
        if (!ends) errors.push_back(std::string(name) + " does not end");
        for (const LogItem& each : scenario.console()->logs()) {
            if (each.type == LogMessageType::Error) errors.push_back(each.msg);
        }
        return errors;
    }
    static TeamInfo& mine() { return *Session::getTeamInfo(); }
};

TEST_F(PlayThrough, FromANewAccountToTheTower) {
    const Lines none;
    const std::string first = mine().Name().get();
    EXPECT_EQ(run("CreateChr", [](auto& context) {
        context.raceType = RaceType("DarkWizard");
        context.testSkipTutorial = true;
    }), none);
    EXPECT_TRUE(title.engine.soon([] { return WorldProxy::heroMonster(); }));
    EXPECT_EQ(mine().raceType(), RaceType("DarkWizard"));
    EXPECT_THAT(mine().Name().get(), testing::MatchesRegex("C[0-9]{11}"));
    EXPECT_EQ(run("GetReady", [](auto& context) { context.testLevel = 30; }), none);
    EXPECT_EQ(mine().level(), 30);
    EXPECT_EQ(run("InfTowerDungeon"), none);
}

} // namespace
} // namespace game
