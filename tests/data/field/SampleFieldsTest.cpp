#include <gmock/gmock.h>

#include "data/field/CollisionData.h"
#include "data/field/FieldTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/paths/PathFinder.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

TEST(SampleFields, LeadToEachOtherAndHoldWhatTheirTableDescribes) {
    const SampleData data;
    const FieldTable& fields = *Data::FieldTable();
    for (const char* id : {"Village", "WolfMeadow", "GoblinCamp", "OgreDen"}) {
        SCOPED_TRACE(id);
        const FieldData* const field = fields.Get(id);
        ASSERT_TRUE(field);
        ASSERT_TRUE(field->GetSharedCollisionData());
        EXPECT_EQ(field->GetSharedCollisionData()->w(), field->sizex);
        const auto paths = field->GetSharedPathFinder();
        ASSERT_TRUE(paths);
        const auto cellOf = [](const auto& pos) {
            return GridPos{static_cast<int32_t>(pos.x), static_cast<int32_t>(pos.z)};
        };
        const auto isReached = [&](GridPos cell) {
            std::vector<GridPos> path;
            return paths->GetPath(cellOf(field->findNpc(NpcType::WarpPointIn)->pos), cell, path, true);
        };
        for (const auto& npc : field->npcs) EXPECT_TRUE(isReached(cellOf(npc->pos))) << npc->id.get();
        for (const NpcPointData* warp : field->findNpcs(NpcType::WarpPointIn)) {
            const FieldData* const next = fields.Get(warp->arg);
            ASSERT_TRUE(next) << warp->arg.get();
            EXPECT_TRUE(next->findWarpPointIn(id)) << warp->arg.get();
        }
        for (const auto& spawn : field->spawns) {
            EXPECT_TRUE(spawn->spawnInfoData()) << spawn->spawnInfoId.get();
            EXPECT_TRUE(isReached(cellOf(*spawn->pos))) << spawn->spawnInfoId.get();
        }
    }
    EXPECT_TRUE(fields.Get("OgreDen")->getBoss());
    EXPECT_TRUE(fields.Get("Village")->findNpc("Village.Blacksmith"));
}

} // namespace
} // namespace game
