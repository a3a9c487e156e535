/*
 * Checks how pets and vehicles are fed, from the bare sums of CompanionGrowth to the widget, the
 * server's answer and the automatic feeder. The widget tests open a window through openMeal(),
 * move tiles between the offered and the chosen grid with tapThing(), confirm, and then compare
 * the companion on the client with the one on the server. Two figures run through the
 * expectations: a PetCookie brings 60 and a WornSword_C brings 20. Tests that set a state by hand
 * do so on both sides, unless the difference between the sides is what they are about.
 */
#include "client/skills/pets/PetLevelUpWidget.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/inventory/filter/ItemFilter.h"
#include "client/inventory/filter/ItemFilterTab.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/news/NotifierManager.h"
#include "client/skills/pets/PetWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "data/parameters/GameParameters.h"
#include "engine/ui/Canvas.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "state/companions/CompanionGrowth.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/client/PlayedCompanions.h"

namespace game {
namespace {

using testing::ElementsAre;

class PetLevelUpWidgetTest : public PlayedCompanions {
protected:
    // Goes the player's way, by the button of the window, and then takes the widget out of the
    // window's tree. PetWindow leads to the pet's widget and whatever else is passed leads to the
    // vehicle's, so another window type would need a case of its own here.
    template <class Window>
    auto& openMeal() {
        auto* const window = WindowManager::open<Window>();
        click(window->Btn_Feed);
        using Widget =
            std::conditional_t<std::is_same_v<Window, PetWindow>, PetLevelUpWidget, VehicleLevelUpWidget>;
        return *window->object()->template getInTree<Widget>(true);
    }
    // The types of the tiles that are shown.
    static std::vector<std::string> things(const SmartGrid& grid) {
        std::vector<std::string> names;
        for (const ItemIconWidget* const each : rowsOf<ItemIconWidget>(grid)) {
            const auto belong = each->GetBelong();
            // Tiles without a belonging are left out here, but tapThing() counts them. A place in
            // this list fits tapThing() as long as no such tile stands before it.
            if (belong) names.push_back(EnumUtil<ItemType>::ToString(each->itemType()));
        }
        return names;
    }
    void tapThing(const SmartGrid& grid, std::size_t place) {
        const auto tiles = rowsOf<ItemIconWidget>(grid);
        // A failed ASSERT leaves just this helper. The test itself goes on without the tap, so its
        // later expectations may fail as well.
        ASSERT_LT(place, tiles.size());
        click(tiles[place]);
    }
    // Hands out the shared row itself, not a copy, and dereferences the lookup unchecked, so the
    // name has to be a known item.
    static ItemData& row(const char* name) { return changeable(*Data::GetItemData(itemType(name))); }
};

// Feeds the calculation directly, without window or server. The roast brings half of what the
// current level takes: 25 at first, then 85 + 50 = 135 on the second level, which takes 100. The
// cookie adds a fixed 60 in between, 25 + 60 = 85, and that passes the 50 of the first level.
TEST_F(PetLevelUpWidgetTest, WhatAThingBringsMayDependOnTheLevel) {
    const ItemData &cookie = row("PetCookie"), &roast = row("PetRoast");
    CompanionGrowth growth("pet", GradeType::C, 0);
    growth.eat(roast); // half of the 50 that the first level takes
    EXPECT_EQ(growth.gained(), 25);
    growth.eat(cookie);
    EXPECT_TRUE(growth.gained() == 85 && growth.level() == 2);
    growth.eat(roast);
    EXPECT_EQ(growth.gained(), 135);
    growth.eat(row("WolfPelt"));
    EXPECT_EQ(growth.gained(), 135) << "nobody eats that";
    EXPECT_FALSE(growth.isGrownUp());
    // So many cookies at 60 apiece go far beyond 32 bits. The sum has to stop at the largest
    // value, as a negative one would make the pet small again.
    growth.eat(cookie, INT32_MAX);
    EXPECT_TRUE(growth.isGrownUp());
    EXPECT_EQ(growth.exp(), INT32_MAX) << "no sum wraps around";
}

TEST_F(PetLevelUpWidgetTest, WhatAPetHasEatenWaitsForNoCollection) {
    // Update() has to run before check(), so that the count is taken from the present state and
    // not from an earlier one.
    const auto waits = [] {
        NotifierManager::Update();
        return NotifierManager::check({NotifyType::Collection}) > 0;
    };
    bringPet("Owl", 21);
    mine().team.selectedPetId = player.theirs().team.selectedPetId = 21; // or it would do for one itself
    give("WornSword_C", 9);
    // The event is fired by hand after the sword was given, so that the notifier takes notice of
    // it before the first waits().
    Session::fireInventoryModified();
    EXPECT_TRUE(waits());
    NetMsg::LevelUpPet meal;
    meal.petId = 21;
    meal.itemUids = {9};
    // The request goes straight to the server, without the widget. No event is fired by hand
    // afterwards: the answer itself has to make the notice go away.
    player.ask(meal);
    EXPECT_FALSE(waits());
}

TEST_F(PetLevelUpWidgetTest, APetEatsWhatThePlayerCanSpare) {
    const auto owl = bringPet("Owl", 21);
    give("WornSword_C", 1);
    give("CopperRing", 2, ItemFlag::Locked);
    give("WornSword_B", 3);
    // Worn on both sides, as the client decides by its own copy what it offers and the server by
    // its own what it refuses.
    for (TeamInfo* each : bothSides(player)) {
        each->inventory.equip(each->findItem(3), ItemSlotType::Equip_Weapon);
    }
    giveStack("PetCookie", 3);
    giveStack("WolfPelt", 5);
    PetLevelUpWidget& meal = openMeal<PetWindow>();
    const SmartGrid &offered = *meal.selectGrid->listGrid, &taken = *meal.selectedGrid;
    // A stack is spread into one tile for each piece. The locked ring, the worn sword and the
    // pelts, which nobody eats, are missing.
    EXPECT_THAT(things(offered), ElementsAre("PetCookie", "PetCookie", "PetCookie", "WornSword_C"));
    // The sword goes first, from place 3. The cookies then move up, so place 0 is a cookie both
    // times, and the sum is 20 + 60 + 60 = 140.
    tapThing(offered, 3);
    tapThing(offered, 0);
    tapThing(offered, 0);
    EXPECT_THAT(things(offered), ElementsAre("PetCookie"));
    EXPECT_EQ(meal.AccumExp(), 140);
    // A tap in the lower grid takes a thing back. One cookie less leaves 80.
    tapThing(taken, 1);
    EXPECT_THAT(things(taken), ElementsAre("WornSword_C", "PetCookie"));
    // The labels are read after a pause, when they have arrived at their final values.
    client.wait(1.2f);
    EXPECT_TRUE(meal.tmp_levelBefore->text == "1" && meal.tmp_levelAfter->text == "2");
    // Of the 80, the first level takes 50. The other 30 count towards the 100 of the second.
    EXPECT_EQ(meal.tmp_expLabel->text, "30 / 100");
    click(meal.btn_Ok);
    EXPECT_EQ(owl->exp, 80);
    EXPECT_EQ(owl->level, 2);
    EXPECT_EQ(player.theirs().findPet(21)->exp, 80);
    EXPECT_TRUE(things(taken).empty());
    EXPECT_TRUE(agrees());
    EXPECT_FALSE(mine().findItem(1));

    // Sends a request past the widget, which would not offer such things, so that the server's own
    // checks are tested. It returns the server's reason.
    const auto refused = [&](std::vector<uint64_t> items, const char* food, int32_t num) {
        NetMsg::LevelUpPet unfair;
        unfair.petId = 21;
        unfair.itemUids = items;
        unfair.materials = {std::make_shared<MaterialSchema>(0, itemNumber(food), num)};
        return player.refused(unfair);
    };
    EXPECT_EQ(refused({}, "PetCookie", 3), "companion.cannoteat") << "he has two";
    EXPECT_EQ(refused({}, "PetCookie", -1), "companion.cannoteat");
    EXPECT_EQ(refused({}, "WolfPelt", 1), "companion.cannoteat");
    // The first sword is eaten already, the ring is locked and the other sword is worn. The cookie
    // beside them is a valid one, so the refusal has to come from the item, and the cookie must
    // not be lost with it.
    for (const uint64_t id : {1, 2, 3}) EXPECT_EQ(refused({id}, "PetCookie", 1), "companion.cannoteat") << id;
    EXPECT_TRUE(agrees());
}

// The pet eats equipment first and then each kind of food, in whatever order they were tapped.
TEST_F(PetLevelUpWidgetTest, GrowsAsFarAsTheWindowSays) {
    const auto owl = bringPet("Owl", 21);
    give("WornSword_C", 1);
    giveStack("PetCookie", 1);
    giveStack("PetRoast", 2);
    PetLevelUpWidget& meal = openMeal<PetWindow>();
    // Offered are cookie, roast, roast and sword. Place 1 is a roast, and after it place 0 gives
    // the cookie, the other roast and the sword.
    for (const std::size_t place : {1, 0, 0, 0}) tapThing(*meal.selectGrid->listGrid, place);
    EXPECT_THAT(things(*meal.selectedGrid), ElementsAre("PetRoast", "PetCookie", "PetRoast", "WornSword_C"));
    // Read before the click, which empties the choice. The order matters for the sum: a roast
    // eaten first would bring 25, but after sword and cookie, at 80 and on the second level, it
    // brings 50. Widget and server have to reckon in the same order.
    const int32_t promised = meal.AccumExp();
    click(meal.btn_Ok);
    EXPECT_EQ(owl->exp, promised);
}

TEST_F(PetLevelUpWidgetTest, AFilterFeedsItUntilItIsGrownUp) {
    const auto pony = bringVehicle("Pony", 31);
    player.theirs().findVehicle(31)->exp = pony->exp = 2150; // the last level begins at 2,250
    giveStack("PetCookie", 5);
    give("WornSword_C", 1);
    ItemFilter filter;
    // Lets the cookies through but not the sword. It is saved under the vehicle's widget type
    // before the window opens, and containAction() then applies it.
    filter.set(ItemFilter::CategoryType::Consumable, "Exp_1", true);
    filter.save(ItemFilter::WidgetType::VehicleLevelUp);
    VehicleLevelUpWidget& meal = openMeal<VehicleWindow>();
    meal.filterTab->containAction();
    client.frames(2);
    // The pony lacks 100. One cookie makes 2,210, which is too little, and the second makes 2,270,
    // so the other three stay where they are.
    EXPECT_THAT(things(*meal.selectedGrid), ElementsAre("PetCookie", "PetCookie"));
    tapThing(*meal.selectGrid->listGrid, 0);
    EXPECT_EQ(things(*meal.selectedGrid).size(), 2u);
    EXPECT_EQ(toast(), "It needs no more for its highest level.");
    click(meal.btn_Ok);
    // What goes beyond the beginning of the last level is kept and not cut down to 2,250.
    EXPECT_EQ(player.theirs().findVehicle(31)->exp, 2270);
    EXPECT_EQ(pony->exp, 2270);
    client.wait(1.2f);
    EXPECT_EQ(meal.tmp_expLabel->text, "MAX");
}

// What it has got by then counts, and is not sent again.
TEST_F(PetLevelUpWidgetTest, ARefusedBatchEndsTheMeal) {
    const auto owl = bringPet("Owl", 21);
    // The same limit as for sales cuts the meal into requests, here 1 and 2 first, then 3 and 4.
    changeable(*Data::GameParameters()).MaxSellItemCount = 2;
    for (uint64_t id = 1; id <= 4; ++id) give("WornSword_C", id);
    PetLevelUpWidget& meal = openMeal<PetWindow>();
    for (int i = 0; i < 4; ++i) tapThing(*meal.selectGrid->listGrid, 0);
    // Locked on the server alone. The client knows nothing of it and sends the second batch, which
    // is refused as a whole, number 3 included.
    player.theirs().findItem(4)->SetFlag(ItemFlag::Locked);
    click(meal.btn_Ok);
    client.wait(1);
    // Two swords at 20 were eaten. The other two remain chosen and are worth the same again.
    EXPECT_EQ(owl->exp, 40);
    EXPECT_EQ(meal.AccumExp(), 40);
    EXPECT_EQ(things(*meal.selectedGrid).size(), 2u);
    player.theirs().findItem(4)->UnsetFlag(ItemFlag::Locked);
    click(meal.btn_Ok);
    client.wait(1);
    EXPECT_EQ(owl->exp, 80);
    EXPECT_EQ(player.theirs().findPet(21)->exp, 80);
    const auto sent = game.server.wire.all<NetMsg::LevelUpPet>();
    // The first batch, the refused one and its repetition. The last holds 3 and 4 and nothing that
    // was eaten before.
    ASSERT_EQ(sent.size(), 3u);
    EXPECT_THAT(*sent[2]->itemUids, ElementsAre(3, 4));
}

TEST_F(PetLevelUpWidgetTest, WhatTheHeroFindsIsFedByItself) {
    const auto owl = bringPet("Owl", 21);
    give("FineSword_C", 1);
    for (TeamInfo* each : bothSides(player)) {
        each->inventory.equip(List<uint64_t>{1}, {});
    }
    // The module has to be started before Instance is used below.
    client.canvas()->need<Canvas>().start(ModuleManager::AddModule<AutoFeedManager>());
    client.frames(2);
    AutoFeedManager& feeder = *AutoFeedManager::Instance;
    feeder.StartAutoFeed({.petId = 21});
    // True means that the feeder takes the thing. The meal itself comes later, hence the wait of
    // up to three seconds for the 20 of the sword.
    EXPECT_TRUE(feeder.OnGetEquip(*give("WornSword_C", 2)));
    EXPECT_TRUE(client.until([&] { return owl->exp == 20; }, 3));
    EXPECT_FALSE(mine().findItem(2) || player.theirs().findItem(2));
    // Changed on the client alone, which is enough: the feeder declines by what the client knows,
    // before anything is sent.
    owl->exp = 5000;
    EXPECT_FALSE(feeder.OnGetEquip(*give("WornSword_C", 3))) << "it is grown up";
}

TEST_F(PetLevelUpWidgetTest, WhoIsChosenInTheListIsFed) {
    bringPet("Owl", 21);
    bringPet("Owl", 22);
    giveStack("PetCookie", 2);
    PetLevelUpWidget& meal = openMeal<PetWindow>();
    tapThing(*meal.selectGrid->listGrid, 0);
    // Choosing another pet in the window's list changes who is fed and drops the choice made for
    // the one before, although both are owls.
    tap(*WindowManager::get<PetWindow>(false)->list, 22);
    EXPECT_EQ(meal.fed()->Id, 22u);
    EXPECT_TRUE(things(*meal.selectedGrid).empty());
    meal.Set(nullptr);
    EXPECT_FALSE(meal.isActive());
}

} // namespace
} // namespace game
