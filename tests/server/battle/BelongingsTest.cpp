// What becomes of a character's things by its deaths and with time.
#include <gmock/gmock.h>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/growth/BreakItemTable.h"
#include "messages/battle/Deaths.h"
#include "messages/inventory/TempInventory.h"
#include "messages/inventory/UseItem.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Vehicles.h"
#include "messages/tickets/ItemUpdatedNotify.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/BattleDifference.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

using namespace NetMsg;

// Members are built from top to bottom and destroyed in reverse, so the engine is there before the
// game and the hero and outlives them both. Keep this order.
class Belongings : public testing::Test {
protected:
    // The blow falls on the server's unit, and the client's copy is then given up to five seconds
    // to die as well. A failed ASSERT leaves only this helper, so the test that called it goes on.
    void kill() {
        Monster& unit = *hero.there().unit();
        strikeDead(unit);
        ASSERT_TRUE(TestHero::play([&] { return hero.unit()->IsDead(); }, 5));
    }
    // Compares the server's world with the client's. The tests take an empty text to mean that
    // both agree.
    std::string difference() { return firstDifference(hero.there().battle->world(), hero.battle->world()); }

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader"};
};

TEST_F(Belongings, EquipmentBreaksInTheEndWhenItsWearerIsKilled) {
    auto& row = changeable(*Data::LoadedTable<BreakItemTable>().Get(BattleType::Field));
    row.byMonsterProb = 1;
    // With the least damage equal to the greatest, each death costs exactly 60, so the sums below
    // can be foretold.
    row.byMonsterDamageMin = row.byMonsterDamageMax = 60; // of 100
    const Heard<ItemUpdatedNotify> news(hero.client);
    const auto& sword = *hero.theirs().inventory.equips->front();
    kill();
    ASSERT_EQ(news.all.size(), 1u);
    EXPECT_EQ(news.all[0].items[0]->durabilityDamaged, 60);
    // One death brings the damage to 60 of 100, which the sword survives. The second would make it
    // 120, and so it breaks.
    EXPECT_FALSE(sword.broken());

    hero.ask(Revive());
    ASSERT_TRUE(TestHero::play([&] { return !hero.unit()->IsDead(); }, 20));
    kill();
    EXPECT_TRUE(sword.broken());
    EXPECT_EQ(difference(), "");
    hero.ask(Revive());
    ASSERT_TRUE(TestHero::play([&] { return !hero.unit()->IsDead(); }, 20));
    // The first two deaths each brought one message. A third death with a broken sword must not
    // add another, so the count stays at two.
    kill();
    EXPECT_EQ(news.all.size(), 2u) << "nothing is left to break";
}

TEST_F(Belongings, RentedThingsGoWhenTheirTimeIsOver) {
    TeamInfo& team = hero.theirs();
    // The value counts seconds here, whatever its name says: what ends at now + 5 is still there
    // after a wait of 3 and gone after 5 more.
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const auto cloak = makeItem("FineSword_C", 700), kept = makeItem("FineSword_C", 701);
    const auto stored = makeItem("FineSword_B", 703);
    cloak->periodEndTime = stored->periodEndTime = now + 5;
    // This one has the same type as the cloak but much more time, so it shows that things go by
    // their own end and not by their type.
    kept->periodEndTime = now + 500;
    for (const auto& each : {cloak, kept}) team.inventory.addItem(each);
    team.warehouse.addItem(stored);
    hero.bringPet("Owl");
    team.findPet(501)->periodEndTime = now + 5;
    const auto pony = std::make_shared<VehicleSchema>(502, team.Id(), "Pony");
    pony->periodEndTime = now + 5;
    team.addVehicle(pony);

    const Heard<PeriodExpireInfoNotify> news(hero.client);
    const LogCapture log;
    TestHero::wait(3);
    EXPECT_TRUE(news.all.empty());
    TestHero::wait(5);
    std::vector<std::pair<int32_t, uint64_t>> ended;
    for (const auto& each : news.all) ended.emplace_back(each.expireType, each.expiredId);
    // Vectors are equal only in the same order: first the bag, then the warehouse, pets and
    // vehicles. The type is 0 for items, 1 for pets and 2 for vehicles.
    EXPECT_EQ(ended, (decltype(ended){{0, 700}, {0, 703}, {1, 501}, {2, 502}}));
    std::vector<std::string> letters; // he may have been away
    for (const auto& each : mailboxes.of(hero.there()).mails) {
        // Other letters in the mailbox are passed over, so that only those about ended things are
        // compared.
        if (each->type == static_cast<int32_t>(MailType::ExpiredInfo)) letters.push_back(each->title.get());
    }
    // The title of a letter is a letter for the kind, a slash, and the item's number or the name
    // of the pet or vehicle.
    const std::string swords[] = {"I/" + toText(cloak->type), "I/" + toText(stored->type)};
    EXPECT_EQ(letters, (decltype(letters){swords[0], swords[1], "P/Owl", "V/Pony"}));
    EXPECT_TRUE(team.inventory.findItem(701));
    EXPECT_FALSE(team.inventory.findItem(700) || team.warehouse.findItem(703));
    EXPECT_FALSE(team.findPet(501) || team.findVehicle(502));
    EXPECT_FALSE(hero.battle->world().findMyPet(team.Id()));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr(
                                 "no longer has FineSword_C days 1, Owl, Pony, by the end of its time")))
        << "for operators whom he asks";
    EXPECT_EQ(difference(), "");
}

TEST_F(Belongings, ARentedPetFirstBringsHomeWhatItHasFound) {
    TeamInfo& team = hero.theirs();
    const auto owl = std::make_shared<PetSchema>(501, team.Id(), "Owl");
    // Search and rent end at the same moment. Three seconds after it the owl must still be there,
    // because nobody has fetched its finds.
    owl->searchEndTime = owl->periodEndTime = TimeUtil::GetCurrentUSec() + 2;
    team.addPet(owl);
    TestHero::wait(5);
    ASSERT_TRUE(team.findPet(501));
    RecvSearchPet back;
    back.petId = 501;
    hero.ask(back);
    SendSearchPet again;
    again.petIds = {501};
    // Once its finds are fetched, its time is over, so it cannot set out again and put off its
    // end. Two seconds later it is gone.
    EXPECT_EQ(hero.refused(again), "pet.busy");
    TestHero::wait(2);
    EXPECT_FALSE(team.findPet(501));
}

// Operators have taken them out of the game.
TEST_F(Belongings, APetWhoseKindIsGoneStaysAtHome) {
    hero.bringPet("Griffin");
    EXPECT_FALSE(hero.there().battle->world().findMyPet(hero.team->Id()));
}

TEST_F(Belongings, WhatNobodyTakesOutOfTheTemporaryBagGoes) {
    TempInventory& bag = hero.theirs().tempInventory;
    for (const uint64_t id : {700, 701}) bag.addItem(makeItem("FineSword_C", id));
    bag.findItem(700)->expiredTick = TimeUtil::GetCurrentUSec() - 1;
    const int32_t fires = itemNumber("Campfire");
    // By the server's clock it has three seconds left, yet the report of it is accepted, which
    // leaves some room for clocks that differ.
    bag.addMaterial(fires, 1)->expiredTick = TimeUtil::GetCurrentUSec() + 3; // the client's clock is ahead
    TempItemExpired report;
    // The server does not take the client's word for each entry: of the three reported, 701 must
    // stay.
    report.itemId = {700, 701, static_cast<uint64_t>(fires)}; // the second one has time
    hero.ask(report);
    EXPECT_FALSE(bag.findItem(700));
    EXPECT_TRUE(bag.findItem(701));
    EXPECT_FALSE(bag.findMaterial(fires)) << "or what is found next would join it, and go with it";
}

TEST_F(Belongings, ACampfireWarmsForAWhile) {
    hero.theirs().inventory.addMaterial(itemNumber("Campfire"), 2);
    UseTempObject light;
    // The request names no item yet, so it must be refused without using up a campfire.
    EXPECT_EQ(hero.refused(light), "item.cannotuse");
    light.itemType = itemType("Campfire");
    // Both sides are set to 100, or the client would count from another value than the server. The
    // result is what the client's unit has gained.
    const auto recovered = [&](float seconds) {
        for (Monster* const unit : {hero.unit(), hero.there().unit()}) unit->setCurHp(100);
        TestHero::wait(seconds);
        return hero.unit()->getCurHp() - 100;
    };
    TestHero::wait(11); // at peace
    // This is what he recovers without a fire, as the measure for the same ten seconds beside one.
    const float alone = recovered(10);
    hero.ask(light);
    EXPECT_EQ(hero.refused(light), "item.cannotuse") << "one at a time";
    TestHero::wait(5);
    const auto fires = [&] {
        int count = 0;
        for (const Entity& each : hero.battle->world().getEntities())
            count += each.entityType() == EntityType::TempObject;
        return count;
    };
    EXPECT_EQ(fires(), 1);
    EXPECT_GT(recovered(10), 3 * alone);
    // With the 5 and 10 seconds before, 31 have passed since it was lit, and the fire must be out.
    TestHero::wait(16);
    EXPECT_EQ(fires(), 0);
    // Of two campfires one is burnt. The refused requests have cost nothing.
    EXPECT_EQ(hero.theirs().inventory.countMaterial(itemNumber("Campfire")), 1);
}

// The mount takes its rider again once it has rested.
TEST_F(Belongings, ATiredMountThrowsItsRiderOff) {
    const auto pony = std::make_shared<VehicleSchema>(502, hero.theirs().Id(), "Pony");
    hero.theirs().addVehicle(pony);
    hero.theirs().team.selectedVehicleId = 502;
    const auto rides = [&] { return hero.unit()->isRiding(); };
    // Tells whether the client's unit is riding within a second, so a refusal simply shows as
    // false.
    const auto mount = [&] {
        RideVehicle request;
        request.vehicleId = 502;
        NetMsgExtension::Request(request, hero.client);
        return TestHero::play(rides, 1);
    };
    ASSERT_TRUE(TestHero::play([&] { return !hero.there().unit()->isInBattle(); }, 10));
    // Beginning at 85 percent keeps the ride short enough to end within the 40 seconds allowed for
    // it.
    pony->fatigue = pony->maxFatigue() * 0.85f;
    ASSERT_TRUE(mount());
    EXPECT_TRUE(TestHero::play([&] { return !rides(); }, 40));
    EXPECT_FALSE(mount());
    TestHero::wait(12);
    EXPECT_TRUE(mount());
}

// What a meal gives lasts for half an hour, also in the next field.
TEST_F(Belongings, AGoodMealLastsOnTheWay) {
    UseItem eat;
    eat.itemType = itemType("WolfStew");
    // The client's bag gets the stew as well as the server's, or the two would differ before he
    // eats.
    for (TeamInfo* const team : bothSides(hero))
        team->inventory.addMaterial(static_cast<int32_t>(eat.itemType), 1);
    const auto attack = [&] { return hero.unit()->abilities.getAttackPower(AttributeType::Physical); };
    const float before = attack();
    hero.ask(eat);
    const float fed = hero.there().unit()->abilities.getAttackPower(AttributeType::Physical);
    EXPECT_GT(fed, before);
    hero.travel("WolfMeadow");
    // The lambda asks for the unit anew at each call, so this is the unit in the new field,
    // compared with the value from before the journey.
    EXPECT_EQ(attack(), fed);
    EXPECT_EQ(difference(), "");
}

} // namespace
} // namespace game
