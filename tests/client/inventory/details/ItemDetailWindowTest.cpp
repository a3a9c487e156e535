/*
 * Plays through the window that shows one owned thing and offers what can be done with it. ShowRow
 * takes an item or a stack, and the window picks its buttons and tabs from the flags, the owner,
 * the expiry and whether the thing is worn. Clicks then send requests to the server, whose answers
 * some tests replace or refuse. Several cases end by comparing both sides, so a change that
 * reaches only one of them is noticed.
 */
#include "client/inventory/details/ItemDetailWindow.h"

#include <gmock/gmock.h>

#include "client/net/shortcuts/ItemUsageMgr.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/inventory/Equipment.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/MakeDetails.h"

namespace game {
namespace {

class ItemDetailWindowTest : public PlayedBag {
protected:
    ItemDetailWindow& details = makeDetails();

    // Buttons come first and tabs after them, each without its four letter prefix, and a selected
    // tab gets an exclamation mark. Hidden controls must not be in the trees that are searched, or
    // the cases could not differ.
    std::string controls() const {
        std::string all;
        for (const Button* each : details.object()->allInTree<Button>()) {
            const std::string& name = each->object()->name;
            if (name.starts_with("Btn_") && name != "Btn_Close") all += name.substr(4) + " ";
        }
        for (const TabMenu* each : details.object()->allInTree<TabMenu>()) {
            all += each->object()->name.substr(4) + (each->selected() ? "! " : " ");
        }
        return all;
    }
};

TEST_F(ItemDetailWindowTest, OffersWhatCanBeDoneWithAThing) {
    // The numbers matter as much as the flag. An expiredTick of 1 shows up as a fixed item and 99
    // as one that waits in the temporary bag, while id 0 stands for an item that nobody owns,
    // which loses Fix and Lock.
    const auto item = [](const char* name, ItemFlag flag, uint32_t expires = 0, uint64_t id = 9) {
        const auto made = makeItem(name, id);
        made->flag = static_cast<int32_t>(flag);
        made->expiredTick = expires;
        return made;
    };
    const auto stack = [](const char* name, uint64_t owner) {
        return std::make_shared<MaterialSchema>(owner, itemNumber(name), 3);
    };
    const std::pair<ItemDetailWindow::Row, const char*> cases[] = {
        {item("WornSword_A", ItemFlag::None), "Sell Strengthen Option Inherit Equip Fix Lock "},
        {item("WornSword_A", ItemFlag::Locked, 1), "Sell Strengthen Option Inherit Equip Fix! Lock! "},
        {item("WornSword_A", ItemFlag::Broken), "Sell Option Restore Inherit Equip Fix Lock "},
        {item("WornSword_A", ItemFlag::Unidentified),
         "ShowIdentifyProbs IdentifyNormal IdentifyHigh Fix Lock "},
        {item("WornSword_A", ItemFlag::None, 99), "MoveToInventory Fix Lock "},
        {item("WornSword_A", ItemFlag::None, 0, 0), "Sell Strengthen Option Inherit Equip "},
        {item("RedCape", ItemFlag::HideCostume), "Sell Equip HideCostume! Lock "},
        {stack("WolfStew", 1), "Sell2 Use Fix "},
        {stack("PowerStone", 0), "Sell2 ShowOptionStoneRates "}};
    // One window serves all the rows, so ShowRow must also take away whatever the row before had
    // offered.
    for (const auto& [row, expected] : cases) {
        details.ShowRow(row);
        EXPECT_EQ(controls(), expected) << ItemDetailWindow::selectedBelong()->itemType();
    }
    details.ShowRow(player.team->inventory.getEquipItem(ItemSlotType::Equip_Weapon));
    EXPECT_EQ(controls(), "Sell Strengthen Option Inherit UnEquip Fix Lock ");
    EXPECT_FALSE(details.equipedInfo->isActive()) << "it is what he wears";
}

TEST_F(ItemDetailWindowTest, SaysWhyItRefuses) {
    // The default level of 1 is enough to pass an item on, so only the case with level 0 meets
    // that refusal.
    const auto shown = [&](const char* name, ItemFlag flag = ItemFlag::None, uint8_t strengthen = 1) {
        const auto item = makeItem(name, 9);
        item->flag = static_cast<int32_t>(flag);
        item->strengthen = strengthen;
        details.ShowRow(item);
    };
    int32_t sold = 0;
    details.onSellCallback = [&](const auto&) { ++sold; };
    // Showing the row is kept as a function, because the window has to hold the right item at the
    // moment its button is clicked.
    const std::tuple<std::function<void()>, Button*, const char*> cases[] = {
        {[&] { shown("FineSword_A"); }, details.Btn_Equip, "Your level is too low for that."},
        {[&] { shown("WornBow_A"); }, details.Btn_Equip, "Your class does not fight with that."},
        {[&] { shown("WornSword_A", ItemFlag::Locked); }, details.Btn_Sell, "You have locked it."},
        {[&] { shown("WornSword_A", ItemFlag::NoSell); }, details.Btn_Sell, "That cannot be sold."},
        {[&] { shown("WornSword_A", ItemFlag::None, 20); }, details.Btn_Strengthen,
         "It cannot become any stronger."},
        {[&] { shown("WornSword_A", ItemFlag::None, 0); }, details.Btn_Inherit,
         "Strengthen it before you pass that on."}};
    for (const auto& [show, button, expected] : cases) {
        show();
        client.frames(2);
        // Drops the toast of the case before, so that the text read below belongs to this click.
        Toast::SkipToast();
        client.click(button);
        EXPECT_EQ(toast(), expected);
    }
    // Both refused sales must stop before the callback.
    EXPECT_EQ(sold, 0);
}

TEST_F(ItemDetailWindowTest, WearsLocksAndHidesAsTheServerDoes) {
    const auto sword = give("WornSword_A", 900);
    const auto cape = give("RedCape", 901);
    const auto stew = giveStack("WolfStew", 2);
    details.ShowRow(sword);
    EXPECT_TRUE(details.equipedInfo->isActive()) << "beside the one that he wears";
    click(details.Btn_Equip);
    EXPECT_TRUE(mine().inventory.isEquiped(900));
    // The sword is now the worn one itself, so there is nothing left to compare it with.
    EXPECT_FALSE(details.equipedInfo->isActive());
    click(details.Tab_Lock);
    EXPECT_TRUE(sword->GetFlag(ItemFlag::Locked, true));
    EXPECT_TRUE(details.Tab_Lock->selected());

    const auto shownOnly = static_cast<int32_t>(ItemSlotType::Costume_Wing_Sub);
    // The slot given here overrides the one that belongs to the cape's type, and the cape ends up
    // in exactly this slot.
    details.extraParams = {shownOnly};
    details.ShowRow(cape);
    click(details.Btn_Equip);
    EXPECT_EQ(cape->equipedSlot, shownOnly);
    // The capture has to exist before the click, or the line would be missed.
    const LogCapture log;
    click(details.Tab_HideCostume);
    EXPECT_TRUE(cape->GetFlag(ItemFlag::HideCostume, true));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("HideCostume result, id:901, state:True")));
    details.extraParams.clear();
    click(details.Btn_UnEquip);
    EXPECT_EQ(cape->equipedSlot, 0) << "from where it is worn, not from the slot of its type";

    details.ShowRow(stew);
    click(details.Tab_Fix);
    EXPECT_TRUE(stew->isFixed());
    EXPECT_TRUE(agrees());
}

TEST_F(ItemDetailWindowTest, IdentifiesAgainAfterARefusal) {
    const auto ring = give("CopperRing", 900, ItemFlag::Unidentified);
    // Of the two tickets one must be left at the end. The attempt cut off by closing, the two
    // refusals and the answer without an item cost nothing; only the last attempt takes one.
    giveStack("Ticket_Identify_normal", 2);
    details.ShowRow(ring);
    client.frames(2);
    // One second catches the attempt while it is still running, four let it come to its end.
    const auto identify = [&](float seconds) {
        client.click(details.Btn_IdentifyNormal);
        client.wait(seconds);
    };
    identify(1);
    EXPECT_FALSE(Pointer::reaches(*details.Btn_Close->object())) << "nobody disturbs it";
    // Called directly, as the close button cannot be reached during the attempt.
    details.Close();
    client.frames(2);
    details.ShowRow(ring);
    client.frames(2);
    EXPECT_TRUE(Pointer::reaches(*details.Btn_Close->object())) << "it has ended with the window";

    int32_t refused = 0;
    game.server.wire.answer<NetMsg::IdentifyItem>([&](const auto& ask) {
        ++refused;
        return refusal(&ask, "item.cannotidentify");
    });
    identify(4);
    // The second refusal can be counted only if the window has become usable again after the first
    // one.
    identify(4);
    EXPECT_EQ(refused, 2);
    game.server.wire.answer<NetMsg::IdentifyItem>([&](const auto& ask) {
        auto reply = std::make_shared<NetMsg::IdentifyItem::Result>(&ask);
        reply->result.edit().push_back(nullptr);
        return reply;
    });
    identify(4);
    EXPECT_TRUE(ring->unidentified()) << "an answer without an item";

    // Without a handler of the test's own, the server answers as usual again.
    game.server.wire.answer<NetMsg::IdentifyItem>(nullptr);
    identify(4);
    EXPECT_FALSE(ring->unidentified());
    EXPECT_EQ(controls(), "Sell Strengthen Option Inherit Equip Fix Lock ");
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("Ticket_Identify_normal")), 1);
    EXPECT_TRUE(agrees());
}

// Whatever else the hero finds.
TEST_F(ItemDetailWindowTest, StaysOpenUntilItsThingIsGone) {
    // Fires the event by hand, since the records below are changed directly, and then tells
    // whether the window has survived it.
    const auto staysOpen = [&] {
        Session::fireInventoryModified();
        return details.isActive();
    };
    details.ShowRow(makeItem("FineSword_A", 0));
    EXPECT_TRUE(staysOpen()) << "nobody has it";

    const auto waits = makeItem("FineSword_A", 900);
    // Set before adding, so that the item counts as one that waits in the temporary bag.
    waits->expiredTick = TempInventory::getExpiredTick();
    mine().tempInventory.add(waits);
    details.ShowRow(waits);
    EXPECT_TRUE(staysOpen());
    mine().moveItems({900});
    EXPECT_FALSE(staysOpen()) << "it is in the bag now";

    details.ShowRow(mine().findItem(900));
    EXPECT_TRUE(staysOpen());
    mine().inventory.removeItem(900);
    EXPECT_FALSE(staysOpen());

    const auto unknown = std::make_shared<ItemSchema>();
    unknown->type = -5;
    // Opens the window again first. Otherwise it would still be closed from the step before, and
    // the unknown type would prove nothing.
    details.ShowRow(makeItem("FineSword_A", 0));
    details.ShowRow(unknown);
    EXPECT_FALSE(details.isActive());
}

TEST_F(ItemDetailWindowTest, TakesThingsOutOfTheTemporaryBag) {
    for (TeamInfo* each : bothSides(player)) {
        const auto sword = makeItem("WornSword_A", 900);
        sword->expiredTick = TempInventory::getExpiredTick();
        each->tempInventory.add(sword);
    }
    const int32_t size = mine().team.CurrentInventorySize();
    // Fills every free slot. With 3 things in a bag of 10, i runs from 3 to 9 and the ids from
    // 1003 to 1009.
    for (int32_t i = mine().getTotalInventoryCount(); i < size; ++i) addItem("WornSword_C", 1000 + i);
    details.ShowRow(mine().tempInventory.findItem(900));
    click(details.Btn_MoveToInventory);
    EXPECT_EQ(toast(), "Your bag has no room for it.");
    // This is the last item the loop added, so exactly one slot becomes free. It exists only if
    // the bag was not full to begin with.
    mine().inventory.removeItem(1000 + size - 1);
    click(details.Btn_MoveToInventory);
    EXPECT_TRUE(mine().findItem(900) && player.theirs().findItem(900));
    EXPECT_FALSE(details.isActive());
}

TEST_F(ItemDetailWindowTest, MarksWhatWaitsForRoom) {
    const auto stew = giveStack("WolfStew", 2);
    for (TeamInfo* each : bothSides(player)) {
        each->tempInventory.addItem(makeItem("RedCape", 900));
        each->tempInventory.addMaterial(itemNumber("WolfStew"), 3);
    }
    details.ShowRow(mine().tempInventory.findItem(900));
    click(details.Tab_Lock);
    click(details.Tab_HideCostume);
    EXPECT_EQ(controls(), "MoveToInventory HideCostume! Lock! ");
    // The lock has to reach the other side although the cape is still waiting and not in its bag.
    EXPECT_TRUE(player.theirs().findItem(900, true)->GetFlag(ItemFlag::Locked, true));
    // The waiting stack is on show, but the mark goes to the stack of the same kind that is
    // already in the bag.
    details.ShowRow(mine().tempInventory.materials.front());
    click(details.Tab_Fix);
    EXPECT_TRUE(stew->isFixed()) << "the one in the bag";
    EXPECT_TRUE(agrees());
}

TEST(ItemUse, HealsTheHeroAndHasToWait) {
    PlayedField play("Village");
    const int32_t potion = itemNumber("SmallHealingPotion");
    const int32_t owned = mine().inventory.countMaterial(potion);
    for (TeamInfo* each : bothSides(play.player)) {
        // Brings both sides to exactly two potions. The number owned is read once from this side,
        // so both must hold the same count beforehand.
        if (owned > 0) each->inventory.removeMaterial(potion, owned);
        each->inventory.addMaterial(potion, 2);
    }
    auto& details = makeDetails();
    // Uses the potion without a click, gives the answer a second to come and returns how many are
    // left.
    const auto use = [&] {
        details.OnUse();
        play.client.wait(1);
        return mine().inventory.countMaterial(potion);
    };
    details.ShowRow(mine().inventory.findMaterial(potion));
    EXPECT_EQ(use(), 2) << "he is well";
    // Health is lowered on both sides, so that neither of them takes the hero for well.
    for (Monster* each : {&play.hero(), &play.there()}) each->setCurHp(each->getMaxHp() / 4);
    EXPECT_EQ(use(), 1);
    EXPECT_GT(play.hero().getCurHp(), play.hero().getMaxHp() / 4);
    EXPECT_EQ(use(), 1) << "not so soon";
    // The wait is over once the usage data of this potion is gone, which must happen within the
    // limit of 15.
    play.client.until(
        [] { return !ItemUsageMgr::Instance->hasItemUsageData(itemType("SmallHealingPotion")); }, 15);
    // Lowered again after the healing, so that good health cannot be the reason for refusing the
    // last potion.
    for (Monster* each : {&play.hero(), &play.there()}) each->setCurHp(each->getMaxHp() / 4);
    EXPECT_EQ(use(), 0);
    EXPECT_FALSE(details.isActive()) << "that was the last one";
}

} // namespace
} // namespace game
