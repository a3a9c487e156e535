/*
 * Runs console commands against a played field with a server behind it, and checks both the text
 * they answer and what they change. Most steps call answer() for the immediate reply or type into
 * the test console, then wait with until() because the effect comes back from the server some
 * frames later. Requests are read from the server's wire and results from the client's team
 * record, which some tests also compare with the server's own. The last test needs no field, as it
 * sets the time scale directly.
 */
#include <cmath>

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/GameClient.h"
#include "client/tools/console/ConsoleCommands.h"
#include "client/ui/toasts/Toast.h"
#include "data/field/FieldData.h"
#include "data/field/points/SpawnPointData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "engine/device/ServiceKits.h"
#include "messages/battle/BattleCheats.h"
#include "messages/family/FamilyMembers.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/party/Party.h"
#include "messages/pets/PetCheats.h"
#include "messages/quests/QuestLog.h"
#include "messages/system/ServerCommand.h"
#include "messages/travel/FieldGuideCheats.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/TestConsole.h"

namespace game {
namespace {

using namespace NetMsg;
using Lines = std::vector<std::string>;

class CommandsTest : public testing::Test {
protected:
    const DeveloperServer developers;
    PlayedField play{"WolfMeadow"};
    TestConsole master;
    TeamInfo& mine = *play.player.team;

    // What the console answers.
    static std::string answer(const std::string& command, const CommandArgs& args) {
        return ConsoleCommands::doExecuteCommand(command, args);
    }
    template <class Message>
    std::vector<const Message*> sent() {
        // A request takes some frames to get to the server, so they run before the wire is read.
        // The result holds the messages of this type in the whole test so far, so index 0 is the
        // first one and not the latest.
        play.client.frames(5);
        return play.game.server.wire.all<Message>();
    }
    bool until(const std::function<bool()>& condition) { return play.client.until(condition, 20); }
    bool hasSword() const {
        return std::ranges::any_of(mine.inventory.items,
                                   [](const auto& each) { return each->type == itemNumber("WornSword_A"); });
    }
    // Counts the living units that are neither players nor pets. asMonster() gives null for other
    // entities, hence the test of the pointer first; each match adds 1 and anything else adds 0.
    int32_t monsters() const {
        int32_t alive = 0;
        for (Entity& each : play.world().world().getEntities()) {
            const Monster* const unit = each.asMonster();
            alive += unit && !unit->isPlayer() && !unit->isPet() && !unit->IsDead();
        }
        return alive;
    }
};

TEST_F(CommandsTest, MoveTheHeroKillAndCallMonsters) {
    play.keepPeace();
    const Vector3 before = play.hero().getPos();
    // The goal is worked out from the cell and not from the point three units away, because a cell
    // stands for one position and the point may lie elsewhere within it.
    const GridPos cell = play.hero().world.convertToGridPos(before + Vector3(3, 0, 0));
    master.type(format("MOVE -g {0} {1}", cell.X, cell.Y));
    const Vector3 goal = play.hero().world.convertToScreenPos(cell);
    EXPECT_TRUE(until([&] { return Vector3::Distance(play.hero().getPos(), goal) < 0.1f; }));
    // The cell numbers depend on where the hero stands, so the third entry is taken as it is. The
    // comparison proves that there are exactly three entries, and that the first is the third with
    // "> " before it.
    EXPECT_EQ(master.log(), (Lines{"> " + master.log()[2], "req sent", master.log()[2]}));
    EXPECT_EQ(answer("move", {"-n", "nobody"}), "invalid npc id");

    const auto* const spawn = play.world().fieldData().spawns[0]->spawnInfoData();
    // The field may have monsters of its own, so the new ones are counted from this number: with 4
    // there before, the wait ends at 7.
    const int32_t there = monsters();
    EXPECT_EQ(answer("SPAWN", {spawn->id, "3"}), "req sent");
    EXPECT_TRUE(until([&] { return monsters() == there + 3; }));
    EXPECT_EQ(sent<CheatSpawnMonster>()[0]->teamFlag, 1);
    master.type("kill all");
    EXPECT_TRUE(until([&] { return monsters() == 0; }));
    EXPECT_FALSE(play.hero().IsDead());
}

TEST_F(CommandsTest, GiveTheCharacterWhatTheServerSays) {
    // Neither the spelling nor the count has to be right: the name is found in small letters, and
    // a sword still comes although "x" is no number.
    EXPECT_EQ(answer("item", {"add", "wornsword_a", "x"}), "");
    EXPECT_TRUE(until([&] { return hasSword(); }));
    const std::string pet = toText(Data::LoadedTable<PetTable>().getIds().front());
    EXPECT_EQ(answer("pet", {"add", pet, "2"}), "");
    EXPECT_TRUE(until([&] { return mine.petList.size() == 2; }));
    EXPECT_EQ(answer("pet", {"add", pet, "100"}), "");
    // A refusal changes nothing that could be waited for, so a fixed time passes before the
    // server's record is read.
    play.client.wait(0.5f);
    EXPECT_EQ(play.player.theirs().petList.size(), 2u) << "there is no room for so many";
    // The filter works here as an index from 0: "1" selects the second of the two pets, while "2"
    // lies beyond the list and gets the usage line.
    EXPECT_EQ(answer("pet", {"select", "1"}), "");
    EXPECT_TRUE(until([&] { return mine.team.selectedPetId == mine.petList[1]->Id; }));
    EXPECT_EQ(answer("pet", {"select", "2"}), "<USAGE>  pet select [filter]");
    const std::string vehicle = toText(Data::LoadedTable<VehicleTable>().getIds().front());
    EXPECT_EQ(answer("vehicle", {"add", vehicle}), "");
    EXPECT_TRUE(until([&] { return mine.vehicleList.size() == 1; }));
    EXPECT_EQ(answer("vehicle", {"remove", "", "nothing"}), "");
    play.client.wait(0.3f);
    EXPECT_EQ(mine.vehicleList.size(), 1u) << "a blank too many removes none";
    EXPECT_EQ(answer("vehicle", {"remove", vehicle}), "");
    EXPECT_TRUE(until([&] { return mine.vehicleList.empty(); }));
    EXPECT_EQ(play.player.theirs().vehicleList.size(), 0u);

    master.type("quest setmain 3");
    EXPECT_TRUE(until([&] { return mine.quest.mainQuestId() == 3; }));
    EXPECT_EQ(play.player.theirs().quest.mainQuestId(), 3);
    master.type("quest list");
    EXPECT_EQ(master.log()[5], "3 0 False");
    EXPECT_EQ(play.difference(), "");
}

// A reply may lack what it is about, or come when nobody plays any more.
TEST_F(CommandsTest, DoNoHarmWithoutRecordsOrCharacter) {
    auto& wire = play.game.server.wire;
    // These replies come without the records that were asked for: the vehicle and item results are
    // left as they are constructed, and the pet result has a list with one null in it. The
    // handlers on the client have to bear both.
    wire.answer<CheatVehicleAdd>(
        [](const auto& ask) { return std::make_shared<CheatVehicleAdd::Result>(&ask); });
    wire.answer<CheatPetAdd>([](const auto& ask) {
        auto reply = std::make_shared<CheatPetAdd::Result>(&ask);
        reply->info = {nullptr};
        return reply;
    });
    wire.answer<CheatItem>([](const auto& ask) { return std::make_shared<CheatItem::Result>(&ask); });
    const LogCapture errors(Logger::levelError);
    const auto ask = [&] {
        answer("vehicle", {"add", "x"});
        answer("pet", {"add", "x"});
        answer("item", {"add", "WornSword_A"});
        answer("server", {"reset.inftower"});
        answer("quest", {"init"});
        // This is the lowest 32-bit integer. It has no positive counterpart in that type, so code
        // that negates it would overflow.
        answer("FieldGuide", {"timeskip", "-2147483648"});
    };
    ask();
    play.client.frames(10);
    EXPECT_TRUE(mine.vehicleList.empty() && mine.petList.empty());
    ask();
    // The second round is asked while the character still exists, and the team is taken away
    // before the frames that bring the replies. The exchange keeps hold of the team, so that it
    // can be put back for the rest of the test. Without this order the commands themselves would
    // run without a team, and not only their replies.
    const auto team = std::exchange(Session::instance()->teamInfo, nullptr);
    play.client.frames(10);
    Session::instance()->teamInfo = team;
    EXPECT_EQ(errors.lines(), Lines());
}

TEST_F(CommandsTest, AnswerWhatTheyCannotDo) {
    // Each row gives a command, its arguments and the exact answer. The arguments must not be
    // empty, since the failure message below reads args[0]. An empty answer means that the command
    // was accepted without a word, not that it failed.
    const std::tuple<const char*, CommandArgs, const char*> cases[] = {
        {"vehicle", {"add"}, "<USAGE>  vehicle add [vehicleType]"},
        {"vehicle", {"remove"}, "<USAGE>  vehicle remove [filter]"},
        {"vehicle", {"fatigue"}, ""},
        {"pet", {"add"}, "<USAGE>  pet add [petType] [count]"},
        {"pet", {"select", "0"}, "<USAGE>  pet select [filter]"},
        {"item", {"add"}, "<USAGE>  item add [itemType] [count]"},
        {"item", {"remove", "1"}, ""},
        {"party", {"join"}, "invalid command"},
        {"fieldguide", {"timeskip"}, "<USAGE>  fieldguide timeskip 1"},
        {"fcm", {"reg"}, "invalid command"},
        {"fcm", {"GetToken"}, "GetTokenAsync "},
        {"log", {"on"}, "Unknown"},
        {"test", {"nothing"}, "invalid test name"},
        {"test", {"stop"}, ""},
        {"test", {"ToastMyWeapon"}, "toast"},
        {"inftowerspawn", {"1", "Wolf", "1", "1"}, "Command INFTOWERSPAWN not found."}};
    for (const auto& [command, args, expected] : cases) {
        EXPECT_EQ(answer(command, args), expected) << command << ' ' << args[0];
    }
    // These two mistakes leave the command as exceptions, not as an answer: a missing argument is
    // told apart from one that is no number.
    EXPECT_THROW(answer("kill", {}), ArgumentException);
    EXPECT_THROW(answer("move", {"1", "x"}), FormatException);
    // The usage line has to come instead of a request, so none of the add commands above may have
    // reached the server.
    EXPECT_TRUE(sent<CheatItem>().empty() && sent<CheatPetAdd>().empty() && sent<CheatVehicleAdd>().empty());
}

TEST_F(CommandsTest, SendWhatTheServerDecides) {
    // An unknown name is still sent, and the server has to decide about it: three commands make
    // three requests. The first name is found despite its capitals, and the number in the second
    // is not taken for an item type.
    for (const char* const each : {"SMALLHEALINGPOTION", "4397", "nothing"}) answer("item", {"add", each});
    ASSERT_EQ(sent<CheatItem>().size(), 3u);
    EXPECT_EQ(sent<CheatItem>()[0]->type, itemType("SmallHealingPotion"));
    EXPECT_EQ(sent<CheatItem>()[1]->type, ItemType::None) << "only names count";
    EXPECT_EQ(answer("PARTY", {"Create"}), "");
    EXPECT_EQ(answer("family", {"divorce"}), "");
    EXPECT_EQ(answer("server", {"Reset.Tickets"}), "req.sent");
    ASSERT_EQ(sent<CheatServerCommand>().size(), 1u);
    // The command goes out in small letters whatever was typed, and an argument that was left out
    // is sent as empty text.
    EXPECT_EQ(sent<CheatServerCommand>()[0]->cmd, "reset.tickets");
    EXPECT_EQ(sent<CheatServerCommand>()[0]->arg1, "");
    EXPECT_EQ(sent<PartyCreate>().size(), 1u);
    EXPECT_EQ(sent<CheatDivorce>().size(), 1u);
    EXPECT_EQ(master.log(), Lines{"reset.tickets done"});
}

// Otherwise clients would run ahead of the server's battles.
TEST_F(CommandsTest, SpeedUpBothSidesOfABattle) {
    // Tells how many ticks the client's battle is ahead of the server's, negative if it is behind.
    // Both battles are looked up at each call, so it also holds after travelling to another field.
    const auto lead = [&] {
        const BattleSimulation& theirs = play.player.there().battle->simulation;
        return play.world().simul().elapsedTicks() - theirs.elapsedTicks();
    };
    // The lead need not be zero, only constant. If the client is at tick 90 and the server at 100,
    // the lead is -10, and it must still be -10 after 60 frames; a side that ran at another pace
    // would change it.
    const auto keepsUp = [&] {
        const int64_t before = lead();
        play.client.frames(60);
        return lead() == before;
    };
    master.type("server timescale 5");
    EXPECT_TRUE(until([] { return FrameLoop::timeScale == 5; }));
    EXPECT_TRUE(keepsUp());
    play.travel("Village");
    EXPECT_EQ(FrameLoop::timeScale, 5) << "also where he goes";
    EXPECT_TRUE(keepsUp());
}

// No wait would ever end.
TEST(TimeScaleCommand, TakesOnlyFiniteNumbersFromZeroOn) {
    const LogCapture errors(Logger::levelError);
    // Gives back the scale that the command has set and puts 1 in its place, so the cases don't
    // influence each other. When the command throws, the exchange is not reached, and the loop
    // below can see that the scale was left alone.
    const auto set = [](const char* scale) {
        ConsoleCommands::doExecuteCommand("TEST", {"TimeScale", scale});
        return std::exchange(FrameLoop::timeScale, 1.0f);
    };
    EXPECT_EQ(set("2"), 2);
    EXPECT_EQ(set("0"), 0);
    for (const char* const each : {"nan", "NaN", "inf", "-Infinity", "-1", "x", ""}) {
        EXPECT_THROW(set(each), InvalidOperationException) << each;
        EXPECT_EQ(FrameLoop::timeScale, 1) << each;
    }
    // One error for each of the seven refused texts; the two accepted numbers log none.
    EXPECT_EQ(errors.lines().size(), 7u);
}

} // namespace
} // namespace game
