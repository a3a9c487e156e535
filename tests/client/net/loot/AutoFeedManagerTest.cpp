/*
 * Checks that equipment the hero finds is fed to his pet or vehicle while auto-feeding is on. The
 * fixture gives him pet 5, vehicle 6 and a worn FineSword_C to compare finds with. OnGetEquip
 * picks who is fed and sends the request, while IsItemToFeed, tested on its own, decides whether
 * an item may be used.
 */
#include "client/net/loot/AutoFeedManager.h"

#include "client/app/modules/ModuleManager.h"
#include "data/items/ItemSlotType.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

class AutoFeedManagerTest : public testing::Test {
protected:
    AutoFeedManagerTest() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<AutoFeedManager>());
        const auto pet = std::make_shared<PetSchema>();
        pet->Id = 5;
        team.addPet(pet);
        const auto vehicle = std::make_shared<VehicleSchema>();
        vehicle->Id = 6;
        team.addVehicle(vehicle);
        const auto worn = makeItem("FineSword_C", 1);
        team.inventory.addItem(worn);
        team.inventory.equip(worn, ItemSlotType::Equip_Weapon);
    }
    static AutoFeedManager& manager() { return *AutoFeedManager::Instance; }

    // The order matters: the sample data comes before the client, and team refers to the session's
    // team, which must exist by then.
    const SampleData data;
    ServedClient client;
    TeamInfo& team = *Session::getTeamInfo();
};

TEST_F(AutoFeedManagerTest, ThePetEatsWhatIsWorseThanTheHerosOwn) {
    const auto sword = makeItem("WornSword_C", 2);
    team.tempInventory.addItem(sword);
    EXPECT_EQ(manager().OnGetEquip(*sword), nullptr) << "nobody is to be fed";
    manager().StartAutoFeed({.petId = 5, .vehicleId = 6});
    manager().OnGetEquip(*makeItem("WornSword_C", 4)); // nothing is sent while the bag has no food
    team.inventory.addItem(makeItem("WornSword_B", 3));
    const auto fed = manager().OnGetEquip(*sword);
    // Both a pet and a vehicle are set, and the pet is fed first.
    ASSERT_TRUE(fed && fed->Id == 5);
    // The request names item 2 alone, so neither the earlier find 4 nor item 3 in the other
    // inventory was sent.
    const auto& request = *client.asked<NetMsg::LevelUpPet>(1)[0];
    EXPECT_TRUE(request.petId == 5 && request.itemUids == std::vector<uint64_t>{2});
    EXPECT_EQ(team.tempInventory.Count(), 1) << "the server has not answered";
    // The item leaves only with the reply; until then the client has changed nothing.
    client.tell(NetMsg::LevelUpPet::Result(&request));
    EXPECT_EQ(team.tempInventory.Count(), 0);
    EXPECT_TRUE(team.findPet(5)) << "the reply brought no new one";

    // Without a pet in the setting, the vehicle is fed.
    manager().StartAutoFeed({.vehicleId = 6});
    EXPECT_EQ(manager().OnGetEquip(*team.findItem(3))->Id, 6u);
    client.asked<NetMsg::LevelUpVehicle>(1);
    manager().OnLogOut();
    EXPECT_FALSE(manager().GetSetting());
}

TEST_F(AutoFeedManagerTest, WhatMayBeFedIsTheHerosChoice) {
    // The careful setting leaves strengthen and tier off, so improved items are kept; the other
    // one gives them up too.
    const AutoFeedSetting careful{.petId = 5}, all{.petId = 5, .strengthen = true, .tier = true};
    // Takes a plain function pointer, so the lambdas passed to it may not capture anything.
    const auto changed = [](void (*change)(ItemSchema&)) {
        const auto sword = makeItem("WornSword_C", 2);
        change(*sword);
        return sword;
    };
    // carefully is the answer expected under the careful setting, ever the one under the other.
    // Locked and unidentified items are refused by both.
    const struct {
        std::shared_ptr<ItemSchema> item;
        bool carefully, ever;
    } cases[] = {{makeItem("WornSword_C", 2), true, true},
                 {makeItem("FineSword_B", 2), false, false},   // for heroes of the same level
                 {makeItem("WornPlateCoat", 2), false, false}, // he wears none
                 {changed([](ItemSchema& i) { i.strengthen = 1; }), false, true},
                 {changed([](ItemSchema& i) { i.tier = 1; }), false, true},
                 {changed([](ItemSchema& i) { i.SetFlag(ItemFlag::Locked); }), false, false},
                 {changed([](ItemSchema& i) { i.SetFlag(ItemFlag::Unidentified); }), false, false}};
    for (const auto& each : cases) {
        // The pointer difference prints the index of the case that failed.
        EXPECT_EQ(AutoFeedManager::IsItemToFeed(*each.item, careful), each.carefully) << &each - cases;
        EXPECT_EQ(AutoFeedManager::IsItemToFeed(*each.item, all), each.ever) << &each - cases;
    }
}

} // namespace
} // namespace game
