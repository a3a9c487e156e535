/*
 * Plays the batch work on items, which is identifying, rolling tiers, adding option slots,
 * regrading and strengthening, through the real windows against a game server. The fixture gives
 * the player items on the client and on the server, opens a page of the hub, clicks as a player
 * would and then compares both sides. Where a result depends on chance, a test repeats the step
 * until the selection is empty, or has the server's wire give a fixed answer. Strengthening has a
 * result window of its own that goes on step by step, and the last tests reach the hub from other
 * windows.
 */
#include "client/upgrade/batches/ItemTotalWorkWindow.h"

#include "client/hud/MainMenuWindow.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/batches/ItemBatchListItem.h"
#include "client/upgrade/batches/ItemMultiIdentifyResultWindow.h"
#include "client/upgrade/batches/ItemMultiStrengthenResultWindow.h"
#include "data/growth/ItemRegradeTable.h"
#include "data/items/ItemData.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/StrengthenItem.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/client/MakeDetails.h"

namespace game {
namespace {

using NetMsg::StrengthenItemMulti;
using enum ItemStrengthenResult;

// Keeps those types shut that stand in closed. The list is read on each question, so a test can
// change it between two openings.
struct Operators : ContentLocks {
    std::vector<ContentLockType> closed;
    bool isLock(ContentLockType type, bool) override {
        return std::ranges::find(closed, type) != closed.end();
    }
};

class ItemTotalWorkWindowTest : public PlayedBag {
protected:
    ItemTotalWorkWindow* hub = nullptr;

    void SetUp() override {
        // Both copies need the same gold, or the client and the server would disagree from the
        // start.
        for (TeamInfo* each : bothSides(player)) each->team.gold = 1'000'000;
        giveStack("StrengthenStone_Weapon_01", 200);
    }
    // Changes the item on both sides.
    void change(uint64_t id, const std::function<void(ItemSchema&)>& how) {
        // The item must exist on both sides, since the result of findItem is used unchecked.
        for (TeamInfo* each : bothSides(player)) how(*each->findItem(id));
    }
    void open(ItemTotalWorkType page) {
        // The page travels as the second parameter; the first stays empty.
        hub = WindowManager::open<ItemTotalWorkWindow>(false, {}, page);
        client.frames(2);
    }
    // Uses the stack as a player does who looks at it.
    void use(const std::shared_ptr<MaterialSchema>& stack) {
        auto& details = makeDetails();
        details.ShowRow(stack);
        click(details.Btn_Use);
        details.Destroy();
        // Using the stack should have opened the hub. With false it is not made here, so a stack
        // that leads nowhere leaves null for the caller to notice.
        hub = WindowManager::get<ItemTotalWorkWindow>(false);
    }
    void choose(const ItemBatchWindow& page, uint64_t id) {
        for (SceneObject* const each : page.itemSelectGrid->listGrid->Objs()) {
            const auto* const icon = each->get<ItemIconWidget>();
            // Inactive rows are passed over, because a grid keeps objects that it does not show at
            // the moment. Clicking a chosen item again takes it out of the selection.
            if (each->activeSelf() && icon->ID() == id) return click(each->get<ItemIconWidget>());
        }
        ADD_FAILURE() << id << " is not there";
    }
    static std::vector<uint64_t> listed(const SmartGrid& grid) {
        std::vector<uint64_t> ids;
        for (SceneObject* const each : grid.Objs()) {
            // Searches the whole row, as the icon may sit on an object below it.
            if (each->activeSelf()) ids.push_back(each->getInTree<ItemIconWidget>()->ID());
        }
        return ids;
    }
    using Ids = std::vector<uint64_t>;
};

TEST_F(ItemTotalWorkWindowTest, AStoneLeadsToItsPage) {
    using enum ItemTotalWorkType;
    const std::tuple<const char*, ItemTotalWorkType> cases[] = {{"Ticket_Identify_super", MultiIdentify},
                                                                {"Ticket_Identify_normal", MultiIdentify},
                                                                {"ReidentifyStone", MultiReidentify},
                                                                {"SlotTicket", SlotAdd},
                                                                {"RegradeStone", Regrade}};
    for (const auto& [name, page] : cases) {
        use(giveStack(name, 3));
        ASSERT_TRUE(hub && hub->isActive()) << name;
        EXPECT_EQ(hub->selectedTab, page) << name;
        // Finds the page by the kind of work it does, not by its place in the hub, and expects
        // just that one to be open.
        EXPECT_EQ(hub->getOpened(), std::ranges::find(hub->windows(), page, [](const auto& each) {
                                        return static_cast<ItemBatchWindow*>(each.get())->work;
                                    })->get());
        if (page == MultiIdentify) {
            // Both tickets open the same page, so the page has to take over which of them was
            // used.
            EXPECT_EQ(hub->wndMultiIdentify->UseHighClass(), name == std::string("Ticket_Identify_super"));
        }
        hub->Close();
    }
    EXPECT_EQ(hub->wndRegrade->stoneGrid->GetSelected(), itemType("RegradeStone"));
    WindowManager::open<ItemTotalWorkWindow>();
    EXPECT_EQ(hub->selectedTab, Regrade) << "where he has left it";
    EXPECT_EQ(hub->wndRegrade->stoneGrid->GetSelected(), itemType("RegradeStone")) << "as the stone";
}

TEST_F(ItemTotalWorkWindowTest, IdentifiesSeveral) {
    for (const uint64_t id : {901, 902, 903}) give("WornSword_B", id, ItemFlag::Unidentified);
    // Unidentified but also locked, so it must be missing from the list.
    give("WornSword_B", 904,
         ItemFlag(static_cast<int32_t>(ItemFlag::Unidentified) | static_cast<int32_t>(ItemFlag::Locked)));
    giveStack("Ticket_Identify_normal", 2);
    open(ItemTotalWorkType::MultiIdentify);
    const ItemMultiIdentifyWindow& page = *hub->wndMultiIdentify;
    EXPECT_EQ(listed(*page.itemSelectGrid->listGrid), (Ids{901, 902, 903}));
    click(page.Btn_AutoSelect);
    // Two tickets for three chosen items. Confirming now shows a message and identifies none of
    // them, not even the two that could be paid for.
    EXPECT_EQ(page.reqStoneCount->text, "2 / 3");
    click(page.Btn_Confirm);
    EXPECT_TRUE(player.team->findItem(901)->unidentified()) << "that was too dear";
    MessageWindow::CloseWnd();
    // Takes 902 out of the selection, which leaves two items for two tickets.
    choose(page, 902);
    click(page.Btn_Confirm);
    EXPECT_TRUE(agrees());
    const auto* const result = WindowManager::get<ItemMultiIdentifyResultWindow>(false);
    ASSERT_TRUE(result && result->isActive());
    // The result window lists what was identified, so 902 is not among it.
    EXPECT_EQ(listed(*result->grid), (Ids{901, 903}));
    EXPECT_EQ(result->stoneRemainCount->text, "0");
    const auto* const icon = result->grid->getFirst()->getInTree<ItemIconWidget>();
    EXPECT_FALSE(icon->item()->unidentified());
    click(result->Btn_Close);
    open(ItemTotalWorkType::MultiIdentify);
    // Identified items have left the page; 902 is the one still waiting.
    EXPECT_EQ(listed(*page.itemSelectGrid->listGrid), Ids{902});
}

TEST_F(ItemTotalWorkWindowTest, RollsTiersUntilTheyAreHighEnough) {
    for (const uint64_t id : {901, 902}) give("WornSword_B", id);
    change(902, [](ItemSchema& item) { item.tier = 2; });
    giveStack("ReidentifyStone", 500);
    open(ItemTotalWorkType::MultiReidentify);
    const ItemMultiReidentifyWindow& page = *hub->wndMultiReidentify;
    // The tabs count from tier 1, so index 1 is tier 2.
    click(page.tierBtns->object()->children()[1]->get<TabMenu>()); // tier 2
    click(page.Btn_AutoSelect);
    EXPECT_EQ(listed(*page.selectedItems), Ids{901}) << "the other one has it";
    // No stone is chosen yet, so this must bring up a message and use up nothing.
    click(page.Btn_Confirm);
    EXPECT_NE(messageText(), "") << "the way to the store";
    MessageWindow::CloseWnd();
    EXPECT_EQ(player.team->inventory.countMaterial(itemNumber("ReidentifyStone")), 500);
    click(page.stoneGrid->iconOf(itemType("ReidentifyStone")));
    // The tiers are drawn by chance. An item leaves the selection once its tier is high enough,
    // which ends the loop; the limit keeps a fault from running for ever. At one stone a try, 500
    // are enough for 400 tries.
    for (int i = 0; i < 400 && page.itemSelectGrid->GetSelectedCount() > 0; ++i) click(page.Btn_Confirm);
    EXPECT_GE(player.team->findItem(901)->tier, 2);
    EXPECT_TRUE(agrees());
    // The finished row stays a little to show its result before it leaves the list.
    client.wait(2);
    EXPECT_EQ(listed(*page.selectedItems), Ids{});
}

TEST_F(ItemTotalWorkWindowTest, TurnsThingsIntoBetterOnes) {
    give("WornSword_C", 901);
    give("WornSword_A", 902);
    give("AmberRing", 903); // there is only one
    // The level has to survive the change into another item, which is checked at the end.
    change(901, [](ItemSchema& item) { item.strengthen = 3; });
    use(giveStack("RegradeStone", 500));
    const ItemRegradeWindow& page = *hub->wndRegrade;
    EXPECT_EQ(listed(*page.itemSelectGrid->listGrid), (Ids{901, 902}));
    choose(page, 902);
    EXPECT_EQ(page.itemSelectGrid->GetSelectedCount(), 0) << "it is good enough";
    choose(page, 901);
    // Using the stone has already chosen it, so this click takes the choice back and the one
    // further down makes it again.
    click(page.stoneGrid->iconOf(itemType("RegradeStone")));
    click(page.Btn_Confirm);
    EXPECT_FALSE(Toast::isShown()) << "without a stone nothing happens";
    click(page.stoneGrid->iconOf(itemType("RegradeStone")));
    const auto shines = [&] {
        return page.selectedItems->getFirst()->get<ItemBatchListItem>()->successEff->activeSelf();
    };
    std::vector<float>& chances = changeable(*Data::ItemRegradeTable()->Get(1)).probRates;
    // Puts all the chance on the first outcome, which keeps the grade, so that the missing glow is
    // certain and not luck. The table is shared, and the loop below could never succeed if the
    // usual chances were not put back.
    const std::vector<float> usual = std::exchange(chances, {1, 0, 0, 0, 0});
    click(page.Btn_Confirm);
    EXPECT_FALSE(shines()) << "it has the old grade";
    chances = usual;
    // Ends when the sword has a better grade and has therefore left the selection.
    for (int i = 0; i < 400 && page.itemSelectGrid->GetSelectedCount() > 0; ++i) click(page.Btn_Confirm);
    EXPECT_TRUE(shines());
    const auto sword = player.team->findItem(901);
    EXPECT_GE(sword->data()->grade, GradeType::B);
    EXPECT_EQ(sword->strengthen, 3);
    EXPECT_TRUE(agrees());
}

TEST_F(ItemTotalWorkWindowTest, AThingThatComesBackUnderANewIdCanBeTriedAgain) {
    const auto sword = give("WornSword_C", 901);
    use(giveStack("RegradeStone", 9));
    const ItemRegradeWindow& page = *hub->wndRegrade;
    choose(page, 901);
    // Replaces the server's answer: the item comes back as 902 with the type it had, so it is a
    // new item without a better grade.
    game.server.wire.answer<NetMsg::RegradeItem>([&](const NetMsg::RegradeItem& ask) {
        auto reply = std::make_shared<NetMsg::RegradeItem::Result>(&ask);
        reply->results.edit().push_back(std::make_shared<ItemSchema>(902, sword->teamId));
        reply->results->back()->type = sword->type;
        return reply;
    });
    click(page.Btn_Confirm);
    // The selection has to move on to the new id. Still holding 901, it would ask for an item that
    // is no longer there.
    EXPECT_EQ(page.itemSelectGrid->GetSelectedItemIds(), Ids{902});
    EXPECT_FALSE(page.selectedItems->getFirst()->get<ItemBatchListItem>()->successEff->activeSelf());
}

TEST_F(ItemTotalWorkWindowTest, OpensOptionSlots) {
    for (const uint64_t id : {901, 902}) give("WornSword_C", id);
    open(ItemTotalWorkType::SlotAdd);
    const ItemSlotAddWindow& page = *hub->wndSlotAdd;
    click(page.Btn_AutoSelect);
    // No stones for two items; the number held is red because it does not suffice.
    EXPECT_EQ(page.reqStoneCount->text, "<color=#ff0000>0</color>/2");
    EXPECT_EQ(page.price->text, "1,000");
    click(page.Btn_Confirm);
    EXPECT_EQ(toast(), "Choose a slot stone first.");
    giveStack("SlotTicket", 1);
    // The stack was added without the window being told, so it must be redrawn before the stone
    // can be clicked.
    WindowManager::Invalidate();
    client.frames(2);
    click(page.stoneGrid->iconOf(itemType("SlotTicket")));
    click(page.Btn_Confirm);
    // One stone for two items. The whole step is turned down, rather than done for the first item
    // alone.
    EXPECT_EQ(toast(), "You need a slot stone for each item.");
    giveStack("SlotTicket", 300);
    const auto isTrying = [&] {
        return page.selectedItems->getFirst()->get<ItemBatchListItem>()->tryEff->activeSelf();
    };
    // Goes straight to the client's click, because the row has to be seen at the moment of trying;
    // ten frames later the effect must be off again.
    client.click(page.Btn_Confirm);
    EXPECT_TRUE(isTrying());
    client.frames(10);
    EXPECT_FALSE(isTrying());
    // Success is a matter of chance. Two items take at most two stones a round, so even 101 rounds
    // use 202 of the 301.
    for (int i = 0; i < 100 && page.itemSelectGrid->GetSelectedCount() > 0; ++i) click(page.Btn_Confirm);
    EXPECT_EQ(player.team->findItem(901)->optionSlotGrade, 3);
    EXPECT_EQ(player.team->findItem(902)->optionSlotGrade, 3);
    EXPECT_TRUE(agrees());
    EXPECT_EQ(player.team->team.gold, player.theirs().team.gold);
}

// Nothing may wait for an answer that does not come.
TEST_F(ItemTotalWorkWindowTest, GoesOnAfterARefusal) {
    for (const uint64_t id : {901, 902}) give("WornSword_C", id);
    for (const char* each : {"SlotTicket", "ReidentifyStone", "RegradeStone"}) giveStack(each, 9);
    open(ItemTotalWorkType::SlotAdd);
    const std::tuple<ItemTotalWorkType, ItemBatchWindow*, const char*> pages[] = {
        {ItemTotalWorkType::SlotAdd, hub->wndSlotAdd, "SlotTicket"},
        {ItemTotalWorkType::MultiReidentify, hub->wndMultiReidentify, "ReidentifyStone"},
        {ItemTotalWorkType::Regrade, hub->wndRegrade, "RegradeStone"}};
    for (const auto& [work, page, stone] : pages) {
        open(work);
        const auto stones = [&, type = itemNumber(stone)] {
            return player.team->inventory.countMaterial(type);
        };
        click(page->stoneGrid->iconOf(itemType(stone)));
        choose(*page, 901);
        const auto refuse = [](const auto& ask) { return refusal(&ask, "item.notfound"); };
        // All three refusals are set in each round, so the loop need not know which request the
        // page sends.
        game.server.wire.answer<NetMsg::ItemSlotAdds>(refuse);
        game.server.wire.answer<NetMsg::ReidentifyItem>(refuse);
        game.server.wire.answer<NetMsg::RegradeItem>(refuse);
        click(page->Btn_Confirm);
        EXPECT_EQ(stones(), 9);
        // An empty answer removes the refusal, and the server deals with the request itself again.
        game.server.wire.answer<NetMsg::ItemSlotAdds>({});
        game.server.wire.answer<NetMsg::ReidentifyItem>({});
        game.server.wire.answer<NetMsg::RegradeItem>({});
        // 901 is still chosen after the refusal, so this click takes it out. That leaves 902
        // alone, and one stone of the nine is spent.
        choose(*page, 901);
        choose(*page, 902);
        EXPECT_EQ(listed(*page->selectedItems), Ids{902});
        click(page->Btn_Confirm);
        EXPECT_EQ(stones(), 8);
    }
}

// --- Strengthening, step by step ---

class MultiStrengthening : public ItemTotalWorkWindowTest {
protected:
    ItemMultiStrengthenResultWindow* run = nullptr;

    // Begins to strengthen, up to that level, all that the stone is for.
    void begin(int32_t level) {
        open(ItemTotalWorkType::MultiStrengthen);
        const ItemMultiStrengthenWindow& page = *hub->wndMultiStrengthen;
        EXPECT_EQ(listed(*page.itemSelectGrid->listGrid), Ids{}) << "without a stone";
        // The stone comes first, because the list is empty without it; then the level, as both
        // decide what the automatic selection picks.
        click(page.stoneGrid->iconOf(itemType("StrengthenStone_Weapon_01")));
        // The tabs begin at +1, so level 3 is at index 2 and level must be at least 1.
        click(page.strBtns->object()->children()[level - 1]->get<TabMenu>());
        click(page.Btn_AutoSelect);
        click(page.Btn_Confirm);
        // Confirming does not strengthen yet. It opens the window that runs the steps, each
        // started by its own Btn_Confirm.
        run = WindowManager::get<ItemMultiStrengthenResultWindow>(false);
        ASSERT_TRUE(run && run->isActive());
    }
    ItemMultiStrengthenResultListItem& row(int32_t place) const {
        return *run->grid->Objs().at(place)->get<ItemMultiStrengthenResultListItem>();
    }
    // The next step ends so, for the items in their order.
    void nextEnds(std::vector<ItemStrengthenResult> results) {
        // Copies the results, since the request arrives after this function has returned. The
        // answer stays in force until another is set.
        game.server.wire.answer<StrengthenItemMulti>([=](const StrengthenItemMulti& ask) {
            auto reply = std::make_shared<StrengthenItemMulti::Result>(&ask);
            reply->stoneCount = static_cast<int32_t>(ask.itemIds->size());
            for (std::size_t i = 0; i < ask.itemIds->size(); ++i) {
                auto& each =
                    *reply->results.edit().emplace_back(std::make_shared<StrengthenItemMulti::ResultElem>());
                each.itemId = (*ask.itemIds)[i];
                // There must be a result for each item still in the run; at throws if a test gives
                // too few.
                each.result = results.at(i);
            }
            return reply;
        });
    }
};

TEST_F(MultiStrengthening, RaisesTheLowestFirst) {
    for (const uint64_t id : {901, 902, 903}) give("WornSword_C", id);
    change(903, [](ItemSchema& item) { item.strengthen = 2; });
    give("WornShield_C", 904);
    begin(3);
    EXPECT_EQ(listed(*run->grid).size(), 3u) << "not the shield";
    // Two stones are needed, not three: 901 and 902 go from +0 to +1 while 903, already at +2,
    // waits.
    EXPECT_EQ(run->status->text + " " + run->stones->text, "Next: +1 201/2");
    EXPECT_FALSE(row(2).selected->activeSelf());
    // The first step lifts two items to +1, the second to +2, and the third takes all three to +3.
    // Until then the window cannot be closed.
    for (int step = 0; step < 3; ++step) {
        EXPECT_FALSE(run->Btn_Close->object()->activeSelf());
        click(run->Btn_Confirm);
    }
    EXPECT_EQ(toast(), "All done.");
    for (const uint64_t id : {901, 902, 903}) EXPECT_EQ(player.team->findItem(id)->strengthen, 3);
    EXPECT_TRUE(agrees());
    // The levels cost 50, 100 and 150. Two swords pay all three, which is 600, and 903 pays the
    // last alone, so 750 is gone.
    EXPECT_EQ(player.team->team.gold, 1'000'000 - 2 * (50 + 100 + 150) - 150);
    EXPECT_FALSE(run->Btn_Confirm->object()->activeSelf());
}

// Dozens of things would be at risk without a word.
TEST_F(MultiStrengthening, SaysWhatAFailureCanDo) {
    const auto sword = give("WornSword_C", 901);
    const std::pair<uint8_t, const char*> cases[] = {{0, ""},
                                                     {5, "A failure can damage equipment."},
                                                     {8, "A failure can cost a level."},
                                                     {14, "A failure can destroy equipment."}};
    for (const auto& [level, words] : cases) {
        // The warning goes by the present level of the item, so one sword is raised through the
        // cases and the window shown anew each time.
        sword->strengthen = level;
        ItemMultiStrengthenResultWindow::ShowWnd({sword}, itemType("StrengthenStone_Weapon_01"), 15);
        client.frames(2);
        const Label& risk = *WindowManager::get<ItemMultiStrengthenResultWindow>(false)->risk;
        // A label that is switched off counts as no warning.
        EXPECT_EQ(risk.object()->active() ? risk.text : "", words);
    }
}

// The reply names it by its id alone.
TEST_F(MultiStrengthening, ADestroyedItemVanishesAndTheOthersGoOn) {
    for (const uint64_t id : {901, 902, 903}) give("WornSword_C", id);
    begin(1);
    // In the order of the ids: 901 is destroyed, 902 fails and 903 is damaged.
    nextEnds({Destroyed, Failed, Damaged});
    click(run->Btn_Confirm);
    // The reply carries no item, just the id and the result, so the client has to remove the item
    // by itself.
    EXPECT_EQ(player.team->findItem(901), nullptr);
    EXPECT_TRUE(row(0).destroyEff->activeSelf() && row(1).failed->activeSelf() &&
                row(2).damagedEff->activeSelf());
    EXPECT_TRUE(row(0).icon->object()->activeSelf()) << "for a moment";
    // A damaged item takes no further part in the run.
    EXPECT_TRUE(row(2).disabled->activeSelf());
    client.wait(row(0).hideIconDelay);
    EXPECT_FALSE(row(0).icon->object()->activeSelf());
    // Three of the 201 stones are spent, and 902 is the one item left to try.
    EXPECT_EQ(run->stones->text, "198/1") << "the one that failed tries again";
    nextEnds({Downgraded});
    click(run->Btn_Confirm);
    // A lost level ends the run for an item as well, though it is below the level that was asked
    // for.
    EXPECT_EQ(toast(), "All done.") << "nothing remains";
}

TEST_F(MultiStrengthening, GoesOnWithoutWhatIsGoneByNow) {
    for (const uint64_t id : {901, 902}) give("WornSword_C", id);
    begin(3);
    click(run->Btn_Confirm);
    const auto sell = [this](uint64_t id) {
        // Removed on both sides without any message, so the windows have to be told to redraw.
        for (TeamInfo* each : bothSides(player)) each->inventory.removeItem(id);
        WindowManager::Invalidate();
        client.frames(2);
    };
    sell(901);
    // The first step used two of the 201 stones; with 901 gone the next needs one.
    EXPECT_EQ(run->stones->text, "199/1");
    click(run->Btn_Confirm);
    EXPECT_EQ(player.team->findItem(902)->strengthen, 2);
    sell(902);
    // The last item left at +2, short of the +3 that was asked for. The run must end all the same
    // and give the close button back.
    EXPECT_EQ(toast(), "All done.") << "nothing remains";
    EXPECT_TRUE(run->Btn_Close->object()->activeSelf());
}

// A sword may break in a step whose answer was lost, for example.
TEST_F(MultiStrengthening, GoesOnWithoutWhatBroke) {
    for (const uint64_t id : {901, 902}) give("WornSword_C", id);
    begin(1);
    // Breaks it after the run has begun, so the step itself must leave it out. Otherwise 902 would
    // not get its turn or the run would not end.
    change(901, [](ItemSchema& item) { item.SetFlag(ItemFlag::Broken); });
    click(run->Btn_Confirm);
    EXPECT_EQ(player.team->findItem(902)->strengthen, 1);
    EXPECT_EQ(toast(), "All done.");
}

// The list has fewer rows than items.
TEST_F(MultiStrengthening, AVanishingItemTakesNoOtherAlong) {
    for (uint64_t id = 901; id <= 950; ++id) give("WornSword_C", id);
    begin(1);
    // Fifty failures, of which the first is then turned into a loss.
    std::vector results(50, Failed);
    results[0] = Destroyed;
    nextEnds(results);
    click(run->Btn_Confirm);
    // Scrolls away while the icon of 901 is still waiting to be hidden. Its row may show another
    // item by then, and the wait lets that delay run out.
    run->grid->setPos(49);
    client.wait(4);
    for (SceneObject* const each : run->grid->Objs()) {
        const auto& shown = *each->get<ItemMultiStrengthenResultListItem>();
        // Rows in use must show their own item, with neither a hidden icon nor the effect of the
        // destroyed one.
        if (each->activeSelf())
            EXPECT_TRUE(shown.icon->object()->activeSelf() && !shown.destroyEff->activeSelf());
    }
    run->grid->setPos(0);
    client.frames(3);
    // Back at the top the loss is shown by item again: the first icon is gone, the second is not.
    EXPECT_FALSE(row(0).icon->object()->activeSelf());
    EXPECT_TRUE(row(1).icon->object()->activeSelf());
}

TEST_F(MultiStrengthening, GoesOnAfterARefusal) {
    give("WornSword_C", 901);
    begin(1);
    game.server.wire.answer<StrengthenItemMulti>(
        [](const auto& ask) { return refusal(&ask, "item.cannotstrengthen"); });
    click(run->Btn_Confirm);
    EXPECT_EQ(player.team->findItem(901)->strengthen, 0);
    // Takes the refusal back; the same window must then be able to repeat the step.
    game.server.wire.answer<StrengthenItemMulti>({});
    click(run->Btn_Confirm);
    EXPECT_EQ(player.team->findItem(901)->strengthen, 1);
}

// The window never asks for it, but the server grants it.
TEST_F(MultiStrengthening, TakesAGuardForEachItem) {
    StrengthenItemMulti request;
    for (const uint64_t id : {901, 902}) {
        give("WornSword_C", id);
        // One below the target of the request, so a single step is asked for.
        change(id, [](ItemSchema& item) { item.strengthen = 6; });
        request.itemIds.edit().push_back(id);
    }
    const auto guards = giveStack("GuardianStone", 5);
    request.targetStrengthen = 7;
    request.stone = itemType("StrengthenStone_Weapon_01");
    request.durabledownGuardType = itemType("GuardianStone");
    player.ask(request);
    // One guard for each of the two items, so three of the five are left.
    EXPECT_EQ(guards->num, 3);
    EXPECT_TRUE(agrees());
}

// --- From the bag ---

TEST(ItemTotalWork, ClosedByTheOperatorsItLeavesNoEmptyScreen) {
    PlayedField play{"WolfMeadow"};
    Operators operators;
    for (const ItemTotalWorkType each : EnumUtil<ItemTotalWorkType>::GetValues()) {
        // Shuts each kind of work in the order of the enum, so the last one pushed is the last
        // value.
        operators.closed.push_back(lockOf(each));
    }
    const auto* const hub = WindowManager::open<ItemTotalWorkWindow>();
    // No page may be opened, so the hub has closed itself, and the main menu that it had hidden
    // must be visible again.
    EXPECT_FALSE(hub->isOpened(false));
    EXPECT_TRUE(WindowManager::isOpened<MainMenuWindow>()) << "it was hidden for that";
    // Opens Regrade again, the last in the list. The hub is then asked for a page that is still
    // shut and has to turn to the one that is not.
    operators.closed.pop_back();
    WindowManager::open<ItemTotalWorkWindow>(false, {}, ItemTotalWorkType::MultiIdentify);
    EXPECT_EQ(hub->selectedTab, ItemTotalWorkType::Regrade) << "the only one";
}

TEST(ItemTotalWork, IsReachedFromTheBagAndComesAgainAfterItsResults) {
    PlayedField play{"WolfMeadow"};
    addItem("WornSword_C", 901);
    addMaterial("StrengthenStone_Weapon_01", 1);
    const auto* const bag = WindowManager::open<CharacterWindow>();
    play.client.frames(3);
    play.client.click(bag->inventory->Btn_MultiStrengthen);
    play.client.frames(2);
    const auto* const hub = WindowManager::get<ItemTotalWorkWindow>(false);
    ASSERT_TRUE(hub && hub->isActive() && hub->wndMultiStrengthen->isActive());
    // Must come before the automatic selection, which finds nothing while no stone is chosen.
    hub->wndMultiStrengthen->stoneGrid->setSelectItem(itemType("StrengthenStone_Weapon_01"));
    play.client.frames(2);
    play.client.click(hub->wndMultiStrengthen->Btn_AutoSelect);
    play.client.frames(2);
    play.client.click(hub->wndMultiStrengthen->Btn_Confirm);
    play.client.frames(2);
    // The result window has taken the hub's place. Closing it must bring back the hub with the
    // page it was left on.
    EXPECT_FALSE(hub->isActive());
    CloseBtn::DoClick();
    EXPECT_TRUE(hub->isActive() && hub->wndMultiStrengthen->isActive());
}

// Whoever has fallen reads how to get stronger.
TEST(ItemTotalWork, HelpsTheFallen) {
    PlayedField play{"WolfMeadow"};
    // Struck down on the server's side, so the client learns of it by message; hence the wait for
    // the popup.
    strikeDead(play.there());
    HudPart<DieHelpPopUp>& help = play.ui().popups->dieHelp;
    ASSERT_TRUE(play.client.until([&] { return help.isActive(); }, 20));
    play.client.frames(30);
    play.client.click(help->btnStrengthen);
    play.client.frames(2);
    const auto* const hub = WindowManager::get<ItemTotalWorkWindow>(false);
    ASSERT_TRUE(hub && hub->isActive() && hub->wndMultiStrengthen->isActive());
    CloseBtn::DoClick();
    // Reading about strengthening does not replace rising again, so the popup must return once the
    // hub is closed.
    EXPECT_TRUE(play.client.until([&] { return help.isActive(); }, 5)) << "he still has to rise";
}

} // namespace
} // namespace game
