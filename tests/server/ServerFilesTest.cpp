// What a game has besides its tables: whoever makes one of his own writes these files anew.
#include "server/subjects/ServerFile.h"

#include <gmock/gmock.h>

#include "battle/monsters/Monster.h"
#include "core/tools/FileSystemDataProvider.h"
#include "messages/battle/EnterBattle.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/FieldBattle.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/store/Coupons.h"
#include "server/subjects/store/Market.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The members are built in this order, so the game already runs before a test calls useOwn or
// writes a file. A test therefore has to write its files before it first asks the server for what
// they hold.
class ServerFilesTest : public testing::Test {
protected:
    const TestEngine engine;
    TestGame game;
    const TempFolder folder;
    // Puts the test's empty folder where tables are looked up. From then on a file that is not in
    // the folder counts as missing, and the one of the sample game no longer answers for it.
    void useOwn() { FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string()); }
};

// Writes one file of each kind, then follows each of them to the place where a player would notice
// it: guilds, castles, market, coupons and rivals.
TEST_F(ServerFilesTest, SayWhoIsThereBeforePlayersCome) {
    useOwn();
    // Gill and Pearl have no level, which is allowed. Divers names no castle, yet its bid of 700
    // is expected among those of OldCastle below.
    folder.write("Guilds.json", R"({"guilds": [{"name": "Anglers", "castle": "OldCastle", "people": [
        {"name": "Finn", "race": "ShadowArrow", "level": 7}, {"name": "Gill", "race": "Crusader"}]},
        {"name": "Divers", "castleBid": 700, "people": [{"name": "Pearl", "race": "DarkWizard"}]}]})");
    folder.write("Rivals.json", R"({"rivals": [{"name": "Brine", "race": "ShadowArrow"}], "beast": "Wolf"})");
    folder.write("MarketGoods.json", R"({"goods": [{"thing": "WolfPelt", "count": 7, "price": 9}]})");
    folder.write("Coupons.json", R"({"coupons": [{"code": "Ahoy", "reward": "Box_Travel"}]})");
    TestHero hero(game, "Hunter", "Crusader", 20);

    // Exactly the two written guilds: those of the sample game must not be mixed in.
    EXPECT_EQ(guilds.of(game.server).all.size(), 2u);
    const auto anglers = guilds.of(game.server).find("Anglers");
    ASSERT_TRUE(anglers);
    EXPECT_EQ(anglers->getMemberCount(), 2);
    // The file names no master. The first of the people, Finn, becomes it, with the level 7 of his
    // row.
    const auto master = SampleGuilds::character(game.server, anglers->info.masterId);
    ASSERT_TRUE(master);
    EXPECT_EQ(master->team.teamName, "Finn");
    EXPECT_EQ(master->level(), 7);
    const Castle& castle = Siege::need(game.server, "OldCastle");
    EXPECT_EQ(castle.ownerId, anglers->Id());
    ASSERT_EQ(castle.bids.size(), 1u);
    EXPECT_EQ(castle.bids[0].guildId, guilds.of(game.server).find("Divers")->Id());

    const auto& offers = Market::of(game.server).offers;
    ASSERT_EQ(offers.size(), 1u);
    EXPECT_EQ(offers[0]->row->itemType, itemNumber("WolfPelt"));

    // Coupons are only taken from the device that the account knows, so it is set to the one that
    // is passed below.
    hero.there().account->guestDevice = "phone";
    const auto use = [&](const char* code) {
        return Coupons::use(game.server, hero.team->Id(), "phone", code);
    };
    // Other tests use this code with the sample game. A file of one's own replaces that list
    // rather than adding to it.
    EXPECT_EQ(use("welcome"), Coupons::Answer::Unknown);
    // The file says Ahoy. Both spellings below mean that same coupon, so the second one finds it
    // used.
    EXPECT_EQ(use("AHOY"), Coupons::Answer::Ok);
    EXPECT_EQ(use("ahoy"), Coupons::Answer::Used);

    hero.there().goTo("DuelRing", {}, uint64_t{1} << 40);
    hero.there().pushWaiting();
    hero.ask(NetMsg::EnterBattleState());
    ASSERT_TRUE(hero.there().battle);
    // The hero is a Crusader, so a ShadowArrow in this battle can only be the rival from the file.
    // Entities that are no monsters give null and are passed over.
    bool isThere = false;
    for (Entity& each : hero.there().battle->world().getEntities()) {
        const Monster* const unit = each.asMonster();
        isThere |= unit && unit->getInfo()->raceType == RaceType("ShadowArrow");
    }
    EXPECT_TRUE(isThere);
}

// Without these files there are no guilds, and nobody to fight: players who come alone begin all the same.
TEST_F(ServerFilesTest, MayBeMissingAndBattlesHaveTheirSidesAllTheSame) {
    useOwn();
    TestHero hero(game, "Hunter", "Crusader", 20);
    EXPECT_TRUE(guilds.of(game.server).all.empty());
    // In each field the hero must get a unit of his own although no rivals can be made. He goes
    // home after each, so that every round begins in the same place.
    for (const char* const field : {"DuelRing", "StormField", "HighTowers", "FlagHill", "GuildField"}) {
        hero.there().goTo(field, {}, uint64_t{1} << 40);
        hero.there().pushWaiting();
        hero.ask(NetMsg::EnterBattleState());
        EXPECT_TRUE(hero.there().unit()) << field;
        hero.travel("Village");
    }
}

TEST_F(ServerFilesTest, NameWhatNobodyHas) {
    const LogCapture log(Logger::levelError);
    ServerFiles::nameFaults();
    // This has to come before useOwn, while the sample files are still the ones that are read.
    EXPECT_THAT(log.lines(), ElementsAre()) << "those of the sample game";
    useOwn();
    const struct {
        const char *file, *text, *fault;
    } cases[] = {
        {"Guilds.json", R"({"guilds": [{"name": "Owls"}]})", "Owls has 0 people"},
        {"Guilds.json", R"({"guilds": [{"name": "Owls", "people": [{"race": "Crusadr"}]}]})",
         "no class Crusadr"},
        {"Guilds.json", R"({"guilds": [{"castle": "Village", "people": [{"race": "Crusader"}]}]})",
         "no castle Village"},
        {"Rivals.json", R"({"rivals": [{"race": "Knight"}], "beast": "Boar"})", "no class Knight"},
        {"Rivals.json", R"({"beast": "Bore"})", "no race Bore"},
        {"MarketGoods.json", R"({"goods": [{"thing": "WolfPel", "price": 1}]})", "no item WolfPel"},
        {"MarketGoods.json", R"({"goods": [{"thing": "HuntersBelt", "count": 3, "price": 1}]})",
         "more than one HuntersBelt"},
    };
    // Each round has its own capture and removes its file again, so exactly one line is expected:
    // the fault of this round. The files that are absent meanwhile must not be reported.
    for (const auto& [file, text, fault] : cases) {
        const LogCapture said(Logger::levelError);
        folder.write(file, text);
        ServerFiles::nameFaults();
        EXPECT_THAT(said.lines(), ElementsAre(HasSubstr(fault))) << text;
        std::filesystem::remove(folder.path / file);
    }
}

// They are added while people play. A server that starts again by night would stay away for one of them.
TEST_F(ServerFilesTest, NameFaultyCouponsAtOnceAndLetServersStart) {
    useOwn();
    tablesInForce.of(game.server).hash = "of a server for all";
    // The last text holds a code that begins with 0xB0, a byte that cannot begin a character in
    // UTF-8. The second one shows that May and may are one code, even when the first of them is
    // over.
    for (const auto& [text, fault] :
         {std::pair(R"({"coupons": [{"code": "a", "reward": "Bocks"}]})", "no reward Bocks"),
          {R"({"coupons": [{"code": "May", "reward": "Box_Travel", "isOver": true},
                           {"code": "may", "reward": "Box_Travel"}]})",
           "may a second time"},
          {R"({"cupons": []})", "\"cupons\""},
          {"{\"coupons\": [{\"code\": \"\xB0\xA1\", \"reward\": \"Box_Travel\"}]}", "not in UTF-8"}}) {
        // The capture begins before the file is written, since the running server notices the
        // change by itself during the wait. Calling nameFaults afterwards must add no second line:
        // it leaves coupons out, and one line remains.
        const LogCapture said(Logger::levelError);
        folder.write("Coupons.json", text);
        TestEngine::wait(3);
        EXPECT_THAT(said.lines(), ElementsAre(HasSubstr(fault)));
        ServerFiles::nameFaults();
        EXPECT_EQ(said.lines().size(), 1u);
    }
}

} // namespace
} // namespace game
