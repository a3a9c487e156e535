/*
 * Plays the collection window against the game server, from giving things and pets to completing a
 * collection and what it brings the hero. The fixture sets up the client's and the server's copy
 * of the team alike, because the server decides on a request while the window shows the client's
 * copy; afterwards the two are compared. Most tests choose a row by the collection's id, open the
 * panel for one of its places and confirm there. Others slow the line or let time pass, and in
 * those the order of clicking, waiting and checking is what is tested.
 */
#include "client/collections/sets/CollectionWindow.h"

#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/collections/sets/CollectionAutoCompleteWidget.h"
#include "client/collections/sets/CollectionImprintWidget.h"
#include "client/collections/sets/CollectionListItem.h"
#include "client/collections/sets/CollectionListWidget.h"
#include "client/collections/sets/CollectionMaterialWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/session/HeroNews.h"
#include "client/net/stores/IStore.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "data/collections/CollectionTable.h"
#include "messages/achievements/Collections.h"
#include "records/team/pets/PetSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PressKey.h"

namespace game {
namespace {

using testing::ElementsAre;

class CollectionWindowTest : public PlayedBag {
protected:
    CollectionWindowTest() {
        // Both sides get the same gold, since agreesOnCollections compares it at the end.
        for (TeamInfo* each : bothSides(player)) each->team.gold = 5000;
    }

    CollectionWindow* open(CollectionType type) {
        auto* const window = WindowManager::open<CollectionWindow>(false, type);
        client.frames(3);
        return window;
    }
    // Takes the ids from the list's own entries, in order, while rowOf looks for a row on the
    // screen.
    static std::vector<int32_t> listed(const CollectionWindow& window) {
        std::vector<int32_t> ids;
        for (int32_t i = 0; i < window.list->count(); ++i) ids.push_back(window.list->at(i).id);
        return ids;
    }
    // Rows that are switched off may still hold an earlier entry, so they are passed over before
    // their data is read. Null means that the collection is not shown, and the test about events
    // uses it as its answer.
    static Component* rowOf(const SmartGrid& grid, int32_t id) {
        for (SceneObject* const each : grid.Objs()) {
            auto* const row = each->get<CollectionListItem>();
            if (each->activeSelf() && row->data()->id == id) return row;
        }
        return nullptr;
    }
    static Component* placeOf(const CollectionWindow& window, std::size_t place) {
        return window.detail->matGrid->Objs().at(place)->get<CollectionMaterialWidget>();
    }
    // Gives him a pet on both sides.
    void givePet(const char* kind, uint64_t id) {
        for (TeamInfo* each : bothSides(player)) {
            // Each side gets a pet object of its own with the same id. A shared one would let a
            // change on one side appear on the other without any message.
            each->addPet(std::make_shared<PetSchema>(id, 0, kind));
        }
    }
    // What the server's hero has of it.
    float buffOf(MonsterAbilityType type) const {
        // The hero is made anew from the server's team on each call, so the sum holds what has
        // been completed by then. It adds bare values and does not tell rates from points.
        float sum = 0;
        const auto hero = player.theirs().CreateHero();
        for (const auto& buff : *hero->staticBufs) {
            if (buff.abilityType == type) sum += buff.amount.val;
        }
        return sum;
    }
    bool agreesOnCollections() const {
        return bytesOf(player.team->collection) == bytesOf(player.theirs().collection) &&
               player.team->team.gold == player.theirs().team.gold;
    }
};

// The player goes from the first pelt to the health that the collection brings.
TEST_F(CollectionWindowTest, WhatAHeroFindsMakesHimStronger) {
    giveStack("WolfPelt", 12);
    auto* const window = open(CollectionType::Item);
    click(rowOf(*window->list->grid, 4));
    EXPECT_EQ(window->detail->tmp_title->text, "First hunt");
    click(window->detail->Btn_Complete);
    EXPECT_EQ(toast(), "Something is still missing.");
    // Clicking a place opens the panel where things are given for it.
    click(placeOf(*window, 0));
    auto* const panel = window->detail->imprintWidget.get();
    ASSERT_TRUE(panel->isActive());
    click(panel->Btn_Confirm);
    EXPECT_EQ(toast(), "Choose what you want to give.");
    click(panel->itemSelectGrid->GetFirst()->get<ItemIconWidget>());
    EXPECT_EQ(panel->GetImprintingCount(), 1) << "nobody asks how many of one";
    click(panel->Btn_Confirm);
    // The panel closes by itself once its effects have played, so the test waits for that instead
    // of closing it.
    client.until([&] { return !panel->isActive(); }, 3);
    EXPECT_FALSE(panel->isActive());
    EXPECT_TRUE(agrees() && agreesOnCollections());
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("WolfPelt")), 11);

    // Measured after the pelt was given and before completing, so the 200 can only come from the
    // completed collection.
    const float before = buffOf(MonsterAbilityType::MaxHp);
    click(window->detail->Btn_Complete);
    EXPECT_TRUE(player.theirs().isCollectionCompleted(4));
    EXPECT_EQ(buffOf(MonsterAbilityType::MaxHp), before + 200);
    EXPECT_TRUE(agreesOnCollections());
}

// The list is empty then, and the last one stays beside it.
TEST_F(CollectionWindowTest, CompletesNothingTwiceWhenAllAreComplete) {
    const auto rows = Data::CollectionTable()->get(CollectionType::Item);
    for (TeamInfo* each : bothSides(player)) {
        for (const CollectionData* const row : rows) {
            // Fills each place to its full count, so that no missing material can be what holds
            // the button back later.
            for (int32_t i = 0; i < std::ssize(row->materials); ++i)
                each->addCollectionImprint(row->id, i, row->materials[i].count);
        }
    }
    auto* const window = open(CollectionType::Item);
    // They are completed only now, with the window open, so that the detail page already has an
    // entry to keep when the list runs empty.
    for (TeamInfo* each : bothSides(player)) {
        for (const CollectionData* const row : rows) each->addCollectionsCompleted(row->id, 0);
    }
    // The teams were changed directly, which tells no window, so the windows are asked to read
    // them again.
    WindowManager::Invalidate();
    client.frames(3);
    ASSERT_EQ(window->list->count(), 0);
    click(window->detail->Btn_Complete);
    // It is not enough that the server would refuse: no request may have been sent at all.
    EXPECT_TRUE(game.server.wire.all<NetMsg::CollectionComplete>().empty());
}

TEST_F(CollectionWindowTest, GivesNothingToAnotherThanTheChosenOne) {
    giveStack("WolfPelt", 12);
    auto* const window = open(CollectionType::Item);
    click(rowOf(*window->list->grid, 4));
    click(placeOf(*window, 0));
    ASSERT_TRUE(window->detail->imprintWidget->isActive());
    // The panel was opened for collection 4. If it stayed open, a confirmation could give the
    // pelts to a collection that is no longer the chosen one.
    click(rowOf(*window->list->grid, 2));
    EXPECT_FALSE(window->detail->imprintWidget->isActive());
}

TEST_F(CollectionWindowTest, GivesAsManyAsThePadShows) {
    giveStack("WolfPelt", 18);
    auto* const window = open(CollectionType::Item);
    click(rowOf(*window->list->grid, 2));
    click(placeOf(*window, 0));
    auto* const panel = window->detail->imprintWidget.get();
    // The keys of the pad are found by the names of their objects.
    const auto type = [&](const char* key) { click(panel->numPad->object()->find(key)->get<Button>()); };
    // Digits are put at the end of the number: 1, then 12. Backspace takes the last one off and
    // leaves 1, and a 9 would make 19, which is cut to the 18 pelts he has.
    type("1");
    type("2");
    EXPECT_EQ(panel->GetImprintingCount(), 12);
    EXPECT_EQ(panel->tmp_price->text, "12");
    type("Btn_Backspace");
    EXPECT_EQ(panel->tmp_amount->text, "1 / 30");
    EXPECT_EQ(panel->GetImprintingCount(), 1);
    type("9");
    EXPECT_EQ(panel->GetImprintingCount(), 18) << "all that he has";
    // Works on the cut number: 18 loses its 8, so the enter key gives one pelt and not 18.
    type("Btn_Backspace");
    pressKey(Key::enter);
    client.until([&] { return !panel->isActive(); }, 3);
    EXPECT_EQ(mine().getCollectionImprinted(*window->detail->data(), 0), 1);
    EXPECT_TRUE(agrees() && agreesOnCollections());
}

TEST_F(CollectionWindowTest, GivesNoMoreThanIsLeftByNow) {
    giveStack("WolfPelt", 18);
    auto* const window = open(CollectionType::Item);
    click(rowOf(*window->list->grid, 2));
    click(placeOf(*window, 0));
    auto* const panel = window->detail->imprintWidget.get();
    for (const char* key : {"1", "5"}) click(panel->numPad->object()->find(key)->get<Button>());
    const auto pelt = itemNumber("WolfPelt");
    // He has typed 15 and loses 10 of his 18 pelts, so 8 are left. The panel has to lower the
    // number by itself before he confirms.
    for (TeamInfo* each : bothSides(player)) each->inventory.takeMaterial(pelt, 10);
    WindowManager::Invalidate();
    client.frames(3);
    EXPECT_EQ(panel->tmp_amount->text, "8 / 30");
    click(panel->Btn_Confirm);
    EXPECT_EQ(mine().getCollectionImprinted(*window->detail->data(), 0), 8);
}

// The back key works while the effects play.
TEST_F(CollectionWindowTest, LeavingDuringTheCelebrationLosesNothing) {
    giveStack("WolfPelt", 2);
    int changes = 0;
    // Counts how often the client announces a changed inventory. The link lives to the end of the
    // test.
    const EventLink hearing(Session::onModifiedInventory, [&] { ++changes; });
    auto* const window = open(CollectionType::Item);
    click(rowOf(*window->list->grid, 4));
    click(placeOf(*window, 0));
    auto* const panel = window->detail->imprintWidget.get();
    click(panel->itemSelectGrid->GetFirst()->get<ItemIconWidget>());
    // Goes through the client directly and then waits only until the effect shows, so that the
    // back key comes in the middle of it.
    client.click(panel->Btn_Confirm);
    ASSERT_TRUE(client.until([&] { return panel->fxImprint->activeSelf(); }, 2));
    CloseBtn::DoClick();
    EXPECT_FALSE(panel->isActive());
    // Leaving early must still announce the change, and the end of the effects must not announce
    // it a second time.
    EXPECT_EQ(changes, 1);
    client.frames(3);
    EXPECT_TRUE(placeOf(*window, 0)->object()->get<CollectionMaterialWidget>()->completed->activeSelf());

    // Now the window itself is left during the celebration of the whole collection. A hold on the
    // detail page that outlived it would keep number 2 from being shown after opening again.
    click(window->detail->Btn_Complete);
    CloseBtn::DoClick();
    ASSERT_FALSE(window->isActive());
    open(CollectionType::Item);
    click(rowOf(*window->list->grid, 2));
    EXPECT_EQ(window->detail->data()->id, 2);
}

TEST_F(CollectionWindowTest, ChoosesTheNextOneAfterTheCelebration) {
    // Nothing below names this store. It has to live through the click without enough gold, where
    // no shop may have any to sell.
    const struct : IStore {
    } nobodySells;
    // The one place of collection 4 is filled on both sides, so that only the gold decides.
    for (TeamInfo* each : bothSides(player)) each->setCollectionImprinteds(4, {1});
    auto* const window = open(CollectionType::Item);
    // Only the client's gold falls to 49, so the window itself notices the lack. The real amount
    // is put back before the completion that should succeed, or the two sides would differ.
    const int64_t gold = std::exchange(mine().team.gold, 49);
    click(rowOf(*window->list->grid, 4));
    click(window->detail->Btn_Complete);
    EXPECT_EQ(toast(), "You are short of gold.") << "no shop sells any";
    mine().team.gold = gold;
    window->detail->DoInvalidate();
    click(window->detail->Btn_Complete);
    // While the effects play, the page keeps number 4 and remembers what it was asked to show. The
    // later wish replaces the earlier one: 8 is dropped and 9 appears.
    window->detail->Set(Data::CollectionTable()->Get(8));
    window->detail->Set(Data::CollectionTable()->Get(9));
    EXPECT_EQ(window->detail->data()->id, 4);
    EXPECT_TRUE(client.until([&] { return window->detail->data()->id != 4; }, 3));
    EXPECT_EQ(window->detail->data()->id, 9);
}

TEST_F(CollectionWindowTest, AnAnswerThatDoesNotComeHoldsNobodyUp) {
    for (TeamInfo* each : bothSides(player)) each->setCollectionImprinteds(4, {1});
    auto* const window = open(CollectionType::Item);
    click(rowOf(*window->list->grid, 4));
    // The lag is counted in frames, 30 to a second, so the answer takes more than 16 seconds.
    game.server.wire.lag = 500;
    click(window->detail->Btn_Complete);
    // Longer than clicks are held off for an answer, yet far shorter than the lag: the next click
    // works while the answer is still on its way.
    client.wait(5.5f);
    click(rowOf(*window->list->grid, 2));
    EXPECT_EQ(window->detail->data()->id, 2);
    // The late answer must still count for collection 4, although number 2 is on the page by now.
    EXPECT_TRUE(client.until([] { return mine().isCollectionCompleted(4); }, 20));
    // Removes a message that may still be showing, so that one seen after the wait could only come
    // from the late answer.
    Toast::SkipToast();
    client.wait(3);
    EXPECT_FALSE(Toast::isShown()) << "that would be for the other one";
}

// --- The list ---

TEST_F(CollectionWindowTest, EventsBeginAndEndWhileItIsOpen) {
    auto& row = changeable(*Data::CollectionTable()->Get(4));
    // The added 3 are seconds, so the event begins shortly after the window has opened without it.
    const DateTimeOffset soon = TimeUtil::FromUSec(TimeUtil::GetCurrentUSec() + 3);
    row.eventStartTime = soon;
    const auto* const window = open(CollectionType::Item);
    EXPECT_FALSE(rowOf(*window->list->grid, 4));
    // Nothing is clicked or invalidated here: the open window has to notice by itself that the
    // time has come.
    EXPECT_TRUE(client.until([&] { return rowOf(*window->list->grid, 4); }, 70));
    // Taken from the clock anew, since waiting for the beginning has used up time.
    row.eventEndTime = TimeUtil::FromUSec(TimeUtil::GetCurrentUSec() + 3);
    EXPECT_TRUE(client.until([&] { return !rowOf(*window->list->grid, 4); }, 70));
    // The row belongs to the table and not to this test, so its times are cleared again.
    row.eventStartTime = row.eventEndTime = {};
}

TEST_F(CollectionWindowTest, WhatCanTakeSomethingComesFirst) {
    giveStack("HealingHerb", 1);
    // Only the client's team is changed, which is enough for a test of how the window sorts.
    mine().setCollectionImprinteds(9, {1, 0});
    mine().addCollectionsCompleted(1, 0);
    // This choice is kept in the saved data, so it is set before opening for the result not to
    // depend on an earlier one.
    ClientSaveData::CollectionListIncludeCompleted.set(false);
    auto* const window = open(CollectionType::Item);
    // Entries 8 and 9 can take the herb and go before the others. Number 1 is complete, so it is
    // left out, and it comes last once complete ones are included.
    EXPECT_THAT(listed(*window), ElementsAre(8, 9, 2, 4, 10));
    EXPECT_EQ(window->list->selected()->id, 8);
    click(window->list->includeCompleted);
    EXPECT_THAT(listed(*window), ElementsAre(8, 9, 2, 4, 10, 1));
    window->Close();
    open(CollectionType::Item);
    EXPECT_EQ(window->list->count(), 6) << "the choice is kept";
    ClientSaveData::SetCollectionStatFilterSelected(MonsterAbilityType::MaxHp, true);
    // The filter was set in the saved data and not by a click, so the window is told to read it.
    window->InvalidateNow();
    EXPECT_THAT(listed(*window), ElementsAre(2, 4));
    // Saved choices outlive the window, so both are put back.
    ClientSaveData::SetCollectionStatFilterSelected(MonsterAbilityType::MaxHp, false);
    ClientSaveData::CollectionListIncludeCompleted.set(false);
}

TEST_F(CollectionWindowTest, ThoseForATimeHaveSwitchesForTheirKinds) {
    auto* const window = open(CollectionType::Period);
    CollectionListWidget& list = *window->list;
    EXPECT_FALSE(list.includeCompleted->object()->activeSelf());
    EXPECT_THAT(listed(*window), ElementsAre(3));
    // Opens the switches only to see what the back key does: it must close them and leave the
    // window open.
    click(list.btnPeriodFilter);
    CloseBtn::DoClick();
    ASSERT_TRUE(window->isActive() && !list.objPeriodFilter->active()) << "the back key closes only them";
    click(list.btnPeriodFilter);
    std::map<std::string, CollectionPeriodFilterElement*> switches;
    // Looks through the switched-off elements too, and then keeps only those that are shown: All,
    // includeCompleted and Pet.
    for (auto* const each : list.objPeriodFilter->allInTree<CollectionPeriodFilterElement>(true)) {
        if (each->object()->activeSelf()) switches[toText(each->filterType)] = each;
    }
    ASSERT_EQ(switches.size(), 3u) << "there are only pets";
    // Switched on first, so that it can be seen to go off along with the last kind.
    click(switches["includeCompleted"]->selectTab);
    // Pet is the only kind here, so without it nothing is left to list, and the other two switches
    // go off as well.
    click(switches["Pet"]->selectTab);
    EXPECT_EQ(list.count(), 0);
    EXPECT_FALSE(switches["All"]->selectTab->selected() ||
                 switches["includeCompleted"]->selectTab->selected());
    click(switches["includeCompleted"]->selectTab);
    EXPECT_EQ(toast(), "Choose a kind first.");
    // Puts an entry on the page that is not in this list. When the list fills again, the page has
    // to return to the one that is selected there.
    window->detail->Set(Data::CollectionTable()->Get(4));
    click(switches["All"]->selectTab);
    EXPECT_THAT(listed(*window), ElementsAre(3));
    EXPECT_EQ(window->detail->data()->id, 3) << "the one that is selected";
}

TEST_F(CollectionWindowTest, WhatHasEndedCanBeCollectedAgain) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (TeamInfo* each : bothSides(player)) {
        // Number 3 ends after 20 seconds and number 4 after 900, so a wait of 21 seconds must end
        // the first and spare the second.
        each->addCollectionsCompleted(3, now + 20);
        each->addCollectionsCompleted(4, now + 900);
    }
    EXPECT_GT(buffOf(MonsterAbilityType::ExpBonus), 0);
    open(CollectionType::Period);
    EXPECT_TRUE(mine().isCollectionCompleted(3));
    client.wait(21);
    EXPECT_FALSE(mine().isCollectionCompleted(3));
    EXPECT_TRUE(mine().isCollectionCompleted(4));
    // The bonus goes on the server too, since buffOf builds its hero there.
    EXPECT_EQ(buffOf(MonsterAbilityType::ExpBonus), 0);
}

TEST_F(CollectionWindowTest, WhatHasEndedHelpsNobodyWhateverIsOpen) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (TeamInfo* each : bothSides(player)) each->addCollectionsCompleted(3, now + 20);
    // No window is open in this test, so the ending cannot depend on one.
    client.wait(21);
    EXPECT_TRUE(mine().collection.collected.empty());
    EXPECT_TRUE(agreesOnCollections());
}

TEST_F(CollectionWindowTest, APetThatSearchesIsNotTaken) {
    givePet("Owl", 21);
    // With a search end time set, the pet counts as out searching on both sides.
    for (TeamInfo* each : bothSides(player)) each->findPet(21)->searchEndTime = 5;
    NetMsg::CollectionImprint ask;
    // Asked past the window, which would not let this pet be chosen, so that the server's own
    // refusal is seen. The pet must still be there afterwards.
    ask.collectionId = 3;
    ask.itemIds = {21};
    EXPECT_EQ(player.refused(ask), "pet.searching");
    EXPECT_TRUE(player.theirs().findPet(21));

    // A second owl is free, so there is one that could be given. The first icon is still the one
    // that searches, and clicking it must choose nothing.
    givePet("Owl", 22);
    auto* const window = open(CollectionType::Period);
    click(rowOf(*window->list->grid, 3));
    click(placeOf(*window, 0));
    click(window->detail->imprintWidget->itemSelectGrid->GetFirst()->get<ItemIconWidget>());
    EXPECT_EQ(toast(), "It is out searching.");
    EXPECT_EQ(window->detail->imprintWidget->GetImprintingCount(), 0);
}

// --- All at once ---

TEST_F(CollectionWindowTest, GivesAllButOneOfEach) {
    for (uint64_t id = 21; id <= 23; ++id) givePet("Owl", id);
    givePet("Fox", 24);
    giveStack("WolfPelt", 5);
    auto* const window = open(CollectionType::Pet);
    click(window->Btn_AutoComplete);
    CollectionAutoCompleteWidget& panel = *window->autoComplete;
    EXPECT_THAT(panel.list(), ElementsAre(Data::CollectionTable()->Get(3), Data::CollectionTable()->Get(6)));
    // One of each kind is kept back, so two of the three owls go at 50 each, and with the 300 that
    // makes 400. The only fox stays, and so does the last owl.
    EXPECT_EQ(panel.totalPrice(), 2 * 50 + 300) << "no owl is left for the second one";
    const int64_t gold = mine().team.gold;
    click(panel.Btn_Confirm);
    // The block lies over the panel for as long as a run goes on, so its end marks the end of the
    // run.
    EXPECT_TRUE(client.until([&] { return !panel.block->activeSelf(); }, 5));
    EXPECT_EQ(gold - mine().team.gold, 400);
    EXPECT_TRUE(mine().isCollectionCompleted(3));
    EXPECT_EQ(mine().petList.size(), 2u);
    // Now the last of a kind may go as well. The owl left over costs 50 and the fox 100, which
    // with the 300 makes 450 and completes number 6.
    click(panel.Tab_RemainCheck);
    EXPECT_EQ(panel.totalPrice(), 50 + 100 + 300);
    click(panel.Btn_Confirm);
    EXPECT_TRUE(client.until([&] { return mine().isCollectionCompleted(6); }, 5));
    EXPECT_TRUE(mine().petList.empty() && agreesOnCollections());
}

TEST_F(CollectionWindowTest, ARunTellsOnceHowStrongItMade) {
    // Four owls and two foxes: with one of each kept back, three owls and a fox are enough for
    // both collections.
    for (uint64_t id = 21; id <= 26; ++id) givePet(id < 25 ? "Owl" : "Fox", id);
    auto* const window = open(CollectionType::Pet);
    int told = 0;
    window->listen(heroNews.power, [&](const auto&, const auto&) { ++told; });
    click(window->Btn_AutoComplete);
    click(window->autoComplete->Btn_Confirm);
    EXPECT_TRUE(client.until([&] { return !window->autoComplete->block->activeSelf(); }, 5));
    EXPECT_TRUE(mine().isCollectionCompleted(3) && mine().isCollectionCompleted(6));
    // Two collections were completed in one run, so a count of 2 would mean that each was told by
    // itself.
    EXPECT_EQ(told, 1);
}

TEST_F(CollectionWindowTest, TellsThePriceAlsoWhereNothingIsMissing) {
    auto& row = changeable(*Data::CollectionTable()->Get(6));
    // Without materials, only the cost of completing is left in the price, and the collection must
    // still be offered.
    row.materials.clear();
    auto* const window = open(CollectionType::Pet);
    click(window->Btn_AutoComplete);
    EXPECT_THAT(window->autoComplete->list(), ElementsAre(&row));
    EXPECT_EQ(window->autoComplete->totalPrice(), row.collectCost);
}

TEST_F(CollectionWindowTest, GoesOnWhenOneIsRefused) {
    for (uint64_t id = 21; id <= 24; ++id) givePet("Owl", id);
    auto* const window = open(CollectionType::Pet);
    click(window->Btn_AutoComplete);
    using NetMsg::CollectionImprint;
    int asked = 0;
    // Takes the server's place for this message and refuses each request, counting them.
    game.server.wire.answer<CollectionImprint>([&](const CollectionImprint& ask) {
        ++asked;
        return refusal(&ask, "collection.closed");
    });
    click(window->autoComplete->Btn_Confirm);
    EXPECT_TRUE(client.until([&] { return !window->autoComplete->block->activeSelf(); }, 5));
    EXPECT_EQ(asked, 2) << "for the next one, too";
    EXPECT_EQ(toast(), "This collection is closed now.");
    // With both requests refused, the client must not have taken any pet out in advance.
    EXPECT_EQ(mine().petList.size(), 4u);
    EXPECT_FALSE(mine().isCollectionCompleted(3));
}

// On a slow line the player closes the window, comes back and begins anew before the first answer.
TEST_F(CollectionWindowTest, GoesOnAfterAnEarlierRequest) {
    for (uint64_t id = 21; id <= 24; ++id) givePet("Owl", id);
    auto* const window = open(CollectionType::Pet);
    game.server.wire.lag = 12 * 30; // 12 seconds
    // Each round waits 6 of the 12 seconds, so the second run begins before the first has had its
    // answer. The window is closed only in the first round.
    for (const bool leaves : {true, false}) {
        click(window->Btn_AutoComplete);
        click(window->autoComplete->Btn_Confirm);
        client.wait(6); // so long his fingers are held off
        if (leaves) window->Close();
    }
    game.server.wire.lag = 0;
    // The run has to end although the answer to an older request came in between. If the panel
    // stayed blocked, the player could not go on.
    EXPECT_TRUE(client.until([&] { return !window->autoComplete->block->activeSelf(); }, 40));
    EXPECT_TRUE(agreesOnCollections());
}

TEST_F(CollectionWindowTest, TheBackKeyClosesWhatLiesAboveFirst) {
    auto* const window = open(CollectionType::Item);
    click(window->Btn_AutoComplete);
    // Close returns false when it has only closed something lying above the window, and true when
    // the window itself goes.
    EXPECT_FALSE(window->Close());
    EXPECT_FALSE(window->autoComplete->isActive());
    // Opens the panel for the first place of the shown collection without a click, as the second
    // thing that can lie above.
    window->detail->OnImprint(*window->detail->data(), 0);
    EXPECT_FALSE(window->Close());
    EXPECT_TRUE(window->Close());
}

} // namespace
} // namespace game
