/*
 * Checks collections from their CSV cells to the buffs they give, and the materials they accept.
 * The fixture's tests load a whole table and look at its lists, which change when a content lock
 * is set and are rebuilt after a patch. The remaining tests build single collections or materials
 * in memory to reach limits of time, ability numbers and item quality.
 */
#include "data/collections/CollectionTable.h"

#include <gmock/gmock.h>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "records/collections/CollectionSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Each test gets a new registry with the loader already registered, so it has only to call load.
// Tests that name items must call loadItemTypes first.
class Collections : public testing::Test {
protected:
    // Puts the header above the given lines, loads them and returns the global table. The
    // reference is to the loaded table itself, so later locks and patches show through it.
    const CollectionTable& load(const std::string& lines) {
        registry.write("CollectionTable.csv", "id\n" + lines);
        Data::loadTable<CollectionTable>();
        return *Data::GetTable<CollectionTable>();
    }
    static std::vector<int32_t> ids(const CollectionTable::Rows& rows) {
        std::vector<int32_t> ids;
        for (const CollectionData* row : rows) ids.push_back(row->id);
        return ids;
    }

    TestRegistry registry;
    // Must stay below the registry, since members are made in the order of declaration and this
    // one is taken from it.
    const Data::ILoader& loader = registry.add<Data::CsvLoader<CollectionTable>>("CollectionTable");
};

TEST_F(Collections, AreListedByKindAndByWhatTheyTake) {
    using enum CollectionType;
    loadItemTypes("Ring,1");
    // A duration moves row 3 to Period and an end date moves row 4 to Event, whatever type they
    // name, but row 3 is still listed under Pet by source. Row 1 names no type and becomes a
    // Costume. Row 6 has an empty pair between its two buffs, which is skipped.
    const CollectionTable& table = load(
        "1\n"
        "2,TRUE,Pet\n"
        "3,,Pet,,,,,,,,,30d\n"
        "4,,Vehicle,,,,,,,,2030-01-01\n"
        "5,,Pet\n"
        "6,,Item2,,,,,,,,,,MaxHp,5,,,Strength,5%\n");
    EXPECT_THAT(ids(table.get(Costume)), ElementsAre(1));
    EXPECT_THAT(ids(table.get(Pet)), ElementsAre(5));
    EXPECT_THAT(ids(table.get(Period)), ElementsAre(3));
    EXPECT_THAT(ids(table.get(Event)), ElementsAre(4));
    EXPECT_THAT(ids(table.get(Monster)), IsEmpty());
    EXPECT_THAT(ids(table.getListBySourceType(CollectionSourceType::Item)), ElementsAre(1, 6));
    EXPECT_THAT(ids(table.getListBySourceType(CollectionSourceType::Pet)), ElementsAre(3, 5));
    EXPECT_EQ(table.GetTotalCount(), 5);
    EXPECT_THAT(table.GetUsingAbilityList(),
                ElementsAre(MonsterAbilityType::MaxHp, MonsterAbilityType::Strength));

    // A lock set at run time overrules the row's own cell: 2 opens although it was switched off,
    // and 5 closes. The enabled ids follow the cell alone, so they still hold 5 and not 2.
    table.Get(2)->SetContentLock(LockedValue::Unlock);
    table.Get(5)->SetContentLock(LockedValue::Lock);
    EXPECT_THAT(ids(table.get(Pet)), ElementsAre(2));
    EXPECT_THAT(table.getEnabledIds(), ElementsAre(1, 3, 4, 5, 6));
    // None hands the decision back to the row's cell, which opens 5 again. An opened row goes to
    // the end of its list: 3, 5 becomes 3, 2, then 3, 2, 5, and closing and opening 3 gives 2, 5,
    // 3.
    table.Get(5)->SetContentLock(LockedValue::None);
    table.Get(3)->SetContentLock(LockedValue::Lock);
    table.Get(3)->SetContentLock(LockedValue::Unlock);
    EXPECT_THAT(ids(table.getListBySourceType(CollectionSourceType::Pet)), ElementsAre(2, 5, 3))
        << "in the order in which they were opened";

    // A patch that takes a collection away.
    auto& patched = dynamic_cast<CollectionTable&>(*Data::GetTable(typeid(CollectionTable)));
    patched.Remove(6);
    // Rebuilding puts the lists back in the order of ids but keeps the locks, so 2 is still open
    // although its cell says otherwise.
    patched.OnPostLoadData(false);
    EXPECT_THAT(ids(table.getListBySourceType(CollectionSourceType::Item)), ElementsAre(1));
    EXPECT_THAT(ids(table.getListBySourceType(CollectionSourceType::Pet)), ElementsAre(2, 3, 5));
    EXPECT_THAT(table.GetUsingAbilityList(), IsEmpty());
}

TEST_F(Collections, LeaveTheIdsOfStonesAndCrestsAlone) {
    const LogCapture log;
    // The limit itself is excluded: 999999 is the last id accepted, and the three rows from
    // 1000000 on are logged and left out.
    const CollectionTable& table = load("999999\n1000000\n1000001\n5000003\n");
    EXPECT_THAT(table.getIds(), ElementsAre(999999));
    EXPECT_EQ(std::ranges::count(log.lines(), "CollectionData's id must be smaller than 1000000"), 3);
}

TEST_F(Collections, TellWhatIsWrongWithThem) {
    const LogCapture log(Logger::levelError);
    loadItemTypes("Ring,1");
    // Event can't be named as a type, an end date and a duration exclude each other, and "Rinq"
    // matches no loaded item. Other errors may be logged beside these.
    load(
        "1,,Event\n"
        "2,,,,,,,,,,2030-01-01,5d\n"
        "3,,,,,,,,,,,,,,,,,,Rinq,1\n");
    EXPECT_THAT(log.lines(),
                testing::IsSupersetOf({"Invalid collection type Event",
                                       "[CollectionData 2] Only Event Collection can't have duration",
                                       "Rinq is Not Exist ItemType!!!! CollectionTable Error!"}));
}

TEST_F(Collections, GiveBuffsWhileTheyAreOpen) {
    // ApplyStaticBuffs is given no time, so the clock is set to noon on 10 March before anything
    // is loaded.
    const TestClock clock(TestClock::utc(2026, 3, 10, 12));
    // Row 1 has not begun, row 2 is over and row 4 is switched off. Row 3 ends on a date without
    // an hour and is still open at noon of that day. What remains is 100 + 10000 + 20000 = 30100,
    // joined in one buff.
    const CollectionTable& table = load(
        "1,,,,,,,,,2026-03-11,,,MaxHp,1\n"
        "2,,,,,,,,,,2026-03-09,,MaxHp,10\n"
        "3,,,,,,,,,2026-03-10,2026-03-10,,MaxHp,100\n"
        "4,TRUE,,,,,,,,,,,MaxHp,1000\n"
        "5,,,,,,,,,,,,MaxHp,10000,MaxHp,20000\n");
    std::vector<std::shared_ptr<CollectionSchema>> complete;
    // Id 6 has no row in the table, and a completed collection like that must be passed over.
    for (int32_t id = 1; id <= 6; ++id) complete.push_back(std::make_shared<CollectionSchema>(7, id));
    MonsterInfo hero;
    table.ApplyStaticBuffs(hero, complete);
    ASSERT_EQ(hero.staticBufs.size(), 1);
    EXPECT_EQ(hero.staticBufs[0].amount.val, 30100);
}

TEST(CollectionData, EndsAfterItsDurationOrWithItsEvent) {
    CollectionData collection;
    // 0 stands for no end, when there is neither a duration nor an event end.
    EXPECT_EQ(collection.CalcEndTime(1000), 0);
    collection.eventEndTime = TimeUtil::FromUSec(5000);
    EXPECT_EQ(collection.CalcEndTime(1000), 5000);
    collection.eventEndTime = TestClock::utc(9999, 12, 31);
    EXPECT_EQ(collection.CalcEndTime(1000), UINT32_MAX);
    // The duration wins over the event's end and counts from the given start: 1000 + 120 seconds.
    collection.duration = Duration::Parse("2m");
    EXPECT_EQ(collection.CalcEndTime(1000), 1120);
    collection.duration = Duration::Parse("40000d");
    // 40000 days are 3456000000 seconds, so the sum is 5456000000 and exceeds 32 bits. It is held
    // at the maximum; wrapped around, it would be an end in the past, 1161032704.
    EXPECT_EQ(collection.CalcEndTime(2'000'000'000), UINT32_MAX);
}

TEST(CollectionData, ReadsItsCells) {
    loadItemTypes("Ring,1\nRing_craft,2");
    const auto row = csvRead<CollectionData>(
        "7,TRUE,Item,icons/a.png,100,B,2,Num3,4,2026-03-10 00:00:00,2026-03-11 23:59:59,5d,"
        "MaxHp,5,Strength,10%,,,Ring,2,300,Ring_craft,1,0");
    EXPECT_EQ(row->getMaterial(1)->matId, "Ring_craft");
    EXPECT_EQ(row->getMaterial(2), nullptr);
    EXPECT_EQ(row->getBuffByAbilType(MonsterAbilityType::Strength)->amount, Amount::Rate(0.1f));
    EXPECT_EQ(row->getBuffByAbilType(MonsterAbilityType::None), nullptr);

    // A material without a name or with 0 in its second cell ends the list, so the good one behind
    // it is not read. The row as a whole is still accepted.
    for (const char* const last : {",,1,0,Ring,1,0", ",Ring,0,0,Ring,1,0"}) {
        CSVLine line(std::string("7,,,,,,,,,,,,,,,,,,Ring,1,0") + last);
        CollectionData cut;
        EXPECT_TRUE(cut.Set(line.reader));
        EXPECT_EQ(cut.materials.size(), 1) << last;
    }
}

TEST(CollectionData, FindsItsAbilitiesByBits) {
    CollectionData collection;
    collection.buffs = {{MonsterAbilityType{70}}, {MonsterAbilityType{3}}, {MonsterAbilityType::None}};
    // HasAbility reads this cache and not the buffs, so it has to be filled by hand here. Each
    // word holds 64 abilities: 70 is bit 6 of the second word, 64, and 3 is bit 3 of the first, 8.
    collection.buffListCache = CollectionData::ConvertBuffsToBitmask(collection);
    EXPECT_THAT(collection.buffListCache, ElementsAre(8, 64));
    EXPECT_TRUE(CollectionData::HasAbility(collection, MonsterAbilityType{70}));
    // 6 has the same bit as 70 but in the other word, and 130 would need a third word that isn't
    // there, so both must be answered with no.
    EXPECT_FALSE(CollectionData::HasAbility(collection, MonsterAbilityType{6}));
    EXPECT_FALSE(CollectionData::HasAbility(collection, MonsterAbilityType{130}));
    EXPECT_FALSE(CollectionData::HasAbility(collection, MonsterAbilityType::None));
    // For a list, one matching ability is enough: 6 is missing, 3 is present.
    EXPECT_TRUE(
        CollectionData::HasAbility(collection, std::vector{MonsterAbilityType{6}, MonsterAbilityType{3}}));

    // The mask grows with the largest ability number, and INT32_MAX would ask for over 33 million
    // words. Numbers out of range are left out instead, and one empty word remains.
    collection.buffs = {{MonsterAbilityType{INT32_MAX}}, {MonsterAbilityType{INT32_MIN}}};
    EXPECT_THAT(CollectionData::ConvertBuffsToBitmask(collection), ElementsAre(0)) << "no memory for nothing";
}

TEST(CollectionMaterial, TakesItemsThatAreGoodEnough) {
    loadItemTypes("Ring,1");
    TestRegistry registry;
    // The grade belongs to the item's type and is looked up in the ItemTable; tier, sockets and
    // strength belong to the single item.
    addRow(registry.addTable<ItemTable>(), ItemType{1}).grade = GradeType::B;
    CollectionMaterial material;
    material.matId = "Ring";
    // Turns the name into an item type and must come before CheckItem, as the materials here did
    // not pass through a table load.
    material.ConvertItemType();
    const auto takes = [&](GradeType grade, int32_t tier, int32_t socket, int32_t strengthen) {
        CollectionData collection;
        collection.limitGrade = grade;
        collection.limitTier = tier;
        collection.limitSocket = OptionSlotNum{socket};
        collection.limitStrengthen = strengthen;
        ItemSchema ring;
        ring.type = 1;
        ring.tier = 4;
        ring.optionSlotGrade = 2;
        ring.strengthen = 7;
        return material.CheckItem(ring, collection);
    };
    // The limits equal the ring's own values, which is just enough. Each check below raises a
    // single limit by one step, so a refusal points to that limit.
    EXPECT_TRUE(takes(GradeType::B, 4, 2, 7));
    EXPECT_FALSE(takes(GradeType::A, 4, 2, 7));
    EXPECT_FALSE(takes(GradeType::B, 5, 2, 7));
    EXPECT_FALSE(takes(GradeType::B, 4, 3, 7));
    EXPECT_FALSE(takes(GradeType::B, 4, 2, 8));
}

// More of items: see Inventory.
TEST(CollectionMaterial, TakesPetsAndVehiclesThatAreFree) {
    TeamInfo team;
    team.team.selectedPetId = 1;
    team.team.selectedVehicleId = 2;
    CollectionMaterial material;
    material.matId = "Owl";
    for (uint64_t id = 1; id <= 2; ++id) {
        // Pet 1 and vehicle 2 are in use, so the answers are opposite for the same id. A check
        // that looked at the wrong selection would fail here.
        EXPECT_EQ(material.CheckPet(PetSchema(id, 7, "Owl"), team), id == 2);
        EXPECT_EQ(material.CheckVehicle(VehicleSchema(id, 7, "Owl"), team), id == 1);
    }
    // Id 3 is not selected, so only the changed field can decide. Being away on a search is no
    // obstacle, while a lock, a rental period or another kind of pet is.
    PetSchema locked(3, 7, "Owl"), rented(3, 7, "Owl"), away(3, 7, "Owl");
    locked.SetFlag(PetVehicleFlag::Locked);
    rented.periodEndTime = 5;
    away.searchEndTime = 5;
    EXPECT_TRUE(material.CheckPet(away, team));
    for (const PetSchema& pet : {locked, rented, PetSchema(3, 7, "Fox")}) {
        EXPECT_FALSE(material.CheckPet(pet, team));
    }
}

} // namespace
} // namespace game
