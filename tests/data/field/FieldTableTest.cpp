/*
 * Checks how FieldTable files fields under their id and in the list for their BattleType, and what
 * it makes of them after loading. Most tests fill a table through addField and addSpawn and query
 * it directly. Those about sorting, spawn points and bosses call OnPostLoadData first, which
 * orders lists, disables points, corrects uids and logs what it found. Rows in other tables must
 * be in place before that call. The last test reads the sample data instead.
 */
#include "data/field/FieldTable.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "core/ids/Uid.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/kinds/ArenaFieldData.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Kind is the class of the object and type selects its list; if the two do not fit, Add throws.
// The reference is taken before the pointer is moved away and stays good while the table holds the
// field. Map starts out equal to id, so each field has its own scene until a test changes that.
template <class Kind>
Kind& addField(FieldTable& table, const char* id, BattleType type) {
    auto field = std::make_shared<Kind>();
    Kind& added = *field;
    field->id = field->map = id;
    field->type = type;
    table.Add(std::move(field));
    return added;
}

// The list holds shared pointers, so the returned point stays where it is when more are added.
SpawnPointData& addSpawn(FieldData& field, const std::string& spawnInfoId) {
    SpawnPointData& spawn = *field.spawns.edit().emplace_back(std::make_shared<SpawnPointData>());
    spawn.spawnInfoId = spawnInfoId;
    return spawn;
}

template <class Kind>
std::vector<std::string> idsOf(const List<std::shared_ptr<Kind>>& list) {
    std::vector<std::string> ids;
    for (const auto& field : list) ids.push_back(field->id);
    return ids;
}

TEST(FieldTable, ListsFieldsByTheirType) {
    FieldTable table;
    for (const char* floor : {"floor1", "floor2", "floor3"}) {
        addField<InfTowerDungeonData>(table, floor, BattleType::InfTowerDungeon);
    }
    // The index counts from 0 in the order of adding, so the third floor has 2.
    EXPECT_EQ(table.infTowers[2]->idx, 2);
    // A field of type Test is found by its id but is not listed among the open ones.
    addField<FieldData>(table, "lab", BattleType::Test);
    EXPECT_THAT(table.fields.get(), IsEmpty());
    EXPECT_TRUE(table.Get("lab"));
    addField<DailyDungeonData>(table, "monday", BattleType::DailyDungeon).day = DayOfWeek::Monday;
    EXPECT_EQ(table.findDailyDungeonByDay(DayOfWeek::Monday), table.Get("monday"));
    EXPECT_EQ(table.findDailyDungeonByDay(DayOfWeek::Friday), nullptr);

    // A plain FieldData cannot go into the list of DailyDungeonData. The failed Add must leave
    // nothing behind under the id.
    EXPECT_THROW(addField<FieldData>(table, "wrong", BattleType::DailyDungeon), InvalidCastException);
    EXPECT_EQ(table.Get("wrong"), nullptr);

    // Adding the same id again replaces the field. After Remove no floor1 is left in the list, so
    // the replaced one had gone from it too, yet its object must remain readable through this
    // pointer.
    const FieldData* const old = table.Get("floor1");
    addField<InfTowerDungeonData>(table, "floor1", BattleType::InfTowerDungeon);
    EXPECT_NE(table.Get("floor1"), old);
    table.Remove("floor1");
    EXPECT_THAT(idsOf(table.infTowers), ElementsAre("floor2", "floor3"));
    EXPECT_EQ(table.Get("floor1"), nullptr);
    EXPECT_EQ(old->id, "floor1"); // for the battles that are still held there
}

TEST(FieldTable, ShowsTheFieldsOfAKindInTheirOrder) {
    TestRegistry registry;
    auto& infos = registry.addTable<FieldInfoTable>();
    // Only two ids get a sortOrder. Those without a row come between -1 and 5, sorted by id
    // without regard to case: by character codes "C" would stand before "a".
    addRow(infos, "last").sortOrder = 5;
    addRow(infos, "first").sortOrder = -1;
    FieldTable table;
    for (const char* id : {"last", "b", "C", "a", "first"}) {
        addField<ArenaFieldData>(table, id, BattleType::Arena);
        addField<FieldData>(table, (std::string("open ") + id).c_str(), BattleType::Field);
    }
    // The pack has the lists alone.
    const auto packed = roundTrip(table);
    // Makes the lookups by id anew from the lists and sorts the arenas. The open fields keep the
    // order in which they were added. Five ids of two kinds each make the 10 fields counted below.
    packed->OnPostLoadData(false);
    EXPECT_THAT(idsOf(packed->arenaFields), ElementsAre("first", "a", "b", "C", "last"));
    EXPECT_THAT(idsOf(packed->fields), ElementsAre("open last", "open b", "open C", "open a", "open first"));
    EXPECT_EQ(packed->findArena("b"), packed->Get("b"));
    EXPECT_EQ(packed->GetAll().size(), 10u);
}

TEST(FieldTable, DisablesSpawnPointsThatLackARow) {
    TestRegistry registry;
    // This spawn has its SpawnInfo, but the ChrTable stays empty, so it fails at the second step
    // and gets a message of its own.
    addRow(registry.addTable<SpawnInfoTable>(), "F.Ghost").race = RaceType("Ghost");
    registry.addTable<ChrTable>();
    FieldTable table;
    auto& field = addField<FieldData>(table, "F", BattleType::Field);
    addSpawn(field, "F.Ghost");
    // With the ghost these make 60 errors. The second none0 added below does not raise the number,
    // so an id that is missing twice counts once.
    for (int32_t i = 0; i < 59; ++i) addSpawn(field, "none" + std::to_string(i));
    addSpawn(field, "none0");
    const LogCapture log;
    table.OnPostLoadData(true);
    EXPECT_TRUE(field.spawns[0]->disabled);
    const auto lines = log.lines();
    // The log is cut short: 49 lines for single errors, one that says there are too many, and one
    // with the total, 60.
    ASSERT_EQ(lines.size(), 51u);
    EXPECT_THAT(lines[0], HasSubstr("spawn is disabled(No ChrData) F.Ghost F"));
    EXPECT_THAT(lines[1], HasSubstr("spawn is disabled(No SpawnInfo) none0 F"));
    EXPECT_THAT(lines[49], HasSubstr("too many spawn errors... "));
    EXPECT_THAT(lines[50], HasSubstr("There are 60 spawn errors"));
}

TEST(FieldTable, ChecksBosses) {
    TestRegistry registry;
    registry.addTable<SpawnInfoTable>();
    registry.addTable<ChrTable>();
    FieldTable table;
    auto& field = addField<WorldBossData>(table, "lair", BattleType::WorldBoss);
    const uint64_t boss = Uid::genMon(Uid::Boss), wolf = Uid::genMon(Uid::AI);
    // One uid for each outcome: 0 is reported and stays, a boss is left alone without a word, and
    // a uid of another kind is changed into one of a boss with a warning.
    for (const uint64_t uid : {uint64_t{0}, boss, wolf}) {
        field.fieldBosses.edit().emplace_back(std::make_shared<FieldBossPointData>())->monsterUid = uid;
    }
    const LogCapture log(Logger::levelWarning);
    table.OnPostLoadData(true);
    EXPECT_EQ(field.fieldBosses[0]->monsterUid, 0u);
    EXPECT_EQ(field.fieldBosses[1]->monsterUid, boss);
    EXPECT_TRUE(Uid::IsBoss(field.fieldBosses[2]->monsterUid));
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("data spawninfo is invalid lair"),
                                         HasSubstr("fieldBoss.monsterUid changed lair")));
}

TEST(FieldTable, FindsWhereACharacterFightsByItself) {
    TestRegistry registry;
    auto& spawns = registry.addTable<SpawnInfoTable>();
    FieldTable table;
    auto& field = addField<FieldData>(table, "F", BattleType::Field);
    // For level 10 both 12 and 8 are two levels away, and 8 wins though 12 was added first. Of the
    // two points with level 8 the earlier one is taken. For 16 the nearest is 13, three below,
    // which is too far, so no field is found.
    for (const int32_t level : {12, 8, 7, 13}) {
        addRow(spawns, std::to_string(level)).level = level;
        addSpawn(field, std::to_string(level));
    }
    addSpawn(field, "8");
    EXPECT_EQ(table.FindSpawnPointForAutoBattleField(10).second, field.spawns[1].get());
    EXPECT_EQ(table.FindSpawnPointForAutoBattleField(16).first, nullptr);
}

TEST(FieldTable, AFieldWithoutAMinimapShowsThatOfItsScene) {
    FieldTable table;
    auto& meadow = addField<FieldData>(table, "meadow", BattleType::Field);
    auto& duel = addField<ArenaFieldData>(table, "duel", BattleType::Arena);
    EXPECT_EQ(&table.FindMinimapFieldData(duel), &duel);
    // Sharing the map is what links the two: duel now borrows from meadow, and
    // FindFieldDatasByLevel, which goes by map, gives both. A minimap of its own takes precedence
    // again.
    duel.map = "meadow";
    EXPECT_EQ(&table.FindMinimapFieldData(duel), &meadow);
    EXPECT_THAT(table.FindFieldDatasByLevel("meadow"), ElementsAre(&meadow, &duel));
    duel.minimap = TexturePath("maps/duel.png");
    EXPECT_EQ(&table.FindMinimapFieldData(duel), &duel);
}

TEST(FieldTable, JourneysCostTheirWarps) {
    const SampleData data;
    const FieldTable& fields = *Data::FieldTable();
    const FieldData* const village = fields.Get("Village");
    // Staying in place costs 1, as much as a single warp. A field that no warp leads to, like the
    // island that is not even in the table, costs 100.
    EXPECT_EQ(fields.getWarpCost(village, village), 1);
    EXPECT_EQ(fields.getWarpCost(village, fields.Get("WolfMeadow")), 1);
    EXPECT_EQ(fields.getWarpCost(village, fields.Get("OgreDen")), 3);
    const FieldData island;
    EXPECT_EQ(fields.getWarpCost(village, &island), 100);
}

} // namespace
} // namespace game
