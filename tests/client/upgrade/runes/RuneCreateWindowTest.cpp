/*
 * Plays the making of a rune out of stones, from the detail window to wearing it. The fixture has
 * the main UI at hand, which holds the item selection that the windows use, and gives both sides
 * 500 gold, enough for one rune. Two tests tap twice, with the second tap before or just after the
 * answer, and see that only one rune is made. Others send requests straight to the server or look
 * at the window for upgrades.
 */
#include "client/upgrade/runes/RuneCreateWindow.h"

#include "client/hud/MainUI.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/runes/RuneUpgradeWindow.h"
#include "data/items/ItemSlotType.h"
#include "messages/growth/OldGrowth.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/MakeDetails.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

class RuneWindows : public PlayedBag {
protected:
    const Ref<MainUI> hud = Templates::make<MainUI>("Ui/MainUI", nullptr);

    void SetUp() override {
        for (TeamInfo* each : bothSides(player)) each->team.gold = 500;
    }
};

TEST_F(RuneWindows, ARuneIsMadeOfStonesAndPutOn) {
    const auto stones = giveStack("RuneStone_Might", 4);
    giveStack("SmallHealingPotion", 5);
    auto& details = makeDetails();
    details.ShowRow(stones);
    click(details.Btn_CreateRune);
    auto* const window = WindowManager::get<RuneCreateWindow>(false);
    ASSERT_TRUE(window && window->isActive());
    EXPECT_EQ(window->select->getFullResMaterials(), Inventory::Materials{stones}) << "no potions";
    EXPECT_EQ(window->filter(*stones), 4);
    click(window->select->grid->getFirst()->get<Button>());
    EXPECT_EQ(window->result->itemType(), itemType("RuneOfMight"));
    // Four stones are there and three are needed. One rune leaves 4 - 3 = 1 stone and 500 - 300 =
    // 200 gold, and the window must show both sides the same result.
    EXPECT_EQ(window->stones->text, "4 / 3");
    click(window->btn);
    EXPECT_EQ(stones->num, 1);
    EXPECT_EQ(player.team->team.gold, 200);
    EXPECT_TRUE(agrees());

    click(window->Btn_Equip);
    const auto worn = player.team->inventory.getEquipItem(ItemSlotType::Rune1);
    ASSERT_TRUE(worn) << toast();
    EXPECT_EQ(window->runes->slotOf(ItemSlotType::Rune1)->item()->Id, worn->Id);
    EXPECT_FALSE(window->Btn_Equip->object()->active());
    EXPECT_TRUE(window->desc->text.ends_with("you wear one already")) << window->desc->text;
    EXPECT_TRUE(agrees());
    click(window->btn);
    // With one stone left the button must do nothing. Closing the window also has to put away the
    // item selection of the main UI.
    EXPECT_EQ(stones->num, 1) << "that is too few";
    window->Close();
    EXPECT_FALSE(hud->itemSelect.Get(false)->isActive());
}

// As over a slow line, where the second tap comes before the answer.
TEST_F(RuneWindows, ADoubleTapMakesOne) {
    // The gold must be enough for several runes. With 500 the second tap would fail for want of
    // money, and the test would prove nothing.
    for (TeamInfo* each : bothSides(player)) each->team.gold = 5000;
    const auto stones = giveStack("RuneStone_Might", 12);
    auto* const window = WindowManager::open<RuneCreateWindow>(false, stones);
    client.wait(1);
    // Each double tap may use three stones: 12, 9, 6. The second round shows that the button works
    // again afterwards.
    for (const int32_t left : {9, 6}) {
        tapTwice(window->btn);
        EXPECT_EQ(stones->num, left);
    }
}

// The answer to his first tap has come just then, and he cannot have seen it yet.
TEST_F(RuneWindows, WhoTapsAgainSinceNothingHappensMakesOne) {
    const auto stones = giveStack("RuneStone_Might", 12);
    for (TeamInfo* each : bothSides(player)) each->team.gold = 5000;
    auto* const window = WindowManager::open<RuneCreateWindow>(false, stones);
    client.wait(1);
    game.server.wire.lag = 30; // frames
    for (const int32_t left : {9, 6}) {
        tap(window->btn);
        ASSERT_TRUE(client.until([&] { return stones->num == left; }, 3));
        // Only three frames lie between the answer and the second tap. The long wait after it
        // leaves time for a second request to be answered, so an extra rune would show in the
        // number of stones.
        client.frames(3);
        tap(window->btn);
        client.wait(3);
        EXPECT_EQ(stones->num, left);
    }
}

TEST_F(RuneWindows, TheServerMakesNoneForNothing) {
    NetMsg::CreateRune ask;
    ask.runeType = itemType("RuneOfMight");
    EXPECT_EQ(player.refused(ask), "item.cannotcreaterune");
    giveStack("RuneStone_Might", 3);
    ask.runeType = itemType("FineSword_C");
    EXPECT_EQ(player.refused(ask), "item.cannotcreaterune") << "that is made in another way";
    // One gold less than the price of 300, with enough stones, so the money alone is the reason
    // for this refusal.
    player.theirs().team.gold = 299;
    ask.runeType = itemType("RuneOfMight");
    EXPECT_EQ(player.refused(ask), "item.cannotcreaterune");
    EXPECT_TRUE(agrees());
}

TEST_F(RuneWindows, AnotherOneShowsARune) {
    const auto rune = give("RuneOfLife", 9);
    auto* const window = WindowManager::open<RuneUpgradeWindow>(false, rune);
    client.frames(2);
    EXPECT_EQ(window->icon->item(), rune);
    // A rune on show counts as 0 for the filter, where a stack of stones in the other window
    // counts as its number.
    EXPECT_EQ(window->filter(*rune), 0);
}

} // namespace
} // namespace game
