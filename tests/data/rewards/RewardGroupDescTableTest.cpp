/*
 * Checks which description, and so which title, a reward entry gets. A description carries pairs
 * of a filter key and a value, and it fits if everything the entry can give meets them. The table
 * returns the first one that fits, in the order they were added. For groups and references this
 * means looking through the item, pet and reward tables, which the fixture fills. Further tests
 * cover questions from several threads and the trip through CSV and bytes.
 */
#include "data/rewards/RewardGroupDescTable.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/rewards/RewardTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using Type = RewardItem::Type;

class RewardGroupDescs : public testing::Test {
protected:
    // Gives one sword, two bows and a pet of grade S. Two bows in one group are needed to tell
    // "can give this" from "gives nothing else".
    RewardGroupDescs() {
        loadItemTypes("Sword_A,1\nBow_A,2\nBow_B,3");
        for (const ItemType type : {ItemType{1}, ItemType{2}, ItemType{3}}) {
            ItemData& item = addRow(items, type);
            item.strId = EnumUtil<ItemType>::ToString(type);
            item.groups = {type == ItemType{1} ? "swords" : "bows"};
        }
        items.OnPostLoadData(true);
        PetData& fox = addRow(pets, "Fox");
        fox.grade = GradeType::S;
        fox.groups = {"foxes"};
        pets.OnPostLoadData(true);
    }

    // The title of the entry by these descriptions, a line for each.
    std::string titleOf(const std::vector<std::string>& descs, const RewardItem& entry, int32_t index = 0) {
        // A new table for each call keeps the descriptions of one case from answering another.
        RewardGroupDescTable table;
        for (const std::string& desc : descs) table.Add(rowOf(desc));
        const RewardGroupDescData* const found = table.Get(chest, index, entry);
        return found ? found->titleKey : "none";
    }

    // Returns null if Set refuses the line, so a caller must check before using the row.
    static std::unique_ptr<RewardGroupDescData> rowOf(const std::string& line) {
        CSVLine source(line);
        auto row = std::make_unique<RewardGroupDescData>();
        return row->Set(source.reader) ? std::move(row) : nullptr;
    }

    // The order of these members matters: the registry has to exist before the tables are added to
    // it, and rewards before chest gets its row there.
    TestRegistry registry;
    ItemTable& items = registry.addTable<ItemTable>();
    PetTable& pets = registry.addTable<PetTable>();
    RewardTable& rewards = registry.addTable<RewardTable>();
    RewardData& chest = addRow(rewards, "chest");
};

TEST_F(RewardGroupDescs, FitWhatAnEntryCanGive) {
    const RewardItem sword{.type = Type::Item, .itemType = ItemType{1}};
    const RewardItem bows{.type = Type::ItemGroupStore, .group = "bows"};
    const RewardItem fox{.type = Type::Pet, .petId = "Fox"};
    const RewardItem foxes{.type = Type::PetGroup, .group = "foxes"};
    const RewardItem pony{.type = Type::Vehicle, .vehicleId = "Pony"};
    // The part "c:" asks that the strId contain each piece, whatever its case: Sword_A holds SWORD
    // and _a, but not _B. Without it the whole strId must match, so Bow_A fails for a group that
    // can also give Bow_B. A key that is not known is ignored.
    const struct {
        const char* filters;
        RewardItem entry;
        bool fits;
    } cases[] = {{"", sword, true},
                 {"type,PET", foxes, true},
                 {"type,pet", sword, false},
                 {"type,vehicle", pony, true},
                 {"grade,S", fox, true},
                 {"grade,A", foxes, false},
                 {"strId,c:SWORD;_a", sword, true},
                 {"strId,c:Sword;_B", sword, false},
                 {"strId,c:Bow", bows, true},
                 {"strId,Bow_A", bows, false}, // another bow can come as well
                 {"rewardid,chest,index,2,rewarditem.group,bows", bows, true},
                 {"rewardid,box", bows, false},
                 {"index,3", bows, false},
                 {"rewarditem.group,bows", sword, false},
                 {"unknown,5", sword, true},
                 {"type,pet,,,type,item", fox, true}}; // an empty key ends them
    for (const auto& [filters, entry, fits] : cases) {
        // The three cells in front are the title and two more, and the filters follow in pairs.
        // The entry is asked for at index 2, so "index,2" fits and "index,3" does not.
        EXPECT_EQ(titleOf({std::string("a,,,") + filters}, entry, 2), fits ? "a" : "none")
            << filters << " " << entry.ToString();
    }
    // The last line has no filters and would fit too, but the second comes before it.
    EXPECT_EQ(titleOf({"a,,,type,pet", "b,,,type,item", "c"}, sword), "b") << "the first of those that fit";
}

TEST_F(RewardGroupDescs, LookAtAllThatAReferredRowGives) {
    const RewardItem bag{.type = Type::Reward, .group = "bag"};
    // A reference to a row that is not there gives nothing that could contradict a filter, so the
    // description fits.
    EXPECT_EQ(titleOf({"a,,,type,item"}, bag), "a") << "there is no such row";
    // The bag holds itself as well, so the search must end at a row it is already in.
    addRow(rewards, "bag").items = {{.type = Type::Item, .itemType = ItemType{1}}, bag};
    EXPECT_EQ(titleOf({"a,,,type,item"}, bag), "a");
    EXPECT_EQ(titleOf({"a,,,type,pet"}, bag), "none");
    chest.items = {bag};
    chest.points = {{.type = RewardType::Gold}};
    const RewardItem inChest{.type = Type::Reward, .group = "chest"};
    // The chest gives the sword through the bag and gold through its points. Neither type covers
    // both, so neither description fits until the items are gone.
    EXPECT_EQ(titleOf({"a,,,type,item"}, inChest), "none");
    EXPECT_EQ(titleOf({"a,,,type,gold"}, inChest), "none");
    chest.items.clear();
    EXPECT_EQ(titleOf({"a,,,type,gold"}, inChest), "a");
}

TEST_F(RewardGroupDescs, ParallelQuestionsGetTheirOwnAnswers) {
    RewardGroupDescTable table;
    for (const char* const desc : {"pets,,,type,pet", "items,,,type,item"}) table.Add(rowOf(desc));
    const std::pair<RewardItem, std::string> cases[] = {
        {{.type = Type::Pet, .petId = "Fox"}, "pets"},
        {{.type = Type::Item, .itemType = ItemType{1}}, "items"}};
    // Both threads add to this count, hence the atomic.
    std::atomic<int> wrong = 0;
    {
        // The threads join when this block ends, so the count is final when it is read below. They
        // hold references into cases and table, which live longer.
        std::vector<std::jthread> threads;
        for (const auto& [entry, title] : cases) {
            threads.emplace_back([&] {
                for (int i = 0; i < 500; ++i) {
                    const RewardGroupDescData* const desc = table.Get(chest, 0, entry);
                    wrong += !desc || desc->titleKey != title;
                }
            });
        }
    }
    EXPECT_EQ(wrong, 0);
}

TEST_F(RewardGroupDescs, TravelWithTheirConditions) {
    EXPECT_EQ(RewardGroupDescData().titleCategory, "imgrewardboxnames");
    EXPECT_EQ(rowOf(",,,type,pet"), nullptr);
    // A line that leaves out the category makes it absent and does not keep the default of a new
    // object.
    EXPECT_TRUE(rowOf("b")->titleCategory.absent());
    const auto desc = roundTrip(*rowOf("a,names,box,type,pet,type,item,index,1"));
    EXPECT_EQ(desc->titleCategory, "names");
    // The key type comes twice and its last value wins, so three pairs leave two filters.
    EXPECT_EQ(desc->filters.size(), 2);
    EXPECT_EQ(*desc->filters.find("type"), "item");
}

} // namespace
} // namespace game
