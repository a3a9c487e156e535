/*
 * Covers the path from a text script to a fight between two teams. The parser turns lines into
 * units, the grid hands out places, and the scene's buttons create the units, start the fight and
 * clear the field. The parser tests need just a temporary folder, while the scene tests run a
 * whole offline battle and rewrite both team scripts before pressing a button.
 */
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/net/GameClient.h"
#include "client/tools/balance/BalanceMonsterSpawn.h"
#include "client/tools/balance/BalanceTeamControl.h"
#include "client/tools/balance/BalanceTextParser.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "core/tools/FileUtil.h"
#include "data/items/ItemType.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TempFolder.h"
#include "tests/support/client/OfflineScene.h"

namespace game {
namespace {

using Units = std::vector<BalanceMonsterSpawn::SpawnUnit>;

TEST(BalanceGrid, GoesRoundInASpiral) {
    BalanceGrid grid({0, 0, 0});
    // Places lie 3 apart, and the runs between corners grow as 1, 1, 2, 2, 3, 3 steps: one up, one
    // right, two down, two left, three up, three right. Each call of GetPos moves on, so the order
    // of calls decides the place.
    const std::pair<float, float> places[] = {{0, 0},  {0, 3},  {3, 3},  {3, 0}, {3, -3}, {0, -3}, {-3, -3},
                                              {-3, 0}, {-3, 3}, {-3, 6}, {0, 6}, {3, 6},  {6, 6}};
    for (const auto& [x, z] : places) EXPECT_EQ(grid.GetPos(), Vector3(x, 0, z));
}

class BalanceScript : public testing::Test {
protected:
    const SampleData data;
    const TempFolder folder;
    // The initialiser swaps the global folder and keeps the old one for the destructor. It reads
    // folder, which must therefore be declared above it.
    const std::filesystem::path program = std::exchange(Folders::program, folder.path);
    ~BalanceScript() override { Folders::program = program; }

    static Units read(const std::string& text) {
        std::filesystem::create_directories(BalanceTextParser::dataFolder());
        FileUtil::writeText(BalanceTextParser::dataFolder() / "team.txt", text);
        return BalanceTextParser::ReadFile("/team.txt");
    }
};

// Three "//" lines part the text into four units, of which the last two are empty. The indented "
// break" is passed over, but "break" at the start of a line ends the reading, so Boar never
// becomes a unit. Spaces around a key, its case and unknown lines such as "hat, red" do no harm.
TEST_F(BalanceScript, DescribesUnits) {
    const Units units = read(
        "\xEF\xBB\xBFRACE, Crusader\r\n  level , 30\r\ncount,2\r\n"
        "item, type = finesword_a, strengthen=10, grade=Num2\nitem,type=Nothing,grade=3\nitem,type=\n"
        "skill,type=10,level=5\nskill,type=11\nhat, red\na comment\n//\nrace,wolf\n break\n"
        "//\n//\nbreak\nrace,Boar\n");
    ASSERT_EQ(units.size(), 4u);
    const auto& first = units[0];
    EXPECT_EQ(first.racestr, "Crusader") << "a byte-order mark hides nothing";
    EXPECT_EQ(std::pair(first.level, first.count), std::pair(30, 2));
    ASSERT_EQ(first.itemlist.size(), 3u);
    EXPECT_EQ(first.itemlist[0].type, EnumUtil<ItemType>::Parse("FineSword_A", false));
    EXPECT_EQ(first.itemlist[0].strengthen, 10);
    EXPECT_EQ(first.itemlist[0].optionSlotNum, OptionSlotNum::Num2);
    // An item of an unknown type is kept with the default type instead of being dropped or
    // refused, and so the list counts three items.
    EXPECT_EQ(first.itemlist[1].type, ItemType{});
    ASSERT_EQ(first.skilllist.size(), 2u);
    EXPECT_EQ(std::pair(first.skilllist[0].type, first.skilllist[0].level), std::pair(10, 5));
    EXPECT_EQ(first.skilllist[1].level, 0);
    EXPECT_EQ(units[1].racestr, "wolf");
    EXPECT_EQ(units[3].racestr, "");
    EXPECT_TRUE(read("break\nrace,Wolf").empty());
}

TEST_F(BalanceScript, NamesTheLineThatIsWrong) {
    for (const char* const line : {"count,many", "level,1.5", "item,type", "item,strengthen=256",
                                   "item,grade=num1", "item,grade=9", "skill,type=", "skill,level=x"}) {
        try {
            read(std::string("race,Wolf\n") + line);
            ADD_FAILURE() << line;
        } catch (const std::exception& e) {
            EXPECT_NE(std::string(e.what()).find("/team.txt, line 2"), std::string::npos) << e.what();
        }
    }
    EXPECT_ANY_THROW(BalanceTextParser::ReadFile("/nowhere.txt"));
}

class BalanceScene : public testing::Test {
protected:
    OfflineScene scene{"Balance"};
    const TempFolder folder;
    BalanceTeamControl& control = *Scenes::find<BalanceTeamControl>();

    void SetUp() override {
        // The battle comes up some frames after the scene, so nothing may use control.battle()
        // before this. The folder is switched last, once the scene has started with the one it
        // had.
        ASSERT_TRUE(scene.engine.soon([this] { return control.battle(); }));
        scene.engine.frames(5);
        Folders::program = folder.path;
    }
    static void write(const std::string& black, const std::string& white) {
        const auto scripts = BalanceTextParser::dataFolder() / "BalanceTool";
        std::filesystem::create_directories(scripts);
        FileUtil::writeText(scripts / "TeamBlack.txt", black);
        FileUtil::writeText(scripts / "TeamWhite.txt", white);
    }
    // Gathers the units afresh from the world on each call. The world owns them, so a pointer from
    // here is of no use once the teams have been cleared or replaced.
    std::vector<Monster*> team(int32_t flag) const {
        std::vector<Monster*> found;
        for (Entity& entity : control.battle()->world().getEntities()) {
            Monster* const unit = entity.asMonster();
            if (unit && unit->teamFlag == flag) found.push_back(unit);
        }
        return found;
    }
};

TEST_F(BalanceScene, FightsAsTheScriptsSay) {
    // Black becomes side 2 and white side 3. Black gets three crusaders and no wolf, as its count
    // is 0; white gets four wolves and nothing for the unknown race. A level of 0 is raised to 1.
    write(
        "race,Crusader\nlevel,20\ncount,3\nitem,type=WornSword_A,strengthen=5\nskill,type=0,level=1\n"
        "skill,type=13,level=2\n//\n//\nrace,Wolf\ncount,0",
        "race,Wolf\nlevel,0\ncount,4\n//\nrace,Dragon");
    scene.engine.click(control.btnCreateMonster);
    scene.engine.frames(2);
    ASSERT_EQ(team(2).size(), 3u);
    ASSERT_EQ(team(3).size(), 4u) << "nobody knows a dragon";
    const MonsterInfo& knight = *team(2)[0]->getInfo();
    EXPECT_EQ(knight.skillInfos->size(), 2u);
    EXPECT_EQ(knight.items->back()->strengthen, 5);
    EXPECT_EQ(team(3)[0]->Level(), 1);
    // The script gives the wolves no skill lines, so these skills come from elsewhere than the
    // script.
    EXPECT_GT(team(3)[0]->getInfo()->skillInfos->size(), 0u);
    const Vector3 place = team(2)[0]->getPos();
    scene.engine.frames(60);
    EXPECT_EQ(team(2)[0]->getPos(), place) << "they wait for the button";

    // -2 stands for "not decided yet", which the wait below relies on.
    int32_t winner = -2;
    control.battle()->won.add([&](int32_t side) { winner = side; });
    scene.engine.click(control.btnFightMonster);
    EXPECT_TRUE(scene.engine.until([&] { return winner != -2; }, 60));
    EXPECT_EQ(winner, 2);

    // Black's script is valid and white's is not, so both have to be read before the standing
    // units are touched.
    write("race,Wolf", "count,none");
    EXPECT_EQ(team(2).size(), 3u);
    EXPECT_ANY_THROW(control.balanceMonsterSpawn->CreateUnits());
    EXPECT_EQ(team(2).size(), 3u) << "a faulty script takes nobody away";
    scene.engine.click(control.btnClearMonster);
    EXPECT_TRUE(team(2).empty());
}

TEST_F(BalanceScene, BeginsAnewWithItsButtonsBoundOnce) {
    // Reset starts a new battle, so the folder points to the sample data again first and returns
    // to the scripts afterwards.
    Folders::program = sampleDataDir().parent_path();
    const std::size_t clients = Scenes::all<GameClient>().size();
    control.my[0].petType = "Owl";
    control.Reset();
    ASSERT_TRUE(scene.engine.soon([this] { return control.battle(); }));
    EXPECT_EQ(Scenes::all<GameClient>().size(), clients);
    ASSERT_TRUE(Session::getTeamInfo()->getSelectedPet()) << "also where the session had another character";
    EXPECT_EQ(Session::getTeamInfo()->getSelectedPet()->type, "Owl");
    Folders::program = folder.path;
    write("race,Wolf,", "");
    int comers = 0;
    control.battle()->world().events.onEntityAdded.add([&](auto&&...) { ++comers; });
    scene.engine.click(control.btnCreateMonster);
    // A unit without a count line comes once. Arrivals are counted rather than units standing,
    // because a button bound twice might create a team and then replace it, which would leave one
    // wolf all the same.
    EXPECT_EQ(comers, 1);
}

} // namespace
} // namespace game
