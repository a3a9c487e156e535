/*
 * Checks how newer tables reach a client that is already running. CreatePatch compares the loaded
 * tables with newer ones, BuildBuf turns the differences into bytes, and ParsePatch and ApplyPatch
 * bring them into the loaded tables. Rows are changed where they are, so pointers to them stay
 * valid and members that are not synced keep their values. Bytes that cannot be read to the end
 * must leave the tables as they were.
 */
#include "data/patches/TablePatchCreator.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "data/framework/Data.h"
#include "data/framework/KeyValueTable.h"
#include "data/loading/CsvLoader.h"
#include "data/loading/JsonLoader.h"
#include "data/patches/DataTablePatch.h"
#include "data/patches/KeyValueTablePatch.h"
#include "tests/data/framework/AnimalTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A row that is made in the code and not read from CSV, hence the empty Set and Write. What sync
// names is what a patch can carry, and the dog may be null.
class FarmData : public CSVTableData, public IData<std::string> {
public:
    std::string id;
    std::shared_ptr<AnimalData> dog;
    int32_t visits = 0; // never travels

    std::string GetId() const override { return id; }
    bool Set(CSVLineReader&) override { return false; }
    void Write(CSVWriter&) const override {}
    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("dog", dog);
    }
};

class FarmTable : public DataTable<FarmData, std::string> {
public:
    // Counts the calls, so that a test can tell one call for each patch from one for each row.
    int32_t postLoads = 0;
    void OnPostLoadData(bool) override { ++postLoads; }

    FarmData& add(std::string id, int32_t dogLevel) {
        auto farm = std::make_unique<FarmData>();
        farm->id = std::move(id);
        // A level of 0 or less leaves the farm without a dog.
        if (dogLevel > 0) farm->dog = std::make_shared<AnimalData>("dog", dogLevel);
        // Taken before the pointer is moved away; the farm itself stays at its address when the
        // table takes it over.
        FarmData& added = *farm;
        Add(std::move(farm));
        return added;
    }
};

struct Barn {
    int32_t places = 4;
    int32_t keys = 1; // never travels

    void sync(ISynchronizer& s) { s.sync("places", places); }
};

// A table that is a single record. It mixes a plain number, a nested struct and a pointer, so that
// each of these is seen to travel; maxDogs comes first, which a test with a cut buffer relies on.
class FarmRules : public KeyValueTable {
public:
    int32_t maxDogs = 1;
    Barn barn;
    std::shared_ptr<AnimalData> guard = std::make_shared<AnimalData>("dog", 1);
    JSON_MEMBERS(maxDogs)
    void doSync(ISynchronizer& s) override {
        s.sync("maxDogs", maxDogs);
        s.sync("barn", barn);
        s.sync("guard", guard);
    }
};

// A client whose tables are loaded, and a server with newer ones.
class TablePatch : public testing::Test {
protected:
    TablePatch() {
        registry.add<Data::JsonLoader<FarmRules>>("FarmRules");
        registry.add<Data::CsvLoader<AnimalTable>>("AnimalTable");
        registry.add<Data::CsvLoader<FarmTable>>("FarmTable");
        // The loaders are registered before load puts the tables in place. AnimalTable gets a
        // loader but is not loaded here.
        farms = &load<FarmTable>();
        rules = &load<FarmRules>();
    }
    template <class T>
    static T& load() {
        auto table = std::make_unique<T>();
        T& loaded = *table;
        // Data owns the table from here on, so farms and rules are good only until the tables are
        // replaced or cleared.
        Data::SetTable(typeid(T), std::move(table));
        return loaded;
    }
    // Both server tables are handed over each time, so a test that changes one of them also relies
    // on the equal one being left out.
    std::vector<uint8_t> buildBuf() {
        return TablePatchCreator::BuildBuf(TablePatchCreator::CreatePatch(
            Data::tables, {{typeid(FarmTable), &newFarms}, {typeid(FarmRules), &newRules}}));
    }

    TestRegistry registry;
    FarmTable* farms;
    FarmRules* rules;
    // The server's side is never given to Data and serves only as the newer state to compare with.
    FarmTable newFarms;
    FarmRules newRules;
};

TEST_F(TablePatch, ChangesTheRowsInPlaceAndTakesNoneAway) {
    FarmData& hill = farms->add("hill", 3);
    hill.visits = 7;
    farms->add("lake", 4);
    newFarms.add("moor", 2);
    // The same farm without its dog: the patch has to be able to carry a null as well.
    newFarms.add("hill", 0);
    TablePatchCreator::ApplyPatch(TablePatchCreator::ParsePatch(buildBuf()));
    EXPECT_THAT(farms->getIds(), ElementsAre("hill", "lake", "moor"));
    // The address is unchanged, so the row was updated and not replaced.
    EXPECT_EQ(farms->Get("hill"), &hill);
    EXPECT_EQ(hill.dog, nullptr);
    EXPECT_EQ(hill.visits, 7);
    EXPECT_EQ(farms->Get("moor")->dog->level, 2);
    // Two rows came with the patch, but the table is told once.
    EXPECT_EQ(farms->postLoads, 1);
}

TEST_F(TablePatch, SendsASingleRecordWhole) {
    newRules.maxDogs = 2;
    newRules.barn.places = 5;
    newRules.guard = nullptr;
    // Set on the client alone; the new barn must not reset it when its places arrive.
    rules->barn.keys = 3;
    TablePatchCreator::ApplyPatch(TablePatchCreator::ParsePatch(buildBuf()));
    EXPECT_EQ(rules->maxDogs, 2);
    EXPECT_EQ(rules->barn.places, 5);
    EXPECT_EQ(rules->barn.keys, 3) << "only the server's own files have it";
    EXPECT_EQ(rules->guard, nullptr);
}

TEST_F(TablePatch, WhatCannotBeReadChangesNothing) {
    farms->add("hill", 3);
    newFarms.add("hill", 4);
    newFarms.add("lake", 4);
    const auto whole = TablePatchCreator::CreatePatch(Data::tables, {{typeid(FarmTable), &newFarms}});
    std::vector<uint8_t> half = whole[0]->Buf;
    // Just the last byte is missing, so much of the patch could still be read. Neither the new
    // level of hill nor the row of lake may arrive.
    half.pop_back();
    std::vector<TablePatchCreator::Patch> patches;
    patches.push_back(TablePatchCreator::DoCreatePatch("FarmTable", half));
    EXPECT_THROW(TablePatchCreator::ApplyPatch(patches), EndOfStreamException);
    EXPECT_EQ(farms->Get("hill")->dog->level, 3);
    EXPECT_EQ(farms->Count(), 1);

    struct Herd : IData<RaceType> {
        RaceType race;
        int32_t size = 0;
        RaceType GetId() const override { return race; }
        void sync(ISynchronizer& s) override {
            s.sync("race", race);
            s.sync("size", size);
        }
    };
    DataTable<Herd, RaceType> herds;
    Herd sheep, none;
    sheep.race = RaceType("sheep");
    // The table gets a copy while the size is still 0; the 12 set below exists only in the patch.
    herds.Add(std::make_unique<Herd>(sheep));
    sheep.size = 12;
    // The default race of none makes this throw. The sheep stands before it in the list, and still
    // its new size must not be applied.
    EXPECT_THROW(DataTablePatch(typeid(herds), {&sheep, &none}).Apply(herds), FormatException);
    EXPECT_EQ(herds.Get(sheep.race)->size, 0);

    newRules.maxDogs = 300;
    half = KeyValueTablePatch(newRules).Buf;
    // The cut hits the end of the record, while maxDogs stands at its front. It could be read, but
    // has to stay 1.
    half.pop_back();
    EXPECT_THROW(KeyValueTablePatch("FarmRules", half).Apply(*rules), EndOfStreamException);
    EXPECT_EQ(rules->maxDogs, 1);

    std::vector<uint8_t> buf = TablePatchCreator::BuildBuf(patches);
    // Here the outer buffer is cut, not the content of one patch, so parsing already fails and
    // nothing gets as far as being applied.
    buf.pop_back();
    EXPECT_THROW(TablePatchCreator::ParsePatch(buf), EndOfStreamException);
}

TEST_F(TablePatch, LeavesOutTablesThatAreNotLoadedAndNamesNothingWhenAllIsEqual) {
    farms->add("hill", 1);
    newFarms.add("hill", 1);
    // The rules are equal too, so all that is left is a single zero byte.
    EXPECT_EQ(toHex(buildBuf()), "00");
    newFarms.add("lake", 1);
    const std::vector<uint8_t> buf = buildBuf();
    // The buffer was built while the tables were loaded and still names FarmTable. From here on
    // farms and rules must not be used.
    Data::Clear();
    EXPECT_THAT(TablePatchCreator::ParsePatch(buf), IsEmpty());
    // An unknown name gives null instead of throwing, so the result has to be checked before use.
    EXPECT_EQ(TablePatchCreator::DoCreatePatch("NoTable", {}), nullptr);
}

} // namespace
} // namespace game
