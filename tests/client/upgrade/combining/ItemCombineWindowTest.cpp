/*
 * Plays the combining of stones through the window against a server, then compares the client's
 * bag and gold with the server's. A test gives stacks to the player, opens the window, chooses by
 * auto-select or onSelected, and confirms. The request goes out when the working effect ends, and
 * the answer leads to a result, a failure panel or a toast. Some tests delay or replace the
 * answer, and the last one sends its requests straight to the server.
 */
#include "client/upgrade/combining/ItemCombineWindow.h"

#include <gmock/gmock.h>

#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "data/craft/ItemCombineTable.h"
#include "data/items/ItemTable.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Input.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

constexpr const char *whetstone = "StrengthenStone_Weapon_01", *armourStone = "StrengthenStone_Cloth_01";

class ItemCombineWindowTest : public PlayedBag {
protected:
    // Fixed amounts keep the later counts exact. The chance is set back to 1 here because the
    // table is shared, and a test may have left it at 0.
    void SetUp() override {
        for (TeamInfo* each : bothSides(player)) {
            each->team.gold = 10'000;
            each->inventory.setMaterial(itemNumber(whetstone), 0); // a beginner has one
        }
        setChance(1);
    }
    static void setChance(float chance) {
        for (const ItemCombineData* const each : Data::ItemCombineTable()->GetAll()) {
            changeable(*each).probability = chance;
        }
    }
    ItemCombineWindow& open() {
        auto* const window = WindowManager::open<ItemCombineWindow>();
        client.frames(3);
        return *window;
    }
    static int32_t owned(const char* thing) { return mine().inventory.countMaterial(itemNumber(thing)); }
    // A choice made by hand, without a look at the bag, so it may hold more than the player owns
    // or even a negative number.
    static std::shared_ptr<MaterialSchema> some(const char* thing, int32_t num) {
        return std::make_shared<MaterialSchema>(0, itemNumber(thing), num);
    }
    // Returns when a modal is up or the time is over and does not tell which, so the caller checks
    // what is shown. A run that ends in a toast alone would use up the whole time here.
    void work(ItemCombineWindow& window) {
        click(window.btnConfirm);
        client.until([&] { return Modal::instance()->isModalActive(); }, 6);
    }
};

// Two stones and 50 gold make one try, so three stones give one try and one stone is left. The
// pelts are there to be passed over by the selection.
TEST_F(ItemCombineWindowTest, StonesBecomeBetterOnes) {
    giveStack(whetstone, 3);
    giveStack("WolfPelt", 9);
    ItemCombineWindow& window = open();
    EXPECT_EQ(window.itemSelect->getFullResMaterials().size(), 1u) << "only what the recipe takes";
    click(window.btnConfirm);
    EXPECT_EQ(toast(), textOf("toasts", "combine.insufficient_materials"));
    click(window.Btn_AutoSelect);
    EXPECT_EQ(window.tries(), 1);
    work(window);
    EXPECT_TRUE(window.resultRoot->active());
    EXPECT_EQ(owned("FineWhetstone") + owned("FineArmourStone"), 3);
    EXPECT_EQ(owned(whetstone), 1) << "the odd one is left over";
    EXPECT_EQ(mine().team.gold, 9'950);
    EXPECT_EQ(player.theirs().team.gold, 9'950);
    EXPECT_TRUE(agrees());
    click(window.Btn_CloseResult);
    EXPECT_FALSE(Modal::instance()->isModalActive());
    EXPECT_EQ(window.GetMaterialCount(), 0);
}

// The result would show an empty tile.
TEST_F(ItemCombineWindowTest, WhatFindsNoRoomComesByMail) {
    auto& limits = changeable(*Data::GameParameters());
    limits.MaxTempInventory = limits.MaxCraftInventory = 0;
    for (TeamInfo* const each : bothSides(player)) each->team.maxInventory = -1000;
    giveStack(whetstone, 3);
    ItemCombineWindow& window = open();
    click(window.Btn_AutoSelect);
    click(window.btnConfirm);
    client.until([] { return toast() != ""; }, 6);
    EXPECT_EQ(toast(), "You have no room for that. It comes by mail.");
    EXPECT_FALSE(Modal::instance()->isModalActive());
}

TEST_F(ItemCombineWindowTest, SeveralTriesShowAllThatTheyBring) {
    giveStack(whetstone, 5);
    giveStack(armourStone, 5);
    giveStack("Pray_MoreTime_1", 6);
    ItemCombineWindow& window = open();
    click(window.Btn_AutoSelect);
    click(window.boostItem);
    // Owned against needed: 5 + 5 stones make 5 tries at one candle each, so one of the 6 is left.
    EXPECT_EQ(window.boostItemNum->text, "6 / 5");
    work(window);
    EXPECT_TRUE(window.multiResultObj->active());
    EXPECT_EQ(owned("Pray_MoreTime_1"), 1);
    EXPECT_TRUE(agrees());

    // Second round: two new stones make one try, which must fail at a chance of 0 and still use up
    // the stones.
    setChance(0);
    giveStack(whetstone, 2);
    Modal::instance()->Close();
    click(window.boostItem); // off
    click(window.Btn_AutoSelect);
    work(window);
    EXPECT_TRUE(window.failedRoot->active());
    EXPECT_EQ(owned(whetstone), 0);
    EXPECT_TRUE(agrees());
}

// Nothing is on the wire right after the confirming click, because the request waits for the
// effect. A tap ends the effect early, and the request must then go out exactly once.
TEST_F(ItemCombineWindowTest, ATapSkipsTheEffect) {
    giveStack(whetstone, 2);
    ItemCombineWindow& window = open();
    click(window.Btn_AutoSelect);
    click(window.btnConfirm);
    EXPECT_TRUE(window.itemCombineEff->activeSelf());
    const auto asked = [this] { return game.server.wire.all<NetMsg::CombineItem>().size(); };
    EXPECT_EQ(asked(), 0u);
    Input::press(Key::pointer);
    client.frames(4);
    Input::release(Key::pointer);
    EXPECT_EQ(asked(), 1u);
    EXPECT_FALSE(window.itemCombineTouchBlock->activeSelf());
}

// 60 + 41 is 101, one over the limit of 100, so the latest choice is cut from 41 to 40.
TEST_F(ItemCombineWindowTest, ThereIsAMostOfKindsAndOfTries) {
    ItemCombineWindow& window = open();
    window.onSelected(some(whetstone, 60));
    window.onSelected(some(armourStone, 41));
    EXPECT_EQ(toast(), textOf("toasts", "combine.maxtrycount", {100}));
    EXPECT_EQ(window.GetMaterialCount(), 100);
    EXPECT_EQ(window.GetMaterials()[1]->num, 40) << "from the last ones";
    // INT32_MAX and the 40 armour stones together do not fit into 32 bits, so the total must not
    // wrap round. The excess goes from the end again: the armour stones drop out and 100
    // whetstones stay.
    window.onSelected(some(whetstone, INT32_MAX));
    EXPECT_EQ(window.GetMaterialCount(), 100);
    EXPECT_EQ(window.GetMaterials().size(), 1u);
    window.MaxMaterialType = 1;
    Toast::SkipToast();
    window.onSelected(some("StrengthenStone_Acc_01", 1));
    EXPECT_EQ(toast(), textOf("toasts", "combine.maxitemtype", {1}));
    EXPECT_EQ(window.GetMaterials().size(), 1u);
}

// Ten stones are five tries when chosen. Six vanish on both sides, so the refresh must cut the
// choice to the four that are left, which is two tries.
TEST_F(ItemCombineWindowTest, GoesOnWithWhatIsLeftByNow) {
    giveStack(whetstone, 10);
    ItemCombineWindow& window = open();
    click(window.Btn_AutoSelect);
    for (TeamInfo* each : bothSides(player)) each->inventory.takeMaterial(itemNumber(whetstone), 6);
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_EQ(window.tries(), 2);
    work(window);
    EXPECT_EQ(owned(whetstone), 0);
    EXPECT_TRUE(agrees());
}

// Candles are charged by what was asked, not by what is chosen when the answer comes. The request
// holds 2 stones, one try, and leaves 5 candles; counting the later choice of 4 stones would leave
// 4.
TEST_F(ItemCombineWindowTest, WhatIsChosenBeforeALateAnswerCostsNothing) {
    giveStack(whetstone, 8);
    giveStack("Pray_MoreTime_1", 6);
    ItemCombineWindow& window = open();
    window.onSelected(some(whetstone, 2));
    click(window.boostItem);
    game.server.wire.lag = 20;
    click(window.btnConfirm);
    client.until([this] { return !game.server.wire.all<NetMsg::CombineItem>().empty(); }, 6);
    window.onSelected(some(whetstone, 4));
    client.frames(40);
    EXPECT_EQ(owned("Pray_MoreTime_1"), 5);
    EXPECT_TRUE(agrees());
}

// The first answer comes while he watches the second work, for which he would pay, too.
TEST_F(ItemCombineWindowTest, ALateAnswerIsNoReasonToCombineTwice) {
    giveStack(whetstone, 8);
    ItemCombineWindow& window = open();
    window.onSelected(some(whetstone, 2));
    // Has to outlast the 5.5 seconds below, after which the window takes a click again although
    // the answer is still under way.
    game.server.wire.lag = 210; // frames
    click(window.btnConfirm);
    const auto asked = [this] { return game.server.wire.all<NetMsg::CombineItem>().size(); };
    ASSERT_TRUE(client.until([&] { return asked() == 1; }, 6));
    client.wait(5.5f);
    click(window.btnConfirm);
    EXPECT_EQ(toast(), "The last answer is still on its way.");
    client.wait(15);
    EXPECT_EQ(asked(), 1u);
}

// A try need not bring a material.
TEST_F(ItemCombineWindowTest, AnyFirstThingIsShown) {
    const struct {
        void (*give)(RewardInfo& reward);
        const char* name;
    } cases[] = {
        {[](RewardInfo& reward) { reward.items.edit().push_back(makeItem("CopperRing", 5)); }, "Copper ring"},
        {[](RewardInfo& reward) { reward.points.edit().Add(RewardType::Gold, 5); }, "Gold"}};
    for (const auto& [give, name] : cases) {
        giveStack(whetstone, 2);
        ItemCombineWindow& window = open();
        // Stands in for the server's own answer. It copies give because it runs later, and reports
        // the asked stones as removed so that the client's are used up before the next case. It
        // leaves the server's bag alone, so agrees() is not asked here.
        game.server.wire.answer<NetMsg::CombineItem>([give](const NetMsg::CombineItem& ask) {
            const auto reply = std::make_shared<NetMsg::CombineItem::Result>(&ask);
            reply->removed = ask.materials;
            reply->reward = std::make_shared<RewardInfo>();
            give(*reply->reward);
            return reply;
        });
        click(window.Btn_AutoSelect);
        work(window);
        EXPECT_THAT(window.resultName->text, testing::HasSubstr(name));
        Modal::instance()->Close();
    }
}

// Whatever the client thought that there was, what is made comes.
TEST_F(ItemCombineWindowTest, AWrongCountOfMaterialsCostsNoReward) {
    const LogCapture log(Logger::levelError);
    giveStack(whetstone, 2);
    ItemCombineWindow& window = open();
    game.server.wire.answer<NetMsg::CombineItem>([](const NetMsg::CombineItem& ask) {
        const auto reply = std::make_shared<NetMsg::CombineItem::Result>(&ask);
        // Four stones are said to be gone where the client has two. That may cost one logged
        // error, but not the reward.
        reply->removed = {some(whetstone, 4)};
        reply->reward = std::make_shared<RewardInfo>();
        reply->reward->materials.edit().push_back(some("FineWhetstone", 1));
        return reply;
    });
    click(window.Btn_AutoSelect);
    work(window);
    EXPECT_EQ(owned("FineWhetstone"), 1);
    EXPECT_EQ(log.lines().size(), 1u);
}

TEST_F(ItemCombineWindowTest, TheServerKeepsTheRules) {
    giveStack(whetstone, 200);
    giveStack("WolfPelt", 9);
    const auto refused = [this](const char* recipe, List<std::shared_ptr<MaterialSchema>> materials,
                                bool boost = false) {
        NetMsg::CombineItem unfair;
        unfair.combineId = recipe;
        unfair.materials = std::move(materials);
        unfair.useBoost = boost;
        return player.refused(unfair) == "item.cannotcombine";
    };
    EXPECT_TRUE(refused("Nothing", {some(whetstone, 2)}));
    EXPECT_TRUE(refused("Stones", {}));
    EXPECT_TRUE(refused("Stones", {some(whetstone, 1)}));
    // 102 is even and below the 200 owned, so it is the limit of 100 that refuses it.
    EXPECT_TRUE(refused("Stones", {some(whetstone, 102)}));
    // Adds up to 2, a fair total, so each count has to be checked by itself.
    EXPECT_TRUE(refused("Stones", {some(whetstone, 4), some(whetstone, -2)}));
    EXPECT_TRUE(refused("Stones", {some("WolfPelt", 2)}));
    EXPECT_TRUE(refused("Stones", {some(armourStone, 2)})) << "he has none";
    EXPECT_TRUE(refused("Stones", {some(whetstone, 2)}, true)) << "nor candles";
    // Two tries cost 100, one more than he has. One try costs 50 and passes, which also shows that
    // the refusals above were not due to the form of the request.
    player.theirs().team.gold = 99;
    EXPECT_TRUE(refused("Stones", {some(whetstone, 4)}));
    EXPECT_FALSE(refused("Stones", {some(whetstone, 2)}));
}

} // namespace
} // namespace game
