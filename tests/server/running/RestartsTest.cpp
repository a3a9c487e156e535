// What the server's end has interrupted goes on at its next start.
#include <gmock/gmock.h>

#include "battle/monsters/Monster.h"
#include "client/net/SyncedClock.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/eventshop/EventShop.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/inventory/OpenBox.h"
#include "records/team/items/ItemSchema.h"
#include "server/Chore.h"
#include "server/Player.h"
#include "server/subjects/DiceRolls.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/Market.h"
#include "state/market/Trading.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/steps/FoundGuild.h"
#include "tests/support/steps/OpenRaid.h"
#include "tests/support/steps/Pedlar.h"

namespace game {
namespace {

using namespace NetMsg;

// Here the game is no member. Each test starts one, lets its block end and starts the next in the
// same folder, so the second server knows only what the first has saved. The test's clock belongs
// to the engine's side and goes on between them.
class Restarts : public testing::Test {
protected:
    const TestEngine engine;
    const TempFolder folder;
};

TEST_F(Restarts, DiceAreRolledForWhatWasWon) {
    const auto stones = [](const TestPlayer& player) {
        return player.theirs().inventory.countMaterial(itemNumber("PowerStone"));
    };
    int32_t before = 0;
    {
        TestGame game(folder.path);
        const TestHero ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
        // The stones of both are added up before the dice are offered. Who wins is chance, but the
        // sum must grow by two in any case, and neither twice nor not at all.
        before = stones(ann) + stones(bob);
        DiceRolls::start({&ann.there(), &bob.there()}, "Dice_Ogre");
    }
    TestGame game(folder.path);
    TestHero ann(game, "Ann", "Crusader", 9, 1);
    Heard<DiceStartNotify> offered(ann.client);
    TestHero bob(game, "Bob", "Crusader", 9, 2);
    Heard<DiceResultNotify> ends(ann.client);
    DiceRollReq roll;
    roll.diceId = 1;
    // Both answer the roll that the first server had offered. The second one has to know it under
    // the same number, or no result would come and the wait would fail.
    for (TestHero* const each : {&ann, &bob}) NetMsgExtension::Request(roll, each->client);
    ASSERT_TRUE(TestHero::play([&] { return !ends.all.empty(); }, 3));
    EXPECT_EQ(stones(ann) + stones(bob), before + 2);
}

// Its guild has paid for it, and may not open another one for hours.
TEST_F(Restarts, ARaidGoesOn) {
    {
        TestGame game(folder.path);
        TestHero ann(game, "Ann", "Crusader", 9, 1);
        ann.theirs().team.gold = 500;
        foundGuild(ann, "Owls");
        openRaid(ann);
        Guild& owls = *guilds.of(game.server).find("Owls");
        // Announces the change before the record is touched, so that the altered time is saved
        // with the guild. Without it the next server might read the raid as it was.
        guilds.of(game.server).willChange(owls);
        owls.raids.at(0)->created -= 3000; // the server is off for so long
    }
    TestGame game(folder.path);
    const TestHero ann(game, "Ann", "Crusader", 9, 1);
    TestEngine::frames(Chore::onceInSecond);
    // In the test of the wrong clock a raid has failed after 1300 seconds. Here 3000 have gone by
    // and it is still active, as the time in which no server ran does not count against the guild.
    EXPECT_TRUE(guilds.of(game.server).find("Owls")->raids.at(0)->isActive());
}

// The server would end with each member who tries.
TEST_F(Restarts, NobodyEntersARaidWhoseFieldIsGone) {
    // Stands outside the block because the request outlives the first server. It is sent to the
    // second one, which has the same raid from the folder.
    EnterGuildRaidBattle enter;
    {
        TestGame game(folder.path);
        TestHero ann(game, "Ann", "Crusader", 9, 1);
        ann.theirs().team.gold = 500;
        foundGuild(ann, "Owls");
        enter = openRaid(ann);
    }
    TestGame game(folder.path);
    // Takes the field out of the tables only after the raid was opened and saved, as when new
    // tables come with a restart. The record still points to it, so entering has to look it up and
    // refuse when it is missing.
    changeable(*Data::FieldTable()).Remove(std::string("GuildLair"));
    TestHero ann(game, "Ann", "Crusader", 9, 1);
    EXPECT_EQ(ann.refused(enter), "field.notfound");
}

// The clock was ahead by weeks. The guild could open no other raid for as long, and nobody could buy the
// sword.
TEST_F(Restarts, NothingWaitsForATimeThatWasWrong) {
    {
        TestGame game(folder.path);
        skipDays(40);
        TestHero ann(game, "Ann", "Crusader", 9, 1);
        ann.theirs().team.gold = 500;
        foundGuild(ann, "Owls");
        TestEngine::frames(Chore::onceInSecond); // the server has just begun
        openRaid(ann);
        skipSeconds(1300);
        TestEngine::frames(Chore::onceInSecond); // it has failed
        Market::of(game.server)
            .add(std::make_shared<ExchangeSchema>(0, ann.team->Id()), makeItem("FineSword_A", 901));
        // The clock goes back while the first server still runs, so what it saves at its end holds
        // dates about 40 days ahead. The next start has to notice these and bring them back.
        SyncedClock::instance()->ClearTestTick();
    }
    TestGame game(folder.path);
    const TestHero ann(game, "Ann", "Crusader", 9, 1);
    TestEngine::frames(Chore::onceInSecond);
    const auto& raid = guilds.of(game.server).find("Owls")->raids.at(0);
    // Neither of the two may hold. The raid has failed, and its waiting time, counted from the
    // wrong date, would otherwise last for weeks.
    EXPECT_FALSE(raid->isActive() || raid->isInCooltime());
    const auto& offers = Market::of(game.server).offers;
    // Looks for the offer by its seller, as the market may hold others besides hers.
    const auto own =
        std::ranges::find(offers, ann.team->Id(), [](const auto& each) { return each->row->teamId; });
    ASSERT_NE(own, offers.end());
    // Asks whether the sword is for sale 3600 seconds from now. With the date it was offered
    // under, that would still be weeks too early.
    EXPECT_TRUE(Trading::isOnSale(*(*own)->row, TimeUtil::GetCurrentUSec() + 3600));
}

// Players would keep the bag full, and reject what a box brings by each restart.
TEST_F(Restarts, ABoxBringsWhatHadNoRoomBefore) {
    // Makes the box hold exactly one thing, with one possible outcome, and opens it. The result is
    // the type that came out, or 0 when nothing did.
    const auto open = [](TestPlayer& player, const char* contents) {
        auto& row = changeable(*Data::RewardTable()->Get("Box_Starter"));
        row.pickType = RewardPickType::PickOneForAll;
        row.items.resize(1);
        row.items[0].itemType = itemType(contents);
        row.items[0].prob = 1;
        row.items[0].min = row.items[0].max = 1;
        OpenBox request;
        request.itemBoxList.edit().push_back(std::make_shared<OpenBox::ItemBox>());
        request.itemBoxList->front()->boxId = itemNumber("StarterBox");
        request.itemBoxList->front()->count = 1;
        const auto reply = player.ask(request);
        return reply.reward->items.empty() ? 0 : reply.reward->items[0]->type;
    };
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 9, 1);
        for (TeamInfo* const each : bothSides(ann)) {
            // The box goes in before the swords, which then take all the room that is left. It is
            // given only once, so the opening that fails must leave it in the bag for the second
            // server. Client and server are filled alike, so that they agree on what is there.
            each->inventory.addMaterial(itemNumber("StarterBox"), 1);
            for (uint64_t id = 7000; each->getEmptyInventoryCount() > 0; ++id)
                each->inventory.addItem(makeItem("WornSword_C", id));
        }
        EXPECT_EQ(open(ann, "FineSword_C"), 0);
    }
    TestGame game(folder.path);
    TestPlayer ann(game, "Ann", "Crusader", 9, 1);
    for (TeamInfo* const each : bothSides(ann)) each->inventory.removeItem(7000);
    // The box is now said to hold FineSword_B, yet FineSword_C comes out. That was drawn before
    // the restart and had no room; removing sword 7000 has made a place for it.
    EXPECT_EQ(open(ann, "FineSword_B"), itemNumber("FineSword_C"));
}

TEST_F(Restarts, ThePedlarHasTheSameGoods) {
    // Each call is a whole life of a server: start, skip, look for the pedlar and read his shop.
    // An empty result means that he was not near within the time given. The skips add up over the
    // calls, so the later three look about 400, 1000 and 3300 seconds after the first.
    const auto goods = [&](int64_t secondsLater) {
        TestGame game(folder.path);
        TestHero ann(game, "Ann", "Crusader", 9, 1);
        skipSeconds(secondsLater);
        std::vector<std::string> all;
        if (!TestHero::play([&] { return pedlarNear(ann.there()); }, 10)) return all;
        EventShop_Enter enter;
        enter.shopID = *pedlarNear(ann.there())->ID();
        ann.there().unit()->setPos({30.5f, 0, 15.5f});
        for (const auto& each : ann.ask(enter).shopItems) all.push_back(each.storeId);
        return all;
    };
    goods(0); // he is on his way
    const auto first = goods(400);
    // Needed before the comparison, since two empty lists would also be equal.
    EXPECT_FALSE(first.empty());
    EXPECT_EQ(goods(600), first);
    EXPECT_TRUE(goods(2300).empty()) << "he has gone";
}

} // namespace
} // namespace game
