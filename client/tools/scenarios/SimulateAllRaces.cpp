// The same test for each class that players can be. Each begins with a character of that class.
#include "battle/monsters/Monster.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/tools/scenarios/FieldScenarios.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/tools/scenarios/TestScenario_CreateChr.h"
#include "client/tools/scenarios/TestScenario_GetReady.h"
#include "client/tools/scenarios/TestScenario_Quest.h"
#include "core/log/Logger.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"

namespace game {

// What the scenarios for all classes share: they send a report by default, stop the quests when
// they are stopped, and build their contexts from the same base.
class RaceScenario : public TestScenarioBase {
public:
    bool DefaultSendReport() const override { return true; }
    void OnStop() override { TestScenario_Quest::stopQuests(); }

protected:
    static std::shared_ptr<Context> contextOf(const RaceType& race) {
        auto context = std::make_shared<Context>();
        context->raceType = race;
        // The character is new, so he is given equipment and skips the tutorial.
        context->equip = context->testCheatEquips = context->testSkipTutorial = true;
        constexpr ItemType health{4397}, mana{4398}, haste{7811};
        context->autoUseItems = std::vector{health, mana, haste};
        return context;
    }
};

// The story of each.
class TestScenario_SimulateMainQuestAllRace : public RaceScenario {
public:
    std::shared_ptr<Config> CreateTestConfig() override {
        auto config = RaceScenario::CreateTestConfig();
        config->AddMultiSelect("Chrs", Data::ChrTable()->heroDatas);
        // CreateTestContexts reads QuestStart and QuestEnd from this config, and no other line
        // here adds them.
        TestScenario_Quest::askForQuests(*config);
        return config;
    }
    Contexts CreateTestContexts(Config& config) override {
        Contexts contexts;
        for (const RaceType& race : config.GetMultiSelecteds<RaceType>("Chrs")) {
            contexts.push_back(contextOf(race));
            contexts.back()->testQuestStart = config.GetSlider("QuestStart");
            contexts.back()->testQuestEnd = config.GetSlider("QuestEnd");
        }
        return contexts;
    }
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override {
        // The character has to exist before the quests begin. Both steps share the context, which
        // carries his class to the first and the range of quests to the second.
        co_await SubTest<TestScenario_CreateChr>(context, config);
        co_await SubTest<TestScenario_Quest>(context, config);
    }
    COMPONENT
};
AUTHORED(TestScenario_SimulateMainQuestAllRace, TestScenarioBase)

// How strong each is at several levels, with several grades of equipment. Each of them gives a line of the
// results.
class StrengthScenario : public RaceScenario {
public:
    std::shared_ptr<Config> CreateTestConfig() override {
        auto config = RaceScenario::CreateTestConfig();
        config->AddSlider("TestTime", 3, 10, 3); // minutes
        config->AddMultiSelect("Chrs", Data::ChrTable()->heroDatas);
        // The names and types of these lists have to match what CreateTestContexts reads.
        config->AddMultiSelect("Levels", std::vector<int32_t>{30, 60, 90, 120, 130});
        config->AddMultiSelect("Strengthens", std::vector<int32_t>{0, 5, 10});
        return config;
    }
    Contexts CreateTestContexts(Config& config) override {
        Contexts contexts;
        // One context for each combination: two classes, five levels and three grades make 30, and
        // so up to 30 lines. Grades are innermost, so lines that differ by grade alone follow each
        // other.
        for (const RaceType& race : config.GetMultiSelecteds<RaceType>("Chrs")) {
            for (const int32_t level : config.GetMultiSelecteds<int32_t>("Levels")) {
                for (const int32_t grade : config.GetMultiSelecteds<int32_t>("Strengthens")) {
                    contexts.push_back(contextOf(race));
                    contexts.back()->testLevel = level;
                    contexts.back()->testCheatItemStrenthen = static_cast<uint8_t>(grade);
                    contexts.back()->testTime = config.GetSlider("TestTime") * 60;
                }
            }
        }
        return contexts;
    }
    Routine OnStart(Contexts contexts, std::shared_ptr<Config> config) override {
        // Added once and before the base begins the tests, so that it stands above the lines.
        AddResult(header());
        while (!Session::getTeamInfo()) co_await seconds(1);
        co_await RaceScenario::OnStart(contexts, config);
    }
    Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override {
        // Checked before a character is made. With a highest level of 120, the contexts for 130
        // end here without a line.
        if (context->testLevel > Data::GetMaxLevel()) {
            Log(format("Level {0} is not there", context->testLevel), LogMessageType::Warning);
            co_return;
        }
        co_await SubTest<TestScenario_CreateChr>(context, config);
        // Any field will do, as long as he has arrived in one.
        co_await WaitForBattleStage(60, [](const FieldData&) { return true; });
        co_await CheatServer("nofatigue");
        co_await SubTest<TestScenario_GetReady>(context, config);
        const Monster* const hero = CurrentBattle::hero();
        // Taken when he is equipped but before measure, so what a fight changes does not count.
        // Without a hero it is 0, and the line is still written.
        const int32_t power = hero ? Data::LoadedTable<BattleParameter>().calcMonsterBattlePower(
                                         *hero->getInfo(), hero->abilities)
                                   : 0;
        std::string line =
            format("{0},{1},{2}", context->raceType, context->testCheatItemStrenthen, context->testLevel);
        // measure adds its columns between the level and the power, as the header has them. It
        // writes to a local of this routine, which waits for it.
        co_await measure(context, config, line);
        line += format(",{0}", power);
        Logger::Info(line);
        AddResult(line);
        co_await CheatServer("nofatigue");
    }

protected:
    // Names the columns in the order in which DoTest and measure fill them: class, grade, level,
    // those of measure, power.
    virtual std::string header() const = 0;
    // What else it does with the character, who is ready, and adds to his line.
    virtual Routine measure(std::shared_ptr<Context> context, std::shared_ptr<Config> config,
                            std::string& line) = 0;
};

// Measures nothing beyond the power, so each of its lines has four values.
class TestScenario_SimulateBattlePowerAllRace : public StrengthScenario {
public:
    COMPONENT

protected:
    std::string header() const override { return "raceType,strengthen,level,battlePower"; }
    Routine measure(std::shared_ptr<Context>, std::shared_ptr<Config>, std::string&) override { co_return; }
};
AUTHORED(TestScenario_SimulateBattlePowerAllRace, TestScenarioBase)

// The same, and what the hero gains in a fight of that length.
class TestScenario_SimulateAutoBattleAllRace : public StrengthScenario {
public:
    COMPONENT

protected:
    // The two columns before the power are those that measure adds, in this order.
    std::string header() const override { return "raceType,strengthen,level,expGain,dieCount,battlePower"; }
    Routine measure(std::shared_ptr<Context> context, std::shared_ptr<Config> config,
                    std::string& line) override {
        // Read before he sets out, so that the difference covers the way and the fight: from 1200
        // to 1950 gives 750.
        const int64_t exp = teamInfo()->team.exp;
        co_await SubTest<TestScenario_MoveToAutoBattleField>(context, config);
        // The fight takes its length from testTime in the context and counts his deaths there,
        // which is where the line gets them.
        co_await SubTest<TestScenario_AutoBattle>(context, config);
        // The team is looked up again, as it may be gone after minutes of play.
        if (!teamInfo()) co_await fail("Nobody plays");
        line += format(",{0},{1}", teamInfo()->team.exp - exp, context->died);
    }
};
AUTHORED(TestScenario_SimulateAutoBattleAllRace, TestScenarioBase)

} // namespace game
