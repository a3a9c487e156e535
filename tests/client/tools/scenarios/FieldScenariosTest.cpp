/*
 * Starts testers' scenarios in a played field and checks their effect on the hero, on the shared
 * context and on the messages that reach the server. A test looks a scenario up by name, starts it
 * through begin() and lets the client run until a condition holds or endScenario() hands back the
 * errors. The context stays shared with the running scenario, so its counters can be read
 * afterwards. The field table is reached through static data, so a test that edits it has to put
 * it back.
 */
#include "client/tools/scenarios/FieldScenarios.h"

#include <gmock/gmock.h>

#include <set>

#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/net/session/CurrentBattle.h"
#include "data/characters/ChrTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/RunScenario.h"

namespace game {
namespace {

class FieldScenarios : public testing::Test {
protected:
    const LogCapture log{Logger::levelError};
    const DeveloperServer developers;
    PlayedField play{"WolfMeadow", "Crusader", 3};

    ~FieldScenarios() override {
        // This body runs before the members are destroyed, so the scenario stops, and one more
        // frame passes, while the client still exists.
        TestScenarioBase::Stop(true);
        play.client.frames(1);
    }
    // Kills the hero, and waits until he is asked where to get up.
    void kill() {
        DamageInfo hit;
        play.there().dead(hit, nullptr);
        EXPECT_TRUE(play.client.until([this] { return play.ui().popups->dieHelp.isActive(); }, 10));
    }
    // Presses nothing itself: the running scenario has to raise the hero, so begin() comes between
    // kill() and this.
    bool rises() {
        return play.client.until([this] { return !play.hero().IsDead(); }, 10);
    }
    static std::shared_ptr<TestScenarioContext> begin(const std::string& name, int32_t time = 0) {
        // "Quest" finds TestScenario_Quest. The result is dereferenced unchecked, so the name has
        // to belong to a known component type.
        auto& scenario = TestScenarioBase::Create(*ComponentTypes::find("TestScenario_" + name));
        const auto config = scenario.CreateTestConfig();
        const auto contexts = scenario.CreateTestContexts(*config);
        // Replaces whatever time CreateTestContexts() has set, even with the default 0, and needs
        // at least one context.
        contexts[0]->testTime = time;
        TestScenarioBase::Start(scenario, contexts, config);
        return contexts[0];
    }
};

TEST_F(FieldScenarios, CountEachDeathOnceAndGiveUpAfterTwo) {
    // The hero is dead before the scenario starts. This death still counts, and only once, though
    // frames go by for 12 after he has risen.
    kill();
    const auto context = begin("Quest");
    EXPECT_TRUE(rises());
    play.client.wait(12);
    EXPECT_EQ(context->died, 1);
    EXPECT_TRUE(TestScenarioBase::scenario->IsTesting());
    kill();
    EXPECT_EQ(endScenario(1), noErrors);
    EXPECT_EQ(context->died, 2);
    EXPECT_EQ(context->failedQuestId, play.player.team->quest.mainQuestId());
}

TEST_F(FieldScenarios, FightForTheirTimeAndRise) {
    kill();
    const auto context = begin("AutoBattle", 30);
    EXPECT_TRUE(rises());
    EXPECT_TRUE(play.client.until([this] { return play.control().autoBattle->selected(); }, 20));
    EXPECT_EQ(endScenario(2), noErrors);
    EXPECT_GE(context->died, 1);
    EXPECT_FALSE(play.control().autoBattle->selected());
}

TEST_F(FieldScenarios, EndAlsoWhereNobodyFights) {
    play.travel("Village");
    begin("AutoBattle", 20);
    EXPECT_EQ(endScenario(1), noErrors);
}

TEST_F(FieldScenarios, VisitAllOpenFields) {
    // The comma runs begin() first and drops its context; only the errors from endScenario() are
    // compared.
    EXPECT_EQ((begin("Field"), endScenario(5)), noErrors);
    std::vector<std::string> fields, visited;
    for (const auto& each : *Data::FieldTable()->fields) fields.push_back(each->id);
    for (const auto* each : play.game.server.wire.all<NetMsg::WarpToField>()) {
        if (!each->fieldId.empty()) visited.push_back(each->fieldId.get());
    }
    // Comparing vectors checks the order too: one warp for each field, in the order of the table.
    EXPECT_EQ(visited, fields);
}

TEST_F(FieldScenarios, GoWhereWarpsLead) {
    const std::string first = CurrentBattle::getFieldId();
    begin("MoveField");
    EXPECT_TRUE(play.client.until([&] { return CurrentBattle::getFieldId() != first; }, 200))
        << "without any";
    TestScenarioBase::Stop(true);
    play.travel(first.c_str());
    // The explicit auto& returns the table's own list. A copy would take the new exits and lose
    // them at once.
    const auto points = [](const char* id) -> auto& {
        return changeable(*Data::FieldTable()->Get(id)).npcs.edit();
    };
    for (const char* const id : {"Village", "GoblinCamp"}) {
        auto exit = std::make_shared<NpcPointData>();
        exit->id = "exit";
        exit->npcType = NpcType::WarpPointOut;
        exit->pos = points(id).front()->pos;
        points(id).push_back(exit);
    }
    // Both the client's and the server's record start without warp points, so the scenario has to
    // ask for some. A single further CheatPoint message has to last for the whole run.
    play.player.team->team.warppoint = play.player.theirs().team.warppoint = 0;
    begin("MoveField");
    const auto& wire = play.game.server.wire;
    const std::size_t before = wire.all<NetMsg::CheatPoint>().size();
    std::set<std::string> fields;
    // Each poll also notes the present field, so the set becomes the route, which is then checked
    // for OgreDen as well.
    const auto hasSeenBoth = [&] {
        fields.insert(CurrentBattle::getFieldId());
        return fields.contains("Village") && fields.contains("GoblinCamp");
    };
    EXPECT_TRUE(play.client.until(hasSeenBoth, 200));
    EXPECT_FALSE(fields.contains("OgreDen"));
    EXPECT_EQ(wire.all<NetMsg::CheatPoint>().size(), before + 1) << "thirty warps last a while";
    TestScenarioBase::Stop(true);
    // The exits were appended last, so pop_back() removes just them. The scenario is stopped
    // first, as it reads the same lists.
    for (const char* const id : {"Village", "GoblinCamp"}) points(id).pop_back();
}

TEST_F(FieldScenarios, FindTheQuestOfACutScene) {
    auto& scenario = TestScenarioBase::Create<TestScenario_Field>();
    TestScenarioBase::Start(scenario, {}, scenario.CreateTestConfig());
    auto& npc = *SceneObject::create("npc")->add<LobbyNpc>();
    EXPECT_EQ(scenario.parseQuestId(npc), 0);
    npc.setting = SceneObject::create("setting")->add<FieldSettingNpc>();
    // The two numbers after _q_f become first * 100 + second: 12 and 3 give 1203, 1 and 99 give
    // 199. A name without the mark gives 0 silently; the last two have it but lack a number, so
    // they give 0 and an error each.
    const std::pair<const char*, int32_t> cases[] = {
        {"cave", 0}, {"cave_q_f12_3_a", 1203}, {"_q_f1_99", 199}, {"x_q_f7", 0}, {"x_q_fa_1", 0}};
    for (const auto& [name, quest] : cases) {
        npc.setting->object()->name = name;
        EXPECT_EQ(scenario.parseQuestId(npc), quest) << name;
    }
    EXPECT_EQ(endScenario().size(), 2u) << "those that are misspelt";
    npc.object()->destroy();
}

// A line for each, by the settings of a tester.
TEST_F(FieldScenarios, MeasureTheStrengthOfEachClass) {
    auto& scenario =
        TestScenarioBase::Create(*ComponentTypes::find("TestScenario_SimulateAutoBattleAllRace"));
    const auto config = scenario.CreateTestConfig();
    config->Get("SendReport", TestConfigWindow::ConfigType::Toggle)->list[0].selected = false;
    auto contexts = scenario.CreateTestContexts(*config);
    // An assertion, since the lines below read up to index 3.
    ASSERT_EQ(contexts.size(), Data::ChrTable()->heroDatas.size() * 15);
    EXPECT_EQ(contexts[1]->testCheatItemStrenthen, 5);
    EXPECT_EQ(contexts[3]->testLevel, 60);
    EXPECT_EQ(contexts[0]->testTime, 180);
    contexts = {contexts[0], contexts[3]}; // this game has neither the second one's level nor the potions
    contexts[0]->raceType = RaceType("Crusader");
    contexts[0]->testLevel = 4;
    contexts[0]->testTime = 40;
    TestScenarioBase::Start(scenario, contexts, config);
    EXPECT_EQ(endScenario(5), noErrors);
    // The whole text has to match, so the second context adds no line. Experience and battle power
    // must be above zero, while zero deaths are allowed.
    EXPECT_THAT(scenario.GetResultTxt(),
                testing::MatchesRegex("raceType,strengthen,level,expGain,dieCount,battlePower\n"
                                      "Crusader,0,4,[1-9][0-9]*,[0-9]+,[1-9][0-9]*\n"));
}

} // namespace
} // namespace game
