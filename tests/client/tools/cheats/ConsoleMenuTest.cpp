/*
 * Plays the developer console as a tester would: rows are found through the filter and tapped,
 * numbers are typed on the pad, and the outcome is awaited in the team, the world or the messages
 * that reached the server. Rows walks the menu, and the fixture joins it to a played field with a
 * client and a server. Most effects arrive some frames after the tap, so the tests poll for them
 * instead of checking at once. Further cases cover the menu without its tables, the log of a
 * purchase and the locks on contents.
 */
#include "client/tools/cheats/ConsoleMenu.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/news/ContentsLockManager.h"
#include "client/tools/console/ItemCheatPad.h"
#include "client/ui/sliders/NumPad.h"
#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/TabMenu.h"
#include "data/characters/JobType.h"
#include "data/characters/levels/LevelTable.h"
#include "data/collections/BrekStoneTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/framework/Data.h"
#include "data/states/MonsterStateType.h"
#include "engine/ui/layout/Flow.h"
#include "messages/battle/BattleCheats.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/system/ServerCommand.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/operators/ClosedContents.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/PlayedPayments.h"
#include "tests/support/client/TestConsole.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::Contains;
using testing::ContainsRegex;
using testing::HasSubstr;
using testing::Not;
using Lines = std::vector<std::string>;

// What the menu lists, and a tap on one of its rows.
struct Rows {
    ConsoleMenu& menu;

    Lines all() const {
        Lines rows;
        for (SceneObject* const each : menu.commandGrid->Objs()) {
            // Rows that the filter hides stay in the grid as inactive objects, so the grid alone
            // doesn't tell what is listed.
            if (each->activeSelf()) rows.push_back(each->getInTree<Label>()->text);
        }
        return rows;
    }
    // The filter finds what is out of sight.
    void tap(const std::string& name) const {
        menu.filter->setText(name);
        TestEngine::frames(2);
        for (SceneObject* const each : menu.commandGrid->Objs()) {
            // The filter matches parts of names, so "CreateChr" also leaves "DoCreateChr" on show.
            // The full text has to agree before a row is clicked.
            if (!each->activeSelf() || each->getInTree<Label>()->text != name) continue;
            TestEngine::click(each);
            return TestEngine::frames(2);
        }
        ADD_FAILURE() << "No row " << name << " in " << menu.menuName->text;
    }
    // Paths start at the main list, whatever is open. The name is checked before going back, since
    // one step back from the main list closes the console.
    void open(const Lines& path) const {
        while (menu.menuName->text != "<< Main") back();
        for (const std::string& each : path) tap(each);
    }
    void back() const {
        TestEngine::click(menu.Btn_back);
        TestEngine::frames(2);
    }
};

// The members depend on their order: rows refers to the menu inside master, and mine to the team
// inside play, so both come after their owners. The console is opened and given two frames before
// a test begins.
class ConsoleMenuTest : public testing::Test {
protected:
    const DeveloperServer developers;
    PlayedField play{"WolfMeadow"};
    TestConsole master;
    const Rows rows{*master.console.menu};
    TeamInfo& mine = *play.player.team;

    ConsoleMenuTest() {
        Console::Show(true);
        play.client.frames(2);
    }
    // Types on the pad digit by digit and confirms. Each character must be a digit, as the buttons
    // are looked up by it.
    void enter(const std::string& number) {
        for (const char digit : number)
            play.client.click(master.console.numPad->btnParents->find(std::string(1, digit)));
        play.client.click(master.console.numPad->Btn_Confirm);
        play.client.frames(1);
    }
    void confirm() {
        play.client.click(master.console.configWnd->Btn_Confirm);
        play.client.frames(1);
    }
    bool soon(const std::function<bool()>& condition) { return play.client.until(condition, 20); }
    template <class Message>
    const Message* last() {
        // Gives a message just sent the time to arrive. The result is the newest of its type and
        // null if none came, so a test that isn't sure of it has to check first.
        play.client.wait(0.3f);
        const auto all = play.game.server.wire.all<Message>();
        return all.empty() ? nullptr : all.back();
    }
};

// --- Lists ---

TEST_F(ConsoleMenuTest, OpensListsAndFindsTheirRows) {
    EXPECT_EQ(rows.menu.menuName->text, "<< Main");
    EXPECT_EQ(rows.menu.commandGrid->calcLineCount(), 13);
    rows.open({"kill"});
    // The tap that opened this list left "kill" in the filter. If that still applied, three of the
    // six rows would show, as the next lines demonstrate.
    EXPECT_EQ(rows.all().size(), 6u) << "a list opens with all its rows, whatever was searched before";
    rows.menu.filter->setText("KILL");
    EXPECT_EQ(rows.all(), (Lines{"dontkillme", "killme", "kill self"}));
    Console::Show(false);
    Console::Show(true);
    play.client.frames(2);
    EXPECT_EQ(rows.menu.menuName->text, "<< kill") << "it stays where one was";
    rows.menu.filter->setText("");
    rows.back();
    EXPECT_EQ(rows.menu.commandGrid->calcLineCount(), 13) << "nothing is searched here any more";
    // On the main list there is nothing to go back to, so this closes the console.
    rows.back();
    EXPECT_FALSE(Console::IsActive());
}

// Without tables the console still opens, but it logs that its menu is incomplete. Once the game
// has brought the tables, showing it again has to build the full list, although it was never
// hidden in between.
TEST(ConsoleMenu, ComesOnceTheTablesAreThere) {
    TestClient client;
    const TestConsole master;
    const Rows rows{*master.console.menu};
    {
        const LogCapture log;
        Console::Show(true);
        EXPECT_TRUE(Console::IsActive());
        EXPECT_THAT(log.lines(), Contains(HasSubstr("The menu of commands is incomplete")));
    }
    const TestGame game;
    Console::Show(true);
    client.frames(2);
    EXPECT_EQ(rows.menu.commandGrid->calcLineCount(), 13);
}

TEST_F(ConsoleMenuTest, ListsWhatTheTablesHave) {
    rows.open({"cheats", "points"});
    EXPECT_EQ(rows.menu.commandGrid->calcLineCount(), 14);
    rows.menu.filter->setText("crystal");
    EXPECT_EQ(rows.all(), (Lines{"Crystal", "Crystal_AOS", "Crystal_IOS", "Crystal_ONE", "Crystal_SS"}));
    rows.open({"contentlock", "contentlocktype", "Battle"});
    EXPECT_EQ(rows.menu.commandGrid->calcLineCount(), 25);
    rows.open({"beginnerTutorial"});
    rows.menu.filter->setText("no such lesson");
    // This row doesn't contain the text searched for and still stays, unlike the rows of the lists
    // above.
    EXPECT_EQ(rows.all(), (Lines{"ClearTutorialState"})) << "no filter hides it";
    rows.open({"test"});
    rows.menu.filter->setText("CreateChr");
    EXPECT_EQ(rows.all(), (Lines{"CreateChr", "DoCreateChr"}));
}

// --- What they do ---

TEST_F(ConsoleMenuTest, ExperienceIsNoLevel) {
    rows.open({"cheats", "points", "level"});
    enter("5");
    EXPECT_TRUE(soon([&] { return mine.level() == 5; }));
    const int64_t before = mine.team.exp;
    // Running a command leaves its list open, so the next row can be tapped without walking the
    // path again.
    rows.tap("exp");
    enter("30");
    // Experience is added to what is there, whereas a level is set outright. The 30 points must
    // not lift the team out of level 5.
    EXPECT_TRUE(soon([&] { return mine.team.exp == before + 30; }));
    EXPECT_EQ(mine.level(), 5);
    EXPECT_EQ(play.player.theirs().level(), 5);
    rows.tap("level");
    enter("1");
    // Going down to level 1 changes the experience too, so both copies of the team have to agree
    // on it again.
    EXPECT_TRUE(soon([&] { return mine.level() == 1 && mine.team.exp == play.player.theirs().team.exp; }));
}

TEST_F(ConsoleMenuTest, GivesCrystalsOfAStore) {
    // getPoint gives a total over several balances. Crystals of one store raise that total by 30
    // while the character's own balance stays as it was, in both copies of the team.
    const int64_t all = mine.getPoint(RewardType::Crystal), own = mine.team.characterCrystal;
    rows.open({"cheats", "points", "Crystal_AOS"});
    enter("30");
    EXPECT_TRUE(soon([&] { return mine.getPoint(RewardType::Crystal) == all + 30; }));
    EXPECT_EQ(mine.team.characterCrystal, own);
    EXPECT_EQ(play.player.theirs().team.characterCrystal, own);
}

TEST_F(ConsoleMenuTest, SetsTheLevelOfAJobAtOnce) {
    const int32_t last = Data::LoadedTable<LevelTable>().GetMaxLevel("job");
    // Levels out of range are brought back into it: 999 ends at the highest level of the table and
    // 0 at 1.
    for (const auto& [number, level] : {std::pair("3", 3), {"999", last}, {"0", 1}}) {
        rows.open({"cheats", "points", "joblv", "Fishing"});
        enter(number);
        // No frame is waited for beyond those in enter, so the near copy has to change by itself;
        // the far one may follow later.
        EXPECT_EQ(mine.team.GetJobLevel(JobType::Fishing), level);
        EXPECT_TRUE(soon([&] { return play.player.theirs().team.GetJobLevel(JobType::Fishing) == level; }));
    }
}

TEST_F(ConsoleMenuTest, GivesThingsByTheirTables) {
    rows.open({"cheats", "items", "ALL", "WornSword_A"});
    EXPECT_TRUE(master.console.itemCheatPad->object()->activeSelf());
    play.client.click(master.console.itemCheatPad->Btn_Confirm);
    const auto hasSword = [&] {
        return std::ranges::any_of(mine.inventory.items,
                                   [](const auto& each) { return each->type == itemNumber("WornSword_A"); });
    };
    EXPECT_TRUE(soon(hasSword));
    const std::size_t vehicles = mine.vehicleList.size();
    rows.open({"cheats", "vehicles"});
    rows.tap(rows.all().front());
    EXPECT_TRUE(soon([&] { return mine.vehicleList.size() == vehicles + 1; }));
    const std::size_t pets = mine.petList.size();
    rows.open({"cheats", "Rewards", "Box_Starter"});
    play.client.click(
        master.console.configWnd->widgetRoot->object()->getInTree<TabMenu>()); // else it is only tried
    // The working directory belongs to the whole process. It is put back only after the pet has
    // arrived, since the draw happens during that wait.
    const std::filesystem::path before = std::filesystem::current_path();
    std::filesystem::current_path(play.client.device.folder.path); // where the draws are noted
    confirm();
    EXPECT_TRUE(soon([&] { return mine.petList.size() == pets + 1; }));
    std::filesystem::current_path(before);
    EXPECT_EQ(play.player.theirs().petList.size(), pets + 1);
}

TEST_F(ConsoleMenuTest, CompletesAllStonesLevelByLevel) {
    const BrekStoneData& stone = **Data::BrekStoneTable()->GetAll().begin();
    rows.open({"test"});
    // Every tap lifts the stones by one level, and the tap after the last level empties them
    // again. With two buffs the taps give index 0, then index 1, then nothing collected, which is
    // why the loop runs once more than there are buffs.
    for (int32_t level = 0; level <= std::ssize(stone.buffs); ++level) {
        rows.tap("AllCompleteBrekStone");
        const bool isOver = level == std::ssize(stone.buffs);
        // GetAbilityIdx reports through this variable. Starting at -1 keeps an index that was
        // never filled in from passing for level 0.
        int32_t reached = -1;
        EXPECT_TRUE(soon([&] {
            mine.collection.GetAbilityIdx(stone.id, reached);
            return isOver ? !mine.collection.IsCollected(stone.id)
                          : mine.collection.IsCollected(stone.id) && reached == level;
        })) << level;
    }
}

TEST_F(ConsoleMenuTest, CallsMonstersBeforeTheHero) {
    play.keepPeace();
    // The expected place is five units ahead of the hero, worked out before the command is given.
    // Peace is kept so that no fight disturbs it.
    const Vector3 place = play.hero().getPos() + play.hero().getDirection() * 5;
    rows.open({"server", "spawn", "WolfMeadow"});
    rows.tap(rows.all().front());
    EXPECT_EQ(master.console.numPad->GetValue(), 1) << "the side of a field's monsters";
    enter("");
    const auto* const called = last<CheatSpawnMonster>();
    ASSERT_TRUE(called);
    EXPECT_LT(Vector3::Distance(called->pos->ToVector3(), place), 0.01f);
    // This list has one more step: its first row opens a list of races, and a race then asks for
    // the level.
    rows.open({"server", "inftowerspawn"});
    rows.tap(rows.all().front());
    const std::string race = rows.all().front();
    rows.tap(race);
    enter("7");
    const auto stands = [&] {
        for (Entity& each : play.world().world().getEntities()) {
            const Monster* const unit = each.asMonster();
            // The wolf called above and the field's own monsters may be standing here too, so race
            // and level are both compared.
            if (unit && !unit->isPlayer() && unit->Level() == 7 && toText(unit->getInfo()->raceType) == race)
                return true;
        }
        return false;
    };
    EXPECT_TRUE(soon(stands));
}

TEST_F(ConsoleMenuTest, OneHitIsEnough) {
    rows.open({"kill", "onepunch on"});
    EXPECT_TRUE(soon([&] { return play.hero().checkState(MonsterStateType::OnePunch); }));
    rows.tap("onepunch off");
    EXPECT_TRUE(soon([&] { return !play.hero().checkState(MonsterStateType::OnePunch); }));
}

// --- Purchases ---

TEST_F(PlayedPayments, TestersSeeTheReceiptInTheLogButNotItsProof) {
    const TestConsole master;
    // The server group decides whether a receipt is logged, so it is set before the purchase. It
    // is static, and is emptied again afterwards so that later tests don't inherit it.
    VersionCheckModule::serverGroup_Test("QA"); // the servers of players log none of it
    const LogCapture log;
    Console::Show(true);
    client.frames(2);
    std::vector<std::string> names, values;
    payments().OnNewReceipt.add([&](const IIAPReceipt& receipt) {
        for (const auto& [name, value] : receipt.GetParamsForPurchaseNormal()) {
            names.push_back(name);
            // Only values longer than 20 characters are kept for the check. Short ones could turn
            // up in a log line by chance and fail the test for no reason.
            if (value.size() > 20) values.push_back(value);
        }
    });
    Rows{*master.console.menu}.open({"iap", "AdventurerPack"});
    EXPECT_TRUE(client.soon([&] { return !names.empty(); }));
    VersionCheckModule::serverGroup_Test("");
    EXPECT_THAT(log.lines(), Contains("### NEW RECEIPT ###"));
    EXPECT_THAT(log.lines(), Contains(ContainsRegex("### AdventurerPack .{8}-.{4}-.{4}-.{4}-.{12}$")));
    for (const std::string& each : names) EXPECT_THAT(log.lines(), Contains(each));
    for (const std::string& each : values) EXPECT_THAT(log.lines(), Not(Contains(HasSubstr(each))));
    // Without a long value the loop above would have checked nothing and still passed.
    EXPECT_FALSE(values.empty());
}

// --- Locks ---

TEST_F(ConsoleMenuTest, LocksOnlyWhatSomebodyHasChosen) {
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<ContentsLockManager>());
    play.client.frames(3);
    ContentsLockManager& locks = *ContentsLockManager::Instance;
    // A reference to the server's own list, so its size follows each change below without being
    // fetched again.
    const auto& closed = closedContents.of(play.game.server).locks;
    const std::size_t before = closed.size();
    // The first global field closes crafting by its own rule. That lock is the client's and must
    // not end up among the server's.
    locks.OnBattleStageInit(*Data::FieldTable()->globalFieldDatas->front());
    play.client.wait(0.3f);
    ASSERT_EQ(locks.lockCheck(ContentLockType::Craft, "0"), ContentLocks::LockType::BattleType);

    rows.open({"contentlock", "contentlocktype", "Craft"});
    confirm();
    // Confirming the window untouched sends "False" and "None" although the field has crafting
    // closed: the window starts from the lock somebody chose, not from the one in force.
    EXPECT_EQ(last<CheatServerCommand>()->arg0, "Craft;;False;None");
    EXPECT_EQ(closed.size(), before) << "the field closes it, and only there";

    rows.tap("Craft");
    play.client.click(master.console.configWnd->widgetRoot->object()->getInTree<TabMenu>());
    // One step of the slider leads from None to Lock, and the tab before it turns the lock on.
    // Both are needed for a stored lock.
    play.client.click(master.console.configWnd->widgetRoot->object()->getInTree<OptionSlider>()->plus);
    confirm();
    EXPECT_TRUE(
        soon([&] { return locks.storedLock(ContentLockType::Craft, "0") == ContentLocks::LockType::Lock; }));
    EXPECT_EQ(closed.size(), before + 1);
    rows.tap("Craft");
    EXPECT_EQ(master.console.configWnd->widgetRoot->object()->getInTree<OptionSlider>()->value(), 1)
        << "the server names a whole content \"0\"";
    confirm();
    // Nothing was touched this time either, so the message repeats the stored lock. Opening and
    // confirming the window must not undo it.
    EXPECT_EQ(last<CheatServerCommand>()->arg0, "Craft;;True;Lock");
}

} // namespace
} // namespace game
