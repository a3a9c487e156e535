#include "records/team/items/ItemMaterialList.h"

#include <gmock/gmock.h>

#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {
namespace {

using testing::ElementsAre;

class Picked : public testing::Test {
protected:
    std::vector<std::pair<int32_t, int32_t>> picked() const {
        std::vector<std::pair<int32_t, int32_t>> all;
        list.forEach([&](int32_t type, int32_t num) { all.emplace_back(type, num); });
        return all;
    }

    const std::shared_ptr<ItemSchema> sword = ItemSchema::createTmp(1);
    const std::shared_ptr<MaterialSchema> ore = std::make_shared<MaterialSchema>(5, 3, 100);
    const std::shared_ptr<MaterialSchema> moreOre = std::make_shared<MaterialSchema>(5, 3, 100);
    ItemMaterialList list;
};

TEST_F(Picked, AFullListTakesOnlyMoreOfWhatItHas) {
    EXPECT_TRUE(list.AddItem(sword, 2));
    EXPECT_TRUE(list.AddMaterial(ore, 10, true, 2));
    EXPECT_FALSE(list.AddItem(sword, 2) || list.AddMaterial(ore, 5, false, 2) ||
                 list.AddMaterial(moreOre, 5, true, 2));
    EXPECT_TRUE(list.AddMaterial(ore, 5, true, 2));
    EXPECT_TRUE(list.AddMaterial(moreOre, 1, true, 0));
    EXPECT_THAT(picked(), ElementsAre(std::pair(1, 1), std::pair(3, 15), std::pair(3, 1)));

    EXPECT_EQ(list.getNumOfItem(*ore), 15);
    EXPECT_TRUE(list.hasItem(*sword) && list.hasMaterial(*moreOre, 15));
    EXPECT_FALSE(list.hasItem(*ItemSchema::createTmp(1)) || list.hasMaterial(*ore, 16));
    EXPECT_EQ(list.Get(1)->mat, ore);
    EXPECT_TRUE(!list.Get(-1) && !list.Get(3));

    list.Remove(3);
    list.Remove(4);
    EXPECT_THAT(picked(), ElementsAre(std::pair(1, 1), std::pair(3, 1)));
}

TEST_F(Picked, PacksOneRequestAfterTheOther) {
    list.AddItem(sword, 0);
    list.AddMaterial(ore, 10, false, 0);
    list.AddMaterial(moreOre, 5, false, 0);
    std::vector<uint64_t> ids;
    std::vector<std::shared_ptr<MaterialSchema>> mats;
    EXPECT_EQ(list.pack(&ids, &mats, 0, 2), 2);
    EXPECT_THAT(ids, ElementsAre(sword->Id));
    EXPECT_EQ(mats.at(0)->num, 10);

    EXPECT_EQ(list.pack(&ids, &mats, 2, INT32_MAX), 3);
    ASSERT_EQ(mats.size(), 1u);
    EXPECT_EQ(mats[0]->num, 15);
    EXPECT_EQ(list.pack(&ids, &mats, 3, 10), -1);
    EXPECT_EQ(list.pack(nullptr, nullptr, 0, 10), 3);
}

} // namespace
} // namespace game
