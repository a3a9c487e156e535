/*
 * Checks that materials are summed by id, so 3 and 4 of id 20 become 7, and that the dictionary is
 * absent until the first one is added.
 */
#include "messages/craft/ExtractItem.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ExtractItem, CountsTheMaterialsThatItGives) {
    NetMsg::ExtractItem::Result result;
    EXPECT_TRUE(result.addedMaterials.absent());
    result.AddMaterial(20, 3);
    result.AddMaterial(20, 4);
    result.AddMaterial(30, 1);
    EXPECT_EQ(result.addedMaterials, (Dictionary<int32_t, int32_t>{{20, 7}, {30, 1}}));
}

} // namespace
} // namespace game
