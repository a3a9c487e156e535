/*
 * Gathers what can be given in place of a pet, vehicle or item, and draws one from it. A visitor
 * holds the thing to replace and the wanted grade; Collect walks reward entries, through groups
 * and nested rows, and fills the visitor with weighted candidates; Pick then draws one and marks
 * pets and vehicles as rebought. Collect therefore has to come before Pick, which otherwise has
 * nothing to give. IsIncluded answers separately whether a reward row has anything suitable at
 * all.
 */
#include "state/rewards/RebuyRewardCollector.h"

#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/state/rewards/RewardWorld.h"
#include "tests/support/Draws.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using Type = RewardItem::Type;
using testing::ElementsAre;
using testing::IsEmpty;

// The foxes are of grade RS, but for the best one. The den is a reward row to put entries into.
class Rebuys : public RewardWorld {
protected:
    Rebuys() {
        for (const char* const id : {"red", "grey", "white", "gold"}) {
            PetData& fox = addRow(pets, id);
            fox.grade = id == std::string("gold") ? GradeType::U : GradeType::RS;
            fox.groups = {"foxes"};
        }
        // Comes after the loop, when each fox has its grade and group, so that the table prepares
        // complete rows.
        pets.OnPostLoadData(true);
    }

    static RewardItem pet(Text id, float prob) {
        return {.type = Type::Pet, .petId = std::move(id), .prob = prob};
    }

    // What can come in place of a red fox, with the weights.
    std::vector<std::pair<std::string, float>> candidates() const {
        // The red fox is what gets replaced, so it never appears among its own candidates. Each
        // call starts with a new visitor and sees den as it is at that moment.
        RebuyPetVisitor visitor(pets.Get("red"), GradeType::RS);
        RebuyRewardCollector<PetData>::Collect(visitor, den.items);
        std::vector<std::pair<std::string, float>> found;
        for (const auto& entry : visitor.entries) found.emplace_back(entry.datas[0]->id, entry.prob);
        return found;
    }

    PetTable& pets = registry.addTable<PetTable>();
    RewardData& den = addRow(presets, "den");
};

TEST_F(Rebuys, GatherOthersOfTheSameGradeByTheirChances) {
    EXPECT_THAT(candidates(), IsEmpty());
    addRow(presets, "cave").items = {pet("white", 0.5f)};
    // The group gives grey and white its full 0.5 each, without sharing it out; red is the pet
    // itself and gold has another grade. The cave passes on 0.5 * 0.5 = 0.25 for white. Names that
    // lead nowhere are skipped, and a pet reached twice is listed twice.
    den.items = {entry(Type::PetGroup, "foxes", 1, 1, 0.5f),
                 pet("grey", 0.25f),
                 pet("red", 1),
                 pet("lost", 1),
                 entry(Type::PetGroup, "lost", 1, 1),
                 entry(Type::Reward, "cave", 1, 1, 0.5f),
                 entry(Type::Reward, "lost", 1, 1)};
    EXPECT_THAT(candidates(), ElementsAre(std::pair("grey", 0.5f), std::pair("white", 0.5f),
                                          std::pair("grey", 0.25f), std::pair("white", 0.25f)));
}

TEST_F(Rebuys, FollowRowsThatReferToThemselvesOnce) {
    addRow(presets, "cave").items = {pet("grey", 1), entry(Type::Reward, "den", 1, 1)};
    // The cave leads back to den. Each of the two entries still yields grey once, with 1 * 0.5 and
    // 1 * 0.25, and the way back ends in a log line instead of going round for ever.
    den.items = {entry(Type::Reward, "cave", 1, 1, 0.5f), entry(Type::Reward, "cave", 1, 1, 0.25f)};
    const LogCapture log;
    EXPECT_THAT(candidates(), ElementsAre(std::pair("grey", 0.5f), std::pair("grey", 0.25f)));
    EXPECT_THAT(log.lines(), ElementsAre("Reward(den) refers to itself", "Reward(den) refers to itself"));
}

TEST_F(Rebuys, GiveOneOfTheCandidates) {
    RebuyPetVisitor none(nullptr, GradeType::RS);
    EXPECT_EQ(none.Pick(), nullptr);

    addRow(registry.addTable<VehicleTable>(), "Pony").grade = GradeType::S;
    RebuyPetVisitor foxes(pets.Get("red"), GradeType::RS);
    // White is found through the group with 1 and by itself with 2, grey only with 1. White thus
    // has 3 of 4 parts, or 300 of 400 draws, and the margin of 40 is more than four standard
    // deviations.
    RebuyRewardCollector<PetData>::Collect(foxes, {entry(Type::PetGroup, "foxes", 1, 1), pet("white", 2)});
    int white = 0;
    for (int i = 0; i < 400; ++i) {
        const auto reward = foxes.Pick();
        ASSERT_THAT(contentsOf(reward.get()), ElementsAre(testing::AnyOf("grey", "white")));
        EXPECT_TRUE(reward->pets[0]->IsRebought());
        white += contentsOf(reward.get())[0] == "white";
    }
    EXPECT_NEAR(white, 300, 40);

    RebuyVehicleVisitor vehicles(nullptr, GradeType::S);
    RebuyRewardCollector<VehicleData>::Collect(vehicles,
                                               {{.type = Type::Vehicle, .vehicleId = "Pony", .prob = 1}});
    const auto pony = vehicles.Pick();
    EXPECT_THAT(contentsOf(pony.get()), ElementsAre("Pony"));
    EXPECT_TRUE(pony->vehicles[0]->IsRebought());

    RebuyItemVisitor weapons(items.Get(sword), GradeType::None);
    // The sword is the item to replace, which leaves the bow. One is given, although the entry
    // speaks of 5.
    RebuyRewardCollector<ItemData>::Collect(weapons, {entry(Type::ItemGroup, "weapons", 5, 5)});
    EXPECT_THAT(contentsOf(weapons.Pick().get()), ElementsAre("Bow"));
}

TEST_F(Rebuys, GiveSomethingForEveryDraw) {
    RebuyPetVisitor visitor(nullptr, GradeType::RS);
    RebuyRewardCollector<PetData>::Collect(visitor, {pet("white", 1), pet("grey", 1), pet("red", 0)});
    // Pick draws from this shared generator, so seeding it fixes the result. The last candidate,
    // red, has no weight and must not be chosen, nor may the draw run past the end and give
    // nothing; grey, the last one with a weight, is right.
    MersenneTwister::instance.Initialize(topDrawSeed);
    EXPECT_THAT(contentsOf(visitor.Pick().get()), ElementsAre("grey"));
}

TEST_F(Rebuys, AreOfferedForTheGradeOfTheStore) {
    EXPECT_FALSE(RebuyPetVisitor::IsIncluded(nullptr));
    den.items = {pet("gold", 1)};
    EXPECT_FALSE(RebuyPetVisitor::IsIncluded(&den));
    // The golden fox stays in the row: one entry of the right grade is enough. Pets do not make
    // the row count for vehicles.
    den.items.push_back(entry(Type::PetGroup, "foxes", 1, 1));
    EXPECT_TRUE(RebuyPetVisitor::IsIncluded(&den));
    EXPECT_FALSE(RebuyVehicleVisitor::IsIncluded(&den));

    constexpr ItemType relic{5}, disabled{6};
    // Both items have the same grade and group and differ only in being disabled, so the last two
    // cases show that this alone decides.
    for (const ItemType type : {relic, disabled}) {
        ItemData& item = addRow(items, type);
        item.grade = GradeType::RS;
        item.groups = {"relics"};
        item.disabled = type == disabled;
    }
    items.OnPostLoadData(true);
    // The group counts through its one enabled item, while the same group as an ItemGroupStore
    // entry does not count.
    const std::pair<RewardItem, bool> cases[] = {{entry(Type::ItemGroup, "relics", 1, 1), true},
                                                 {entry(Type::ItemGroupStore, "relics", 1, 1), false},
                                                 {entry(relic, 1, 1), true},
                                                 {entry(disabled, 1, 1), false}};
    for (const auto& [item, included] : cases) {
        den.items = {item};
        EXPECT_EQ(RebuyItemVisitor::IsIncluded(&den), included) << item.ToString();
    }
}

} // namespace
} // namespace game
