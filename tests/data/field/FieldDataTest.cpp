/*
 * Checks what a field knows about its type, areas, points and minimap, and how it shares its
 * collision grid and path finder. Points are added through addNpc and addSpawn, and the tests then
 * search them by distance, id, quest or race. The race of a spawn is not stored in the point but
 * in a SpawnInfoTable row, so that test registers a table first. Grid and path finder are made on
 * request, kept for later calls and dropped by ClearSharedDatas.
 */
#include "data/field/FieldData.h"

#include <gmock/gmock.h>

#include <thread>

#include "core/math/Vector2.h"
#include "data/field/CollisionData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/paths/PathFinder.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// The reference stays valid when more points are added, because the list holds shared pointers and
// only those move.
NpcPointData& addNpc(FieldData& field, const char* id, NpcType type, const Vector3& pos) {
    NpcPointData& npc = *field.npcs.edit().emplace_back(std::make_shared<NpcPointData>());
    npc.id = id;
    npc.npcType = type;
    npc.pos = pos;
    return npc;
}

// The defaults serve tests that only care about areas. The returned point belongs to the field, as
// with addNpc.
SpawnPointData& addSpawn(FieldData& field, int32_t area, const char* spawnInfoId = "", const Vec3& pos = {}) {
    SpawnPointData& spawn = *field.spawns.edit().emplace_back(std::make_shared<SpawnPointData>());
    spawn.area = area;
    spawn.spawnInfoId = spawnInfoId;
    spawn.pos = pos;
    return spawn;
}

// Field and dungeon are not opposites: ShowDown_Single and GlobalMoba are neither. Kill rewards do
// not follow from being a field, since Test is one and gives none. The section size differs even
// among dungeons, 15 for ResourceDungeon and 1000 for WorldBoss.
TEST(FieldData, KnowsWhatItsTypeMeans) {
    const struct {
        BattleType type;
        bool field, dungeon, killRewards;
        float sectionSize;
    } cases[] = {{BattleType::Field, true, false, true, 15},
                 {BattleType::Test, true, false, false, 1000},
                 {BattleType::WorldBoss, false, true, true, 1000},
                 {BattleType::ResourceDungeon, false, true, true, 15},
                 {BattleType::QuestDungeon_Escort, false, true, true, 1000},
                 {BattleType::ShowDown_Single, false, false, false, 1000},
                 {BattleType::GlobalMoba, false, false, false, 30}};
    for (const auto& c : cases) {
        SCOPED_TRACE(EnumUtil<BattleType>::ToString(c.type));
        FieldData field;
        field.type = c.type;
        EXPECT_EQ(field.isField(), c.field);
        EXPECT_EQ(field.isDungeon(), c.dungeon);
        EXPECT_EQ(field.isKillRewardAvailable(), c.killRewards);
        EXPECT_EQ(field.sectionSize(), c.sectionSize);
    }
}

// The number of areas is the highest area plus one, so gaps count: 5, 0, 7 and 2 give 8. The next
// area is the smallest one above the given number that has a spawn, which makes 5 follow 3. After
// the last one the answer is INT32_MAX. A field without spawns has one area, and -1 already counts
// as its last.
TEST(FieldData, CountsItsAreas) {
    FieldData field;
    EXPECT_EQ(field.areaNum(), 1);
    EXPECT_TRUE(field.isLastArea(-1)); // before the first one
    EXPECT_FALSE(field.isLastArea(-2));
    for (const int32_t area : {5, 0, 7, 2}) addSpawn(field, area);
    EXPECT_EQ(field.areaNum(), 8);
    EXPECT_EQ(field.getNextArea(3), 5);
    EXPECT_EQ(field.getNextArea(7), INT32_MAX);
    EXPECT_TRUE(field.isLastArea(7));
    EXPECT_FALSE(field.isLastArea(6));
}

TEST(FieldData, FindsTheNearestPoint) {
    TestRegistry registry;
    addRow(registry.addTable<SpawnInfoTable>(), "F.Wolf").race = RaceType("Wolf");
    FieldData field;
    const NpcPointData& warp = addNpc(field, "to F2", NpcType::WarpPointOut, {1, 0, 0});
    NpcPointData& near = addNpc(field, "near", NpcType::QuestPoint, {2, 50, 0});
    NpcPointData& far = addNpc(field, "far", NpcType::QuestPoint, {9, 0, 0});
    // Both bounds are 3, so this point serves quest 3 alone. For quest 4 it drops out and the
    // point without a quest is found.
    far.questId = far.questIdMax = 3;
    far.resourceId = "ore";
    EXPECT_EQ(field.getNearestQuest({}, NpcType::QuestPoint, 3, 0), &far);
    EXPECT_EQ(field.getNearestQuest({}, NpcType::QuestPoint, 4, 0), &near);
    EXPECT_EQ(field.getNearestQuest({}, NpcType::Sell, 3, 0), nullptr);
    EXPECT_EQ(field.getNearestResource({}, "ore"), &far);
    // An empty resource id does not ask for ore, and the nearest point without a resource is the
    // warp, whatever its type.
    EXPECT_EQ(field.getNearestResource({}, ""), &warp);

    // The ghost is nearest, but with no row it has no race and is found only when asking for None.
    // The two wolves are equally far away, and the one added first wins. With a list of races, one
    // match is enough, so the missing Boar does no harm.
    const SpawnPointData& ghost = addSpawn(field, 0, "F.Ghost", {1, 0, 0}); // has no row
    const SpawnPointData& wolf = addSpawn(field, 0, "F.Wolf", {5, 0, 0});
    addSpawn(field, 0, "F.Wolf", {0, 0, 5});
    EXPECT_EQ(field.getNearestMonster({}, RaceType("Wolf")), &wolf);
    EXPECT_EQ(field.getNearestMonster({}, RaceType::None), &ghost);
    EXPECT_EQ(field.getNearestMonster({}, std::vector{RaceType("Boar"), RaceType("Wolf")}), &wolf);
    EXPECT_EQ(field.getNearestMonster({}, RaceType("Boar")), nullptr);
}

// A new id takes the first free number with two digits: 01 and 03 are in use, so it becomes 02 and
// not 04. An empty id finds nothing.
TEST(FieldData, FindsAndNamesItsNpcs) {
    FieldData field;
    addNpc(field, "wolf01", NpcType::Normal, {});
    addNpc(field, "wolf03", NpcType::WarpPointIn, {}).arg = "F2";
    EXPECT_EQ(field.createNewNpcId("wolf"), "wolf02");
    EXPECT_EQ(field.findNpc("wolf03"), field.findWarpPointIn("F2"));
    EXPECT_EQ(field.findWarpPointIn("F3"), nullptr);
    EXPECT_EQ(field.findNpc(""), nullptr);
    EXPECT_FALSE(field.hasWarpPointOut());
}

// World x and z become map x and y. The point lies 3 to the right of the origin 10, 20; turning by
// 90 degrees makes that 0, -3, and the scale 2 times 0.5 leaves the length alone. The height 7 is
// lost, so the way back gives 0 for it.
TEST(FieldData, ShowsPlacesOnItsMinimap) {
    FieldData field;
    std::tie(field.minimapX, field.minimapY, field.minimapRot, field.minimapScale) =
        std::tuple(10, 20, 90, 2);
    const Vector3 onMap = field.calcMinimapPosition({13, 7, 20}, 0.5f);
    EXPECT_EQ(onMap, (Vector3{0, -3, 0}));
    EXPECT_EQ(field.calcWorldPosition(onMap, 0.5f), (Vector3{13, 0, 20}));
}

// A null entry is skipped when writing, so the reader gets a list of one and needs no null check
// for it.
TEST(FieldData, LeavesOutPointsThatAreNone) {
    FieldData field;
    field.npcs.edit().push_back(nullptr);
    addNpc(field, "smith", NpcType::Normal, {});
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(field);
    SynchronizerMem s(bytes);
    FieldData read;
    read.sync(s);
    ASSERT_EQ(read.npcs.size(), 1);
    EXPECT_TRUE(read.findNpc("smith"));
}

// All four threads ask for a path finder that does not exist yet, and they must end up with the
// same one.
TEST(FieldData, ParallelBattlesShareItsGround) {
    const SampleData data;
    FieldData field;
    field.id = "Village";
    std::shared_ptr<const JPSPlus::PathFinder> finders[4];
    {
        // The inner block ends the threads: each jthread joins when the vector is destroyed, so
        // the finders are complete before they are read.
        std::vector<std::jthread> battles;
        for (auto& finder : finders) battles.emplace_back([&] { finder = field.GetSharedPathFinder(); });
    }
    ASSERT_TRUE(finders[0]);
    EXPECT_THAT(finders, testing::Each(finders[0]));
    std::vector<GridPos> path;
    EXPECT_TRUE(finders[0]->GetPath({1, 1}, {50, 36}, path, true));

    // Holding the old grid keeps its memory in use. Otherwise the new one could get the same
    // address, and the comparison of pointers would prove nothing.
    const auto grid = field.GetSharedCollisionData();
    field.ClearSharedDatas();
    EXPECT_NE(field.GetSharedCollisionData(), grid);
    EXPECT_EQ(*field.GetSharedCollisionData(), *grid);
}

// The empty registry has no grid under this id. Both getters answer null instead of throwing, so
// callers have to check.
TEST(FieldData, WithoutAGridHasNoPaths) {
    const TestRegistry registry;
    const LogCapture log;
    FieldData field;
    field.id = "Nowhere";
    EXPECT_EQ(field.GetSharedCollisionData(), nullptr);
    EXPECT_EQ(field.GetSharedPathFinder(), nullptr);
}

} // namespace
} // namespace game
