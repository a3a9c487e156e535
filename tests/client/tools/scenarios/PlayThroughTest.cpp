// The whole client plays the sample game by itself, from a new account on: testers' scenarios press the
// buttons of its real windows.
#include <gmock/gmock.h>

#include "battle/monsters/Monster.h"
#include "client/app/options/OptionInfoWindow.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/LoadingUI.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/store/InAppMgr.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "data/field/FieldData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotType.h"
#include "data/parameters/GameParameters.h"
#include "engine/objects/Scenes.h"
#include "messages/inventory/ItemCheats.h"
#include "records/team/items/ItemSchema.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/RunScenario.h"
#include "tests/support/login/TitleScreen.h"
#include "tools/Client/Guest.h"
#include "tools/Client/SamplePayments.h"

namespace game {
namespace {

// Opens all that the menus lead to, a button after the other, and closes it again. It tells which windows it
// has seen, and why others stay closed. A button that does nothing is an error.
class TestScenario_Windows : public TestScenarioBase {
public:
    // The menus are gone through one after the other, because both use the same screen and
    // openAll() leaves its own menu closed.
    Routine DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) override {
        const std::string menu = "WindowManager/root/MainMenuWindow/";
        co_await openAll(menu + "btnGrid/tabMainMenu", menu + "MenuWindow");
        co_await openAll(menu + "btnGrid/tabBattleMenu", menu + "BattleMenu");
    }
    COMPONENT

private:
    // The strings are taken by value, so the routine's frame owns them however often it is
    // suspended.
    Routine openAll(std::string tab, std::string buttons) {
        co_await ClickBtns(false, 0, 0, {tab});
        // Names are kept instead of pointers, because the menu may close and come back between two
        // presses. open() gets a path and looks the button up anew.
        std::vector<std::string> names;
        const SceneObject* const all = Scenes::findPath(buttons);
        for (const Button* const each : all ? all->allInTree<Button>() : std::vector<Button*>())
            names.push_back(each->object()->name);
        std::erase(names, "Btn_BatterySave"); // it darkens the screen
        for (const std::string& each : names) {
            // A window may have closed the menu. The tab is a toggle, so it is pressed only when
            // the menu is gone; otherwise the press would close it.
            if (!Scenes::findPath(buttons)) co_await ClickBtns(false, 0, 0, {tab});
            co_await open(buttons + "/" + each);
        }
        if (Scenes::findPath(buttons)) co_await ClickBtns(false, 0, 0, {tab}); // closed again
    }
    // Finds out what a button does by comparing the windows before and after the press.
    Routine open(std::string button) {
        const auto before = Scenes::all<WidgetWindow>();
        // Clears an older toast, so that one seen after the press can be put down to this button.
        Toast::SkipToast();
        co_await ClickBtns(false, 0, 0, {button});
        Ref<WidgetWindow> opened;
        for (WidgetWindow* const each : Scenes::all<WidgetWindow>()) {
            // Takes the first window that was not there before. The old pointers are only
            // compared, not followed.
            if (!opened && std::ranges::find(before, each) == before.end()) opened = each;
        }
        const auto* const toast = Toast::isShown() ? Scenes::find<Toast>() : nullptr;
        // A new window counts more than a toast. A toast explains why nothing opened and is only a
        // warning; with neither, the error makes the whole scenario fail for the test.
        if (opened) {
            Log(button + " " + opened->type().name);
        } else if (toast) {
            Log(button + " " + toast->textUILabel->text, LogMessageType::Warning);
        } else {
            Log(button + " leads nowhere", LogMessageType::Error);
        }
        co_await CloseWindow(opened, 10);
    }
};
AUTHORED(TestScenario_Windows, TestScenarioBase)

class PlayThrough : public testing::Test {
protected:
    const LogCapture log{Logger::levelError};
    const DeveloperServer developers;
    TitleScreen title;
    const SamplePayments payments{Folders::data / "store.json"};

    // Signs a guest in through the title screen, so each test begins with an account of its own
    // that is already playing. The payments are served only after that.
    PlayThrough() {
        title.begin();
        const auto& guest = *SceneObject::create("guest")->add<Guest>();
        // Signing in leads from the title into other scenes, and the guest has to last until he
        // plays.
        guest.object()->keepAcrossScenes();
        // An error ends the wait as well, so a failed login shows its text in the next check
        // instead of just running out of time.
        EXPECT_TRUE(title.engine.soon([&] { return guest.isPlaying() || !guest.error().empty(); }));
        EXPECT_EQ(guest.error(), "");
        guest.object()->destroy();
        payments.serve(title.game.server);
        title.engine.wait(5);
    }
    ~PlayThrough() override {
        TestScenarioBase::Stop(true);
        title.engine.frames(1);
        // These three are static and outlive the fixture, so they are put back for the next test
        // in the same process.
        InAppMgr::systemType = nullptr;
        IAPSystemBase::marketType = PlatformUtil::platform;
        IAPSystemBase::ownPlatformServer.clear();
    }

    static void wizard(TestScenarioContext& context) {
        context.raceType = RaceType("DarkWizard");
        context.testSkipTutorial = true;
    }
    // 0: with the one that he has. Scenarios begin with what was chosen for the last run.
    static void beginQuests(int32_t first, int32_t last) {
        auto& scenario = TestScenarioBase::Create(*ComponentTypes::find("TestScenario_Quest"));
        const auto config = scenario.CreateTestConfig();
        using Type = TestConfigWindow::ConfigType;
        // beginQuests(0, 7) leaves this off, so the 0 in the slider below is not used as a start;
        // beginQuests(7, 22) switches it on. It is written in both cases, since the earlier choice
        // would stay otherwise.
        config->Get("SetQuestStart", Type::Toggle)->list[0].selected = first > 0;
        config->Get("QuestStart", Type::Slider)->sliderVal = first;
        config->Get("QuestEnd", Type::Slider)->sliderVal = last;
        TestScenarioBase::Start(scenario, scenario.CreateTestContexts(*config), config);
    }
    // Asks the session at each call, as scenarios replace the character; a reference kept from
    // before would still mean the former one.
    static TeamInfo& mine() { return *Session::getTeamInfo(); }
};

TEST_F(PlayThrough, LeadsFromANewAccountToEachWindowAndIntoTheTower) {
    EXPECT_EQ(mine().Name(), "Hunter");
    EXPECT_EQ(runScenario("CreateChr", wizard), noErrors) << "the other one is too young to be deleted";
    EXPECT_TRUE(title.engine.soon([] { return CurrentBattle::hero(); }));
    EXPECT_EQ(mine().raceType(), RaceType("DarkWizard"));
    EXPECT_THAT(mine().Name().get(), testing::MatchesRegex("C[0-9]{11}"));
    // The steps build on each other: this raises the character that CreateChr has just made, and
    // the windows, the store and the tower then meet him at level 30 and dressed.
    EXPECT_EQ(runScenario("GetReady", [](auto& context) { context.testLevel = 30; }), noErrors);
    EXPECT_EQ(mine().level(), 30);
    EXPECT_TRUE(mine().inventory.getEquipItem(ItemSlotType::Equip_Body));
    EXPECT_EQ(runScenario("Windows"), noErrors);
    EXPECT_EQ(runScenario("Store"), noErrors);
    EXPECT_EQ(runScenario("InfTowerDungeon"), noErrors);
    EXPECT_GE(mine().infTower->GetCleared(), 1);
}

TEST_F(PlayThrough, StopsWhenTheCharacterLeaves) {
    for (const char* const name : {"UpgradeSkill", "AutoEquip", "GetReady"}) {
        beginScenario(name);
        // Lets the scenario get under way, so that the character leaves in the middle of it and
        // not before its first step.
        title.engine.wait(0.5f);
        OptionInfoWindow::DoGoToChrSelect();
        EXPECT_EQ(endScenario(1), std::vector<std::string>{"Nobody plays"}) << name;
        title.press("Btn_Confirm");
        // The next round needs a character in a finished world. Without this wait its scenario
        // could report "Nobody plays" for the wrong reason.
        EXPECT_TRUE(title.engine.soon([] {
            const WorldProxy* const world = WorldProxy::instance();
            return world && world->inited() && !Scenes::find<LoadingUI>();
        }));
    }
}

TEST_F(PlayThrough, LeadsANewPlayerThroughTheStory) {
    constexpr int32_t last = 7; // after the ogre
    beginQuests(0, last);
    EXPECT_EQ(endScenario(20), noErrors);
    EXPECT_EQ(mine().quest.mainQuestId(), last);
    EXPECT_GE(mine().level(), 7);
}

TEST_F(PlayThrough, LeadsThroughAllKindsOfBattleToTheEndOfTheStory) {
    // Being constexpr, first can be used in the lambda below without a capture. It serves as level
    // and as first quest alike.
    constexpr int32_t first = 7, last = 22; // which waits for what is still to come
    EXPECT_EQ(runScenario("GetReady", [](auto& context) { context.testLevel = first; }), noErrors);
    NetMsg::CheatItem ears; // as goblins drop them; with pelts, a festival would make wings of them
    ears.type = ItemType(itemNumber("GoblinEar"));
    ears.count = 6;
    // Asked for before the quests begin, so that the ears are already in the bag when one wants
    // them.
    NetMsgExtension::Request(ears);
    beginQuests(first, last);
    EXPECT_EQ(endScenario(100), noErrors);
    EXPECT_EQ(mine().quest.mainQuestId(), last);
    EXPECT_GE(mine().level(), 20);
}

// The farmer whom he has to protect falls the first time.
TEST_F(PlayThrough, TriesALostDungeonAgain) {
    constexpr int32_t escort = 16;
    EXPECT_EQ(runScenario("GetReady", [](auto& context) { context.testLevel = 20; }), noErrors);
    // Ending at 17 makes quest 16 one that has to be completed.
    beginQuests(escort, escort + 1);
    // Gives the server's own monster, or null while anything is not ready yet. So it serves both
    // as the condition to wait for and, called again, as the way to get a fresh pointer.
    const auto farmer = [this]() -> Monster* {
        const auto* const field = dynamic_cast<const QuestDungeonBase*>(CurrentBattle::getFieldData());
        const Player* const player = title.game.server.findPlayer(Session::teamId());
        // Client and server change fields at different moments; the farmer counts only once both
        // are in the same dungeon.
        if (!field || !player || !player->battle || player->fieldId != field->id) return nullptr;
        if (!player->battle->course->isFighting()) return nullptr; // the client has to see him fall
        return player->battle->world().findMonster(field->vipIds->at(0));
    };
    // An assertion, because the next line dereferences the result.
    ASSERT_TRUE(title.engine.until(farmer, 300));
    strikeDead(*farmer());
    // He has to be back in the field first. Only then does finding the farmer again prove that a
    // second attempt has begun.
    EXPECT_TRUE(title.engine.until([] { return CurrentBattle::isInField(); }, 120));
    EXPECT_TRUE(title.engine.until(farmer, 300));
}
TEST_F(PlayThrough, BeginsTheStoryAnewWithAnotherClass) {
    auto& scenario = TestScenarioBase::Create(*ComponentTypes::find("TestScenario_SimulateMainQuestAllRace"));
    const auto config = scenario.CreateTestConfig();
    using Type = TestConfigWindow::ConfigType;
    config->Get("SendReport", Type::Toggle)->list[0].selected = false;
    // The scenario would go through all the chosen classes; leaving one selected keeps it to a
    // single run.
    for (auto& each : config->Get("Chrs", Type::MultiSelect)->list)
        each.selected = each.name == "ShadowArrow";
    config->Get("QuestEnd", Type::Slider)->sliderVal = 2;
    TestScenarioBase::Start(scenario, scenario.CreateTestContexts(*config), config);
    EXPECT_EQ(endScenario(5), noErrors);
    EXPECT_EQ(mine().raceType(), RaceType("ShadowArrow"));
    EXPECT_EQ(mine().quest.mainQuestId(), 2);
}

TEST_F(PlayThrough, DeletesWhoeverIsOldEnoughForANewCharacter) {
    auto& parameters = changeable(Data::LoadedTable<GameParameters>());
    // A reference to the server's own list, so the later checks see the new character and the mark
    // on the old one.
    const auto& characters = title.game.server.accounts.find(1)->teams;
    // The parameters are shared by all tests, so the former limit is kept here and restored in the
    // last line.
    const int32_t most = std::exchange(parameters.maxTeamCount, 2);
    NetMsg::CheatPoint level;
    level.type = RewardType::Level;
    level.count = 12;
    NetMsgExtension::Request(level);
    // The new level has to arrive before CreateChr starts, as a character that is too young is not
    // deleted.
    EXPECT_TRUE(title.engine.soon([] { return mine().level() == 12; }));
    const auto learn = [](TestScenarioContext& context) { context.raceType = RaceType("ShadowArrow"); };
    beginScenario("CreateChr", learn);
    EXPECT_TRUE(title.engine.soon([&] { return CurrentBattle::heroInfo() && mine().Name() != "Hunter"; }));
    // Deleting only sets a time; the entry stays in the list. With Hunter and the new one that
    // makes 2, which is the limit, so the next CreateChr finds no place and the size stays 2.
    EXPECT_NE(characters[0]->team.deletedTime, 0u);
    EXPECT_EQ(endScenario(), noErrors);
    EXPECT_TRUE(title.engine.soon([] {
        const WorldProxy* const world = WorldProxy::instance();
        return world && world->inited() && world->fieldData().type == BattleType::Field;
    }));
    EXPECT_EQ(runScenario("CreateChr", wizard),
              std::vector<std::string>{"There is no place for another character"});
    EXPECT_EQ(characters.size(), 2u);
    parameters.maxTeamCount = most;
}

} // namespace
} // namespace game
