/*
 * Buys from a store window as a player does, by tapping its tiles, and checks the message, the
 * goods and the money on client and server. The fixture opens a plain window for one store menu
 * and gives both sides 1000 gold. Other tests change the team, the purchase record or the store's
 * locks and look at which tiles remain, or call the helper directly with prices and replies that
 * are hard to reach by tapping.
 */
#include "client/store/rules/StoreHelper.h"

#include "client/app/modules/ModuleManager.h"
#include "client/net/stores/IMarket.h"
#include "client/store/results/StoreResultWindow.h"
#include "records/cash/UserPurchaseInfo.h"
#include "server/Player.h"
#include "server/subjects/store/StoreLocks.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/StallWindow.h"

namespace game {

AUTHORED(StallWindow, WidgetWindow, rows<StoreListItem>(grid))

namespace {

// Answers for the platform alone and leaves the rest to IMarket.
struct Market : IMarket {
    Platform marketPlatform() override { return Platform::Android; }
};

class StoreHelperTest : public PlayedBag {
protected:
    StoreHelperTest() {
        client.texts.set("windownames", "StallWindow", "Stall");
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<StoreLockManager>());
        for (TeamInfo* each : bothSides(player)) each->team.gold = 1000;
    }
    StallWindow& open(StoreMenuCategory menu) {
        auto* const window = WindowManager::open<StallWindow>(false, std::vector{menu});
        // The tiles have to be there before a test looks for them.
        client.frames(2);
        return *window;
    }
    void buy(const StallWindow& window, std::string_view id) {
        StoreListItem* const cell = window.tile(id);
        // Leaves this helper without clicking a missing tile, but the test that called it goes on.
        ASSERT_TRUE(cell) << id;
        click(cell);
    }
    int32_t count(const char* thing) { return mine().inventory.countMaterial(itemNumber(thing)); }
};

TEST_F(StoreHelperTest, SellsWhatIsTapped) {
    const StallWindow& stall = open(StoreMenuCategory::Consumption);
    buy(stall, "HealingPotions");
    EXPECT_EQ(toast(), "Bought: <color=#ffffff>Healing potion</color> x10");
    EXPECT_EQ(count("HealingPotion"), 10);
    // Ten potions cost 360 of the 1000 gold.
    EXPECT_EQ(mine().team.gold, 640);
    buy(stall, "WarpPoints");
    EXPECT_EQ(toast(), "You got 10 Warp points.");
    EXPECT_EQ(mine().team.warppoint, player.theirs().team.warppoint);
    // Lowered on both sides, or the two teams would no longer agree at the end.
    mine().team.gold = player.theirs().team.gold = 100;
    buy(stall, "ScrollOfOblivion");
    EXPECT_TRUE(MessageWindow::isMessageWindowActive()) << "the way to more gold";
    EXPECT_EQ(count("Ticket_ResetSkillpoints"), 0);
    EXPECT_TRUE(agrees());
}

TEST_F(StoreHelperTest, SellsCrystalsForGoldAndBack) {
    mine().team.gold = player.theirs().team.gold = 1500;
    buy(open(StoreMenuCategory::Crystal), "Crystals5");
    EXPECT_EQ(toast(), "You got 5 Crystals.");
    for (TeamInfo* each : bothSides(player)) {
        EXPECT_EQ(each->getPoint(RewardType::Crystal), 5);
        EXPECT_EQ(each->team.gold, 0);
        // Added after that side's check, and to both sides alike, so that the purse can be paid
        // for. Afterwards 2 crystals must be left.
        each->cashInfo.Add(Platform::Free, 7);
    }
    buy(open(StoreMenuCategory::Gold), "PurseOfGold");
    for (const TeamInfo* each : bothSides(player)) {
        EXPECT_EQ(each->getPoint(RewardType::Crystal), 2);
        EXPECT_EQ(each->team.gold, 1000);
    }
}

// The gold comes all the same, not only after the next sign-in.
TEST_F(StoreHelperTest, WhatTheBagLacksHoldsUpNothing) {
    giveStack("WolfPelt", 30);
    // Taken from the client alone: it has 4 pelts left while the server still counts 30, so the
    // server sells what the client could not fully pay.
    mine().inventory.takeMaterial(itemNumber("WolfPelt"), 26);
    const StallWindow& stall = open(StoreMenuCategory::Gold);
    buy(stall, "HuntersPurse");
    EXPECT_EQ(mine().team.gold, 1500);
    // The client gives up the pelts it has and stops at zero.
    EXPECT_EQ(count("WolfPelt"), 0);
    EXPECT_EQ(stall.tile("HuntersPurse")->tmp_purchase->text, "2 left this week");
    for (int i = 0; i < 3; ++i) buy(stall, "HuntersPurse"); // one too many
    // Of four taps three are sold, at 500 gold each: 1000 + 3 x 500 = 2500.
    EXPECT_EQ(player.theirs().team.gold, 2500);
    EXPECT_EQ(stall.tile("HuntersPurse")->tmp_purchase->text, "Sold out this week");
    EXPECT_TRUE(stall.tile("HuntersPurse")->tmp_resetRemain->text.ends_with(" until more come"));
}

TEST_F(StoreHelperTest, ListsWhatThePlayerCanBuy) {
    // Not used by name, but it has to live as long as the windows that list the goods.
    const Market market;
    StallWindow& stall = open(StoreMenuCategory::Package);
    EXPECT_TRUE(stall.tile("StarterPack"));
    EXPECT_FALSE(stall.tile("AdventurerPack")) << "comes after the other";
    Session::instance()->userPurchaseInfo = std::make_shared<UserPurchaseInfo>();
    const auto& table = Data::LoadedTable<StoreTable>();
    // Enters one purchase of the StarterPack directly, without buying it. That hides this pack and
    // brings up the one that follows it.
    StoreTable::UpdateRestrict(*table.Get("StarterPack"), 1, TimeUtil::GetCurrentUSec(), mine(),
                               *Session::instance()->userPurchaseInfo, {}, {});
    stall.InvalidateNow();
    EXPECT_FALSE(stall.tile("StarterPack"));
    EXPECT_TRUE(stall.tile("AdventurerPack"));
    buy(stall, "TravelKit");
    EXPECT_TRUE(WindowManager::isOpened<StoreResultWindow>());

    StallWindow& clothes = open(StoreMenuCategory::Costume);
    EXPECT_TRUE(clothes.tile("DarkWings"));
    // Too low a level for the DarkWings, which were listed before.
    mine().team.level = 9;
    // The two kinds of lock differ: 1 removes the tile, while 2 keeps it and says that it is not
    // for sale.
    lockInStore(game.server, "Lanterns", 1);
    lockInStore(game.server, "Wings", 2);
    // Gives the locks time to reach the client before the list is drawn again.
    client.wait(0.3f);
    clothes.InvalidateNow();
    EXPECT_FALSE(clothes.tile("DarkWings") || clothes.tile("Lanterns"));
    EXPECT_EQ(clothes.tile("Wings")->tmp_purchase->text, "Not for sale now");
}

// In 32 bits three of them would cost 1,705,032,704.
TEST_F(StoreHelperTest, LargePricesAreNoBargain) {
    StorePriceInfo price;
    price.paymentType = RewardType::Gold;
    price.price = 2'000'000'000;
    // Less than the true cost of 6,000,000,000 but more than the wrapped one, so a sum in 32 bits
    // would let the purchase pass.
    mine().team.gold = 1'800'000'000;
    EXPECT_EQ(StoreHelper::check(price, 3), BuyItemResultType::InsufficientGold);
    // Exactly the cost, which must be enough.
    mine().team.gold = 6'000'000'000;
    EXPECT_EQ(StoreHelper::check(price, 3), BuyItemResultType::Ok);
}

TEST_F(StoreHelperTest, RepliesMayLackAnything) {
    NetMsg::BuyItem::Result reply;
    reply.storeId = "HealingPotions";
    // Has no reward to name, so the message stays general.
    StoreHelper::onBuyResult(reply);
    EXPECT_EQ(toast(), "Bought!");
    reply.mailSentTarget = Session::teamId();
    StoreHelper::onBuyResult(reply);
    EXPECT_EQ(toast(), "Bought!\n(It is in your mailbox)");
    reply.reward = std::make_shared<RewardInfo>();
    // An entry may be null, and it must be passed over without changing the message.
    reply.reward->items = {nullptr};
    StoreHelper::onBuyResult(reply);
    EXPECT_EQ(toast(), "Bought!\n(It is in your mailbox)");
    // The reward and the mail target are still set, but a failed result must win over both.
    reply.result = BuyItemResultType::Wait;
    StoreHelper::onBuyResult(reply);
    EXPECT_EQ(toast(), "That could not be bought. (25)");
}

} // namespace
} // namespace game
