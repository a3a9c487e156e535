/*
 * Checks that one cheat command lifts a character to the state of the end of the game, and that
 * the command carries on when the server refuses a part of it. The fixture joins a test client to
 * a test game, and jump() runs the command and waits until the client's own team record shows the
 * result. The tests then compare that record with the game data, and the messages on the wire with
 * what should have been asked.
 */
#include "client/tools/cheats/ConsoleMenuJumpingChr.h"

#include <gmock/gmock.h>

#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "messages/inventory/ItemCheats.h"
#include "records/team/items/ItemSchema.h"
#include "server/GameServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/TestConsole.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::Contains;
using testing::HasSubstr;

class JumpingChr : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    const DeveloperServer developers;
    TestPlayer player{game, "Hunter", "Crusader"};
    const TestConsole master;
    TeamInfo& mine = *player.team;

    // A selected vehicle is the sign that the run has got through, so a run that selects none
    // fails here. The wait after it gives replies that are still under way time to arrive.
    void jump() {
        ConsoleMenuJumpingChr::Cheat_CustomItemGroup();
        EXPECT_TRUE(client.until([&] { return mine.team.selectedVehicleId != 0; }, 60));
        client.wait(1);
    }
    std::shared_ptr<ItemSchema> weapon() const {
        return mine.inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    }
};

TEST_F(JumpingChr, ComesToTheEndOfTheGame) {
    jump();
    EXPECT_EQ(mine.level(), Data::GetMaxLevel());
    EXPECT_EQ(mine.getPoint(RewardType::Gold), 50'000'000);
    EXPECT_EQ(mine.getPoint(RewardType::SkyLight), 50'000);
    ASSERT_TRUE(weapon());
    EXPECT_EQ(weapon()->strengthen, 15);
    EXPECT_NE(mine.team.selectedPetId, 0u);
    for (const CollectionData* const each : Data::LoadedTable<CollectionTable>().GetAll()) {
        EXPECT_TRUE(mine.collection.IsCollected(each->id)) << each->id;
    }
    EXPECT_EQ(player.theirs().level(), mine.level());

    // The wire keeps earlier messages too, so both counts are taken before the second run and only
    // a difference would show a new request. The item list is sent again nevertheless, but empty.
    const std::size_t points = game.server.wire.all<CheatPoint>().size(), pets = mine.petList.size();
    ConsoleMenuJumpingChr::Cheat_CustomItemGroup();
    client.wait(5);
    EXPECT_EQ(game.server.wire.all<CheatPoint>().size(), points) << "it has all that already";
    EXPECT_TRUE(game.server.wire.all<CheatItemList>().back()->cheatItemList->empty());
    EXPECT_EQ(mine.petList.size(), pets);
}

TEST_F(JumpingChr, PassesOverWhatTheServerRefuses) {
    const LogCapture log;
    // The refusal must be in place before jump(), which still expects a vehicle at the end: the
    // steps after the refused one have to run.
    game.server.wire.answer<CheatPoint>(
        [](const CheatPoint& ask) { return refusal(&ask, "command.unknown"); });
    jump();
    EXPECT_EQ(mine.level(), 1);
    EXPECT_THAT(log.lines(), Contains(HasSubstr("CheatPoint was passed over")));
}

} // namespace
} // namespace game
