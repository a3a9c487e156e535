/*
 * Checks how a character takes a reward. checkApplyReward tells whether it fits, and applyReward
 * hands its parts to the bag, the temporary bag and the character's other lists. The flag given to
 * the check decides whether things may wait in the temporary bag when the bag is full. makeWait
 * prepares a reward that may not fit as a whole, and so runs before applyReward. The tests shrink
 * the limits to reach a refusal with few things.
 */
#include "records/events/EventDataSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "tests/state/bag/BagWorld.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using enum ApplyRewardResult;

class TeamInfoRewards : public BagWorld {
protected:
    // The vectors are moved in, but their records are shared pointers, so a test can look at the
    // reward's own records after it was applied.
    static RewardInfo things(std::vector<std::shared_ptr<ItemSchema>> items,
                             std::vector<std::shared_ptr<MaterialSchema>> materials = {}) {
        RewardInfo reward;
        reward.items = std::move(items);
        reward.materials = std::move(materials);
        return reward;
    }
};

TEST_F(TeamInfoRewards, FillTheBagAndThenTheTemporaryOne) {
    const RewardInfo first = things({item(1, sword), item(2, hat)}, {stack(potion, 3), stack(herb, 2)});
    ASSERT_EQ(hero.checkApplyReward(&first, false), Success);
    hero.applyReward(&first);
    hero.inventory.equip(hero.findItem(1), hand);
    EXPECT_EQ(hero.getEmptyInventoryCount(), 1);

    // There is no room for two more. The server lets them wait.
    RewardInfo loot = things({item(3, ring, now + 9), item(4, sword, now + 9)}, {stack(potion, 1, now + 9)});
    EXPECT_EQ(hero.checkApplyReward(&loot, false), InventoryFull);
    ASSERT_EQ(hero.checkApplyReward(&loot, true), Success);
    hero.applyReward(&loot);
    EXPECT_EQ(hero.tempInventory.Count(), 3);
    // The reward's own record shows that the time of now + 9 has given way to six hours.
    EXPECT_EQ(loot.materials[0]->expiredTick, now + 6 * 3600);
    limits.MaxTempInventory = 3;
    // The three waiting things use up the limit, so the same loot is refused although it may wait.
    EXPECT_EQ(hero.checkApplyReward(&loot, true), InventoryFull);

    // The player makes room, and takes what waits.
    hero.moveItemToStorage(1);
    // Takes the whole stack of 3, so that the single potion found below can only be the one that
    // waited.
    hero.inventory.removeMaterial(potion, 3);
    // Items go by their id and materials by their type, in one list.
    hero.moveItems({3, 4, potion});
    EXPECT_THAT(hero.tempInventory.belongs, IsEmpty());
    // The hat, id 2, was not moved away either, but it does not show among these items.
    EXPECT_THAT(ids(hero.inventory.items), ElementsAre(3, 4));
    EXPECT_THAT(counts(hero.inventory.stackables), ElementsAre(Pair(potion, 1)));
    EXPECT_THAT(ids(hero.warehouse.items), ElementsAre(1));
}

TEST_F(TeamInfoRewards, BringAllThatWaitsOfAMaterialWhenTheyDoNotWait) {
    hero.tempInventory.add(stack(potion, 2, now + 20));
    hero.tempInventory.add(stack(potion, 3, now + 10));
    const RewardInfo reward = things({item(1, sword, now + 9)}, {stack(potion, 5, now + 9)});
    // The last argument sends everything straight to the bag, past the temporary one.
    hero.applyReward(&reward, nullptr, true);
    // 5 from the reward and the 2 + 3 that waited, although those were two stacks with different
    // times.
    EXPECT_THAT(counts(hero.inventory.stackables), ElementsAre(Pair(potion, 10)));
    EXPECT_THAT(ids(hero.inventory.items), ElementsAre(1));
    EXPECT_FALSE(hero.findItem(1)->HasExpiration()); // or the next log-in would let it wait
    EXPECT_EQ(hero.tempInventory.Count(), 0);
}

TEST_F(TeamInfoRewards, WaitWithACostumeTooMany) {
    limits.MaxCostumeCount = 1;
    hero.inventory.addItem(item(1, hat));
    RewardInfo loot = things({item(2, hat)}, {stack(potion, 3)});
    // The one allowed costume is there already, so the second hat has to wait, while the potions
    // can go to the bag.
    EXPECT_TRUE(hero.makeWait(loot));
    hero.applyReward(&loot);
    EXPECT_THAT(ids(hero.tempInventory.items), ElementsAre(2));
    EXPECT_THAT(counts(hero.inventory.stackables), ElementsAre(Pair(potion, 3)));
}

TEST_F(TeamInfoRewards, AddToTheStacksOfAFullBag) {
    hero.inventory.addMaterial(potion, 1);
    // Adds swords until no place is left. The potion stack goes in before, so that the reward
    // finds one to add to.
    for (uint64_t id = 1; hero.getEmptyInventoryCount() > 0; ++id) hero.inventory.addItem(item(id, sword));
    limits.MaxTempInventory = 0; // nothing can wait
    RewardInfo loot = things({item(90, ring)}, {stack(potion, 3)});
    // True even though the ring can go nowhere.
    EXPECT_TRUE(hero.makeWait(loot));
    hero.applyReward(&loot);
    // The ring has no place in either bag and is dropped, while the potions need no new one: 1 + 3
    // = 4.
    EXPECT_FALSE(hero.findItem(90, true));
    EXPECT_THAT(counts(hero.inventory.stackables), ElementsAre(Pair(potion, 4)));
}

TEST_F(TeamInfoRewards, AddToAStackThatWaits) {
    for (uint64_t id = 1; hero.getEmptyInventoryCount() > 0; ++id) hero.inventory.addItem(item(id, sword));
    hero.tempInventory.addMaterial(potion, 1);
    limits.MaxTempInventory = 1; // nothing else can wait
    RewardInfo loot = things({item(90, ring)}, {stack(potion, 3)});
    EXPECT_TRUE(hero.makeWait(loot));
    hero.applyReward(&loot);
    // The waiting stack holds the only temporary place and grows from 1 to 4 without another; the
    // ring finds none.
    EXPECT_THAT(counts(hero.tempInventory.materials), ElementsAre(Pair(potion, 4)));
    EXPECT_THAT(hero.tempInventory.items, IsEmpty());
}

TEST_F(TeamInfoRewards, GiveEverythingElse) {
    RewardInfo reward;
    reward.pets = {std::make_shared<PetSchema>(1, 5, "Fox")};
    reward.vehicles = {std::make_shared<VehicleSchema>(2, 5, "Cart")};
    reward.points.edit().Add(RewardType::Gold, 30);
    reward.SetCrystalReward(Platform::Character, 7, "chest");
    reward.questScroll = {std::make_shared<QuestScrollSchema>(5, 40)};
    reward.questScroll[0]->num = 2;
    // A new level and new experience while gainExp stays at its default: they must not be taken
    // over.
    reward.exp.edit().newLevel = 9;
    reward.exp.edit().newExp = 900;

    std::vector<PointElem> log;
    EXPECT_EQ(hero.applyReward(&reward, &log), &reward);
    EXPECT_EQ(hero.level(), 1); // there is no gain
    // The crystals are given too, but the log does not list them.
    EXPECT_THAT(log, ElementsAre(PointElem(RewardType::Gold, 30)));
    EXPECT_EQ(hero.getPoint(RewardType::Gold), 30);
    EXPECT_EQ(hero.getPoint(RewardType::Crystal), 7);
    EXPECT_EQ(hero.petList, *reward.pets);
    EXPECT_EQ(hero.vehicleList, *reward.vehicles);
    EXPECT_EQ(hero.scrollQuest.GetCount(40), 2);

    reward.exp.edit().gainExp = 1;
    hero.applyReward(&reward);
    EXPECT_EQ(hero.level(), 9);
    // With a gain, the new values are taken as they stand: 900, not 901.
    EXPECT_EQ(hero.team.exp, 900);
    // The same reward was applied twice, with 2 scrolls each time.
    EXPECT_EQ(hero.scrollQuest.GetCount(40), 4);
    EXPECT_EQ(hero.applyReward(nullptr), nullptr);
}

TEST_F(TeamInfoRewards, LackingPartsCountAsEmpty) {
    RewardInfo mailed = things({item(1, sword)});
    // Preparing for mail leaves the points absent, as asserted below. Two more parts are removed
    // by hand, so that both the check and the applying meet parts that are not there.
    mailed.prepareToSendMail();
    mailed.contentOpen.reset();
    mailed.cashPurchaseds.reset();
    ASSERT_TRUE(mailed.points.absent());
    EXPECT_EQ(hero.checkApplyReward(&mailed, false), Success);
    hero.applyReward(&mailed);
    EXPECT_EQ(hero.inventory.items.size(), 1u);
    EXPECT_EQ(hero.checkApplyReward(nullptr, false), Success);
}

TEST_F(TeamInfoRewards, AreRefusedWhereTheyDoNotFit) {
    // The pet and the hat added below use up their limits of 1. No vehicle is owned, so it takes
    // two in one reward to go beyond.
    limits.MaxPetCount = limits.MaxVehicleCount = limits.MaxCostumeCount = 1;
    limits.expandInventoryParameters.maxInventory = limits.expandWarehouseParameters.maxWarehouse = 3;
    hero.addPet(std::make_shared<PetSchema>());
    // The same event, 60, comes again in the first case, which is refused for that.
    hero.teamEvents = {std::make_shared<EventDataSchema>(5, 60, 0)};
    hero.inventory.addItem(item(1, hat));

    const auto supports = [](SystemSupport::SupportType type, std::vector<int32_t> values) {
        RewardInfo reward;
        for (const int32_t value : values) reward.systemSupports.edit().push_back({type, value});
        return reward;
    };
    using enum SystemSupport::SupportType;
    RewardInfo event, pet, vehicles;
    event.contentOpen.edit().eventSchemas = {std::make_shared<EventDataSchema>(5, 60, 0)};
    pet.pets = {std::make_shared<PetSchema>()};
    vehicles.vehicles = {std::make_shared<VehicleSchema>(), std::make_shared<VehicleSchema>()};
    // One expansion by 1 stays within the maximum and two together do not, so checking each
    // support alone would miss it. The sword fits where the hat does not, since only the hat
    // counts as a costume.
    const std::pair<RewardInfo, ApplyRewardResult> cases[] = {
        {event, AlreadyHasContents},
        {supports(ExpandInventory, {1}), Success},
        {supports(ExpandInventory, {1, 1}), MaxInventorySize},
        {supports(ExpandWarehouse, {1, 1}), MaxWarehouseSize},
        {pet, PetFull},
        {vehicles, VehicleFull},
        {things({item(2, hat)}), InventoryFull},
        {things({item(2, sword)}), Success},
    };
    // false forbids waiting, so the second hat is refused instead of being put aside.
    for (const auto& [reward, result] : cases) EXPECT_EQ(hero.checkApplyReward(&reward, false), result);
}

} // namespace
} // namespace game
