/*
 * Hands the strength of one piece of equipment on to a better one, through the window and by
 * direct requests to the server. A source, a target and a ticket have to be chosen before the
 * confirm button sends anything, and the result comes only after a wait. The tests follow what the
 * window offers and says, what each side holds afterwards, and what the server refuses by itself.
 * Some change the ticket's value in the shared item data and put it back at the end.
 */
#include "client/upgrade/inheritance/ItemInheritWindow.h"

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/growth/InheritItem.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/MakeDetails.h"

namespace game {
namespace {

class ItemInheritWindowTest : public PlayedBag {
protected:
    // These fields are filled in the order they stand, after the base and before SetUp, which
    // relies on item 1 being there already.
    std::shared_ptr<ItemSchema> old = give("WornSword_C", 1), better = give("FineSword_C", 2);
    std::shared_ptr<MaterialSchema> tickets = giveStack("Percent_Up_InheriteAll", 3);
    ItemDetailWindow& details = makeDetails();
    ItemInheritWindow* window = nullptr;

    void SetUp() override {
        for (TeamInfo* each : bothSides(player)) {
            // Inheriting is paid for in topaz, so both sides get the same amount to begin with.
            each->team.topaz = 1000;
            each->findItem(1)->strengthen = 4;
        }
    }
    // Takes the button as an argument because there are two ways in: the one of the old equipment
    // and the one of the ticket.
    void open(Button* way) {
        click(way);
        window = WindowManager::get<ItemInheritWindow>(false);
        ASSERT_TRUE(window && window->isActive());
    }
    void tapTarget() { click(window->targetSelect->grid->getFirst()->get<Button>()); }
    // Joins the active lines as level and chance, such as "+4 100.0% ". It is empty as long as the
    // window shows no chances, for example before a ticket is chosen.
    static std::string linesOf(const ItemInheritWindow& window) {
        std::string lines;
        for (SceneObject* each : window.probDescGrid->Objs()) {
            const auto* const line = each->get<ItemInheritProbElem>();
            if (each->activeSelf()) lines += line->tmp_level->text + " " + line->tmp_prob->text + " ";
        }
        return lines;
    }
};

TEST_F(ItemInheritWindowTest, AnOldSwordHandsItsStrengthOn) {
    give("WornSword_B", 3); // of the same rank
    // A coat is another kind of equipment, so neither it nor the sword of equal rank may be
    // offered; only the better sword remains.
    give("FinePlateCoat", 4);
    details.ShowRow(old);
    open(details.Btn_Inherit);
    EXPECT_EQ(window->srcItem->item(), old);
    EXPECT_EQ(window->targetSelect->getFullResItems(), Inventory::Items{better});
    // Pressed too early on purpose: the window asks for the target first and for the ticket
    // second.
    click(window->btnConfirm);
    EXPECT_EQ(toast(), "Choose what the strength goes to: better equipment of the same kind.");
    tapTarget();
    EXPECT_EQ(linesOf(*window), "");
    click(window->btnConfirm);
    EXPECT_EQ(toast(), "Choose a candle for it.");
    click(window->selectBoostGrid->iconOf(itemType("Percent_Up_InheriteAll")));
    EXPECT_EQ(linesOf(*window), "+4 100.0% +3 100.0% +2 100.0% +1 100.0% +0 100.0% ");
    click(window->btnConfirm);
    EXPECT_EQ(better->strengthen, 0) << "it takes a while";
    // The strength moves only when the answer has come, so the test waits for the result before it
    // looks at the items.
    EXPECT_TRUE(client.until([&] { return window->resultRoot->active(); }, 5));
    EXPECT_EQ(better->strengthen, 4);
    EXPECT_EQ(window->resultName->text, ItemDescTool::BuildName(itemType("FineSword_C"), true));
    EXPECT_EQ(player.team->findItem(1), nullptr);
    // One ticket of the three is used up.
    EXPECT_EQ(tickets->num, 2);
    EXPECT_LT(player.team->team.topaz, 1000);
    EXPECT_EQ(player.team->team.topaz, player.theirs().team.topaz);
    EXPECT_TRUE(agrees());
    click(window->Btn_CloseResult);
    EXPECT_FALSE(window->isActive());
}

// The old one is used up all the same.
TEST_F(ItemInheritWindowTest, SaysThatNothingWasInherited) {
    auto& ticket = changeable(*Data::GetItemData(itemType("Percent_Up_InheriteAll")));
    // With a value of 0 the ticket gives no level any chance, so the outcome is certain although
    // it is drawn.
    const float usual = std::exchange(ticket.exp.val, 0.0f);
    window = WindowManager::open<ItemInheritWindow>(false, old);
    tapTarget();
    click(window->selectBoostGrid->iconOf(ticket.id));
    click(window->btnConfirm);
    EXPECT_TRUE(client.until([&] { return window->resultRoot->active(); }, 5));
    EXPECT_EQ(better->strengthen, 0);
    EXPECT_EQ(window->resultWord->text, "It has inherited nothing, this time.");
    ticket.exp.val = usual;
}

TEST_F(ItemInheritWindowTest, RoundsChancesHalvesToEven) {
    auto& ticket = changeable(*Data::GetItemData(itemType("Percent_Up_InheriteAll")));
    // The value is 5/64, which a float holds exactly, so 6.25 really lies halfway between 6.2 and
    // 6.3. Rounding halves to even gives the 6.2 expected below, where rounding them up would give
    // 6.3.
    const float usual = std::exchange(ticket.exp.val, 0.078125f); // it leaves 6.25 % for the first level
    details.ShowRow(old);
    open(details.Btn_Inherit);
    tapTarget();
    click(window->selectBoostGrid->iconOf(ticket.id));
    EXPECT_EQ(linesOf(*window), "+4 5.3% +3 5.6% +2 5.9% +1 6.2% +0 100.0% ");
    ticket.exp.val = usual;
}

TEST_F(ItemInheritWindowTest, ATicketAsksWhatForAndANewSourceReleasesTheTarget) {
    const auto other = give("WornSword_B", 3);
    other->strengthen = 2;
    details.ShowRow(tickets);
    open(details.Btn_Use);
    EXPECT_EQ(window->GetBoostType(), itemType("Percent_Up_InheriteAll"));
    // Coming from the ticket, the boost is set but there is no source yet, and without one no
    // target can be offered.
    EXPECT_TRUE(window->targetSelect->getFullResItems().empty());
    window->OnSelectSrcItem(old);
    tapTarget();
    EXPECT_EQ(window->targetItem->item(), better);
    // The target was chosen for the old source, so it is released even though the new one might
    // suit it too.
    window->OnSelectSrcItem(other);
    client.frames(2);
    EXPECT_EQ(window->targetItem->item(), nullptr);
}

TEST_F(ItemInheritWindowTest, TheServerSaysWhatNeverHandsItsStrengthOn) {
    for (TeamInfo* each : bothSides(player))
        each->findItem(1)->flag = static_cast<int32_t>(ItemFlag::NoInherit);
    window = WindowManager::open<ItemInheritWindow>(false, old);
    tapTarget();
    click(window->selectBoostGrid->iconOf(itemType("Percent_Up_InheriteAll")));
    click(window->btnConfirm);
    EXPECT_TRUE(client.until([] { return toast() == "That cannot be passed on."; }, 8)) << toast();
}

// Players can touch the window again after 5 seconds.
TEST_F(ItemInheritWindowTest, ALateAnswerTakesWhatWasAskedFor) {
    const auto other = give("WornSword_B", 3);
    for (TeamInfo* each : bothSides(player)) each->findItem(3)->strengthen = 2;
    details.ShowRow(old);
    open(details.Btn_Inherit);
    tapTarget();
    click(window->selectBoostGrid->iconOf(itemType("Percent_Up_InheriteAll")));
    // The delay is long enough that no answer has come after the wait of 9, while the window can
    // be used again.
    game.server.wire.lag = 600;
    click(window->btnConfirm);
    client.wait(9);
    ASSERT_EQ(player.team->findItem(1), old);
    // The source is changed while the request is still under way. The answer must use up sword 1,
    // which was asked for, and leave sword 3, which is now selected.
    window->OnSelectSrcItem(other);
    EXPECT_TRUE(client.until([&] { return better->strengthen == 4; }, 20));
    EXPECT_EQ(player.team->findItem(1), nullptr);
    EXPECT_EQ(player.team->findItem(3), other);
    EXPECT_TRUE(agrees());
}

TEST_F(ItemInheritWindowTest, TheServerHasRulesOfItsOwn) {
    give("FineSword_B", 5, ItemFlag::Unidentified);
    give("FineSword_B", 6, ItemFlag::Locked);
    give("FinePlateCoat", 7);
    // Asks the server directly, past the window's own choices, and returns the reason it gives.
    const auto refused = [&](uint64_t source, uint64_t target, const char* ticket) {
        NetMsg::InheritItem ask;
        ask.srcItemUid = source;
        ask.targetItemUid = target;
        ask.useBoost = true;
        ask.boostItemType = itemType(ticket);
        return player.refused(ask);
    };
    // In turn: the source itself, an unidentified sword, a locked one and equipment of another
    // kind.
    for (const uint64_t target : {1, 5, 6, 7}) {
        EXPECT_EQ(refused(1, target, "Percent_Up_InheriteAll"), "item.cannotinherit") << target;
    }
    // An id that nobody holds gets a different reason from a target that does not suit.
    EXPECT_EQ(refused(1, 99, "Percent_Up_InheriteAll"), "item.notfound");
    EXPECT_EQ(refused(1, 2, "Percent_Up_Inherite"), "item.cannotinherit") << "he has none of these";
    EXPECT_EQ(refused(1, 2, "PowerStone"), "item.cannotinherit");
    // Only the server's topaz is taken away. The client still counts 1000, so the refusal rests on
    // the server's own number.
    player.theirs().team.topaz = 0;
    EXPECT_EQ(refused(1, 2, "Percent_Up_InheriteAll"), "item.cannotinherit");
}

} // namespace
} // namespace game
