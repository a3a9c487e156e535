/*
 * Plays the option window of one sword from the first tap to the server's answer. The fixture puts
 * the sword, the gold and the slots on both sides, open() goes through the detail window as a
 * player does, and the tests read the window's own panels and compare both teams with agrees().
 * Requests that the window would hold back are sent straight to the server, to see that it refuses
 * them too. Three tests edit rows of the shared option table, so they put the old values back
 * before they end.
 */
#include "client/upgrade/options/ItemOptionWindow.h"

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/options/OptionStonePanels.h"
#include "data/items/options/ItemOptionListTable.h"
#include "messages/growth/ItemOptions.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/MakeDetails.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class ItemOptionWindowTest : public PlayedBag {
protected:
    // Member initializers run before SetUp, so item 9 is in the bag when SetUp looks it up. SetUp
    // uses what findItem(9) returns without asking whether it is null.
    std::shared_ptr<ItemSchema> sword = give("WornSword_C", 9);
    ItemOptionWindow* window = nullptr;

    void SetUp() override {
        for (TeamInfo* each : bothSides(player)) {
            each->team.gold = 1000;
            each->findItem(9)->optionSlotGrade = 1; // two options
        }
    }
    // ASSERT_TRUE can only stand in a function that returns void, so the window is handed on
    // through the member. The tests must call this before they use stones(), tapStone() or line(),
    // which all go through that pointer.
    void open() {
        auto& details = makeDetails();
        details.ShowRow(sword);
        click(details.Btn_Option);
        window = WindowManager::get<ItemOptionWindow>(false);
        ASSERT_TRUE(window && window->isActive());
    }
    // Each name is followed by a blank, the last one too: one stone gives "KeenStone ", and an
    // empty grid gives "".
    std::string stones() const {
        std::string names;
        for (const auto* const each : rowsOf<ItemIconWidget>(*window->optionItems))
            names += toText(each->itemType()) + " ";
        return names;
    }
    void tapStone(int place) { click(window->optionItems->Objs()[place]->get<Button>()); }
    ItemOptionElem& line(int slot) const { return *window->ability->options[slot]; }
};

TEST_F(ItemOptionWindowTest, AStoneAddsAnOptionWhichCanBeTakenOff) {
    giveStack("KeenStone", 1);
    giveStack("SmallHealingPotion", 5);
    open();
    EXPECT_EQ(stones(), "KeenStone ");
    EXPECT_TRUE(line(1).empty->active());
    EXPECT_FALSE(line(2).object()->active()) << "it has room for two";
    tapStone(0);
    EXPECT_EQ(window->optionStoneName->text, "Critical chance  1%~ 4%");
    // The attempt costs 50 of the 1000 gold. The bag changes first: the sword has its option and
    // the stone is gone, while the line still shows 0 and the stone stays the target. Only when
    // the line has caught up with option0 is the target released, so the checks before and after
    // until() must keep this order.
    click(window->btn);
    EXPECT_EQ(sword->getCurOptionCount(), 1);
    EXPECT_EQ(stones(), "") << "that was the last one";
    EXPECT_EQ(line(0).opt(), 0) << "it is still to be seen";
    EXPECT_EQ(window->targetStoneType(), itemType("KeenStone"));
    EXPECT_TRUE(client.until([&] { return line(0).opt() == sword->option0; }, 4));
    EXPECT_TRUE(line(0).eff->active());
    EXPECT_EQ(window->targetStoneType(), ItemType::None);
    EXPECT_EQ(player.team->team.gold, 950);
    EXPECT_TRUE(agrees());

    client.wait(0.5f);
    click(line(0).deleteBtn);
    // The value can be anywhere in the span that the stone promises, so the expected question is
    // put together from the texts that the line shows, not from fixed ones.
    EXPECT_EQ(messageText(), format("Take this option off: {0} {1}? It will be gone.", line(0).tmp_type->text,
                                    line(0).tmp_val->text));
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    client.until([&] { return !sword->hasOption(); }, 2);
    client.frames(2);
    EXPECT_TRUE(line(0).empty->active());
    EXPECT_TRUE(agrees());
}

// Items may be older than the tables.
TEST_F(ItemOptionWindowTest, AnUnknownOptionHasNoValue) {
    sword->option0 = 999999;
    open();
    EXPECT_EQ(line(0).opt(), 999999);
    EXPECT_EQ(line(0).tmp_val->text, "");
}

// Its button would go on to offer what the server refuses.
TEST_F(ItemOptionWindowTest, ClosesWhenItsItemIsGone) {
    open();
    // The sword is taken from the client's bag only, without a message. Invalidate() makes the
    // open window look for its item again, and the two frames give it time to close.
    player.team->inventory.removeItem(9);
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_FALSE(window->isActive());
}

TEST_F(ItemOptionWindowTest, TellsWhyAStoneDoesNotFit) {
    giveStack("KeenStone", 3);
    giveStack("WardStone", 3);
    const auto setOptions = [&](int32_t first, int32_t second) {
        for (TeamInfo* each : bothSides(player)) {
            each->findItem(9)->option0 = first;
            each->findItem(9)->option1 = second;
        }
    };
    // Option 3 is of the kind that the second stone adds. The other slot stays empty, so the
    // refusal can only be about the kind and not about the room.
    setOptions(3, 0);
    open();
    tapStone(1);
    click(window->btn);
    EXPECT_EQ(messageText(), "It has an option for that already.");
    MessageWindow::CloseWnd();
    // Now both slots are full and the kind is there as well. Both reasons hold, and the window
    // tells the one about the room.
    setOptions(1, 3);
    click(window->btn);
    EXPECT_EQ(messageText(), "It has no room for another option.");
    NetMsg::AddOptionToItem ask;
    ask.itemId = 9;
    ask.stone = itemType("KeenStone");
    EXPECT_EQ(player.refused(ask), "item.cannotaddoption");
    // The sword does have option 3, but in its second slot. That it is somewhere on the sword is
    // not enough for the server.
    NetMsg::DeleteOptionFromItem remove;
    remove.itemId = 9;
    remove.optionId = 3; // that is in the second slot
    EXPECT_EQ(player.refused(remove), "item.nooption");
}

TEST_F(ItemOptionWindowTest, AStoneWithOneOptionTellsItAsASpan) {
    auto& all = changeable(*Data::ItemOptionListTable());
    // Rows 11 and 12 belong to VigourStone. Giving them to None leaves that stone a single option,
    // and OnPostLoadData has to run after each change so that the table groups its rows by stone
    // again. The last call of the test gives them back.
    const auto offerOthers = [&](ItemType stone) {
        for (const int32_t id : {11, 12}) changeable(*all.Get(id)).itemId = stone;
        all.OnPostLoadData(false);
    };
    offerOthers(ItemType::None);
    auto& gives = *Templates::make<GetAbilityWidget>("Ui/Widgets/GetAbilityWidget",
                                                     WindowManager::instance()->root->object());
    gives.SetItem(itemType("VigourStone"), mine().raceType());
    // With one option left, the least and the greatest value are the same, and still both ends are
    // written: 200 and 200.
    EXPECT_EQ(gives.grid->getFirst()->get<ItemAbilityWidgetElem>()->tmp_val->text, "200 ~ 200");
    offerOthers(itemType("VigourStone"));
}

// These stones cannot be told apart by what they add.
TEST_F(ItemOptionWindowTest, StonesWithoutOptionsComeFirstAndAddNothing) {
    auto& all = changeable(*Data::ItemOptionListTable());
    // Remembers whose each row was, as the rows get different stones back at the end. WardStone
    // keeps its rows, so that one stone with options is left to be sorted behind the others.
    std::vector<std::pair<ItemOptionListData*, ItemType>> changed;
    for (const ItemOptionListData* each : all.GetAll()) {
        auto* const row = &changeable(*each);
        if (row->itemId == itemType("WardStone")) continue;
        changed.emplace_back(row, row->itemId);
        row->itemId = ItemType::None;
    }
    all.OnPostLoadData(false);
    for (const char* each : {"WardStone", "PowerStone", "KeenStone"}) giveStack(each, 1);
    open();
    EXPECT_EQ(stones(), "PowerStone KeenStone WardStone ");
    tapStone(0);
    EXPECT_EQ(window->optionStoneName->text, "");
    click(window->btn);
    EXPECT_FALSE(sword->hasOption());
    for (const auto& [row, stone] : changed) row->itemId = stone;
    all.OnPostLoadData(false);
}

TEST_F(ItemOptionWindowTest, ChancesThatAddUpToNothingAreNone) {
    const auto options = Data::ItemOptionListTable()->GetItemOptionListUnit(itemType("PowerStone"));
    std::vector<float> before;
    // Sets all chances of the stone to 0 and keeps the old ones in the order of the rows, by which
    // the last loop puts them back. A share of a sum of 0 would be 0 / 0, which is no number; the
    // window has to show 0.000% instead.
    for (const auto* const each : *options)
        before.push_back(std::exchange(changeable(*each).probability, 0.0f));
    auto& rates = *Templates::make<ItemOptionStoneRateWindow>("Ui/Windows/ItemOptionStoneRateWindow",
                                                              WindowManager::instance()->root->object());
    rates.stone = itemType("PowerStone");
    rates.DoInvalidate();
    const auto* const line = rates.probGridNormal->getFirst()->get<ItemOptionStoneRateElem>();
    EXPECT_EQ(line->tmp_prob->text, "0.000%");
    EXPECT_EQ(line->tmp_val->text, options->front()->value.ToString());
    for (std::size_t i = 0; i < before.size(); ++i) changeable(*(*options)[i]).probability = before[i];
}

} // namespace
} // namespace game
