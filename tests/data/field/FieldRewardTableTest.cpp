/*
 * Checks how the rewards of fields are read from CSV, found by difficulty and rank, renewed by a
 * patch and searched for an item. The fixture registers the loader and fills a RewardTable first,
 * because the CSV names rewards by id and unknown ids are reported while loading. Each test then
 * calls load() with its own rows and queries the table that Data holds.
 */
#include "data/field/FieldRewardTable.h"

#include <gmock/gmock.h>

#include <map>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "data/patches/TablePatchCreator.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class FieldRewards : public testing::Test {
protected:
    // The map keeps pointers to the rows inside the table, so a test can still put items into a
    // reward later, and can compare addresses as well as ids.
    FieldRewards() {
        registry.add<Data::CsvMultiLineLoader<FieldRewardTable>>("FieldRewardTable");
        auto& table = registry.addTable<RewardTable>();
        for (const char* id : {"all", "new", "r1", "r3", "r10", "r50"}) rewards[id] = &addRow(table, id);
    }

    // Takes the rows without their header. The reference is to the table held by Data, which is
    // why a test can go on using it after a patch.
    const FieldRewardTable& load(const std::string& rows) {
        registry.write("FieldRewardTable.csv", "field,difficulty,rank,reward\n" + rows);
        Data::loadTable<FieldRewardTable>();
        return Data::LoadedTable<FieldRewardTable>();
    }

    // A missing reward becomes an empty string, so cases can expect "" instead of testing for
    // null.
    static std::string idOf(const RewardData* reward) { return reward ? reward->id : ""; }
    static std::vector<std::string> idsOf(const List<const RewardData*>& rewards) {
        std::vector<std::string> ids;
        for (const RewardData* reward : rewards) ids.push_back(reward->id);
        return ids;
    }

    TestRegistry registry;
    std::map<std::string, RewardData*> rewards;
};

TEST_F(FieldRewards, EachRankGetsThatOfTheNextOneListed) {
    // Rows with empty field and difficulty cells continue the record above, so the first six lines
    // are all of F1 at difficulty 2. Rank -1 stands for the common reward, and of its two rows the
    // later one, "all", holds. The ranks are out of order on purpose: lookup has to work
    // regardless, while GetFieldRewards keeps the order of the file.
    const FieldRewardTable& table = load(
        "F1,2,10,r10\n"
        ",,-1,r1\n"
        ",,1,r1\n"
        ",,-1,all\n"
        ",,50,r50\n"
        ",,3,r3\n"
        "F1,0,0,r1\n");
    // Rank 2 is not listed, so it gets r3 of rank 3, and 5 gets r10 of rank 10. Past the last
    // rank, 50, there is nothing, and neither is there for 0, although rank 1 would be next.
    const std::pair<int32_t, const char*> cases[] = {{0, ""},    {1, "r1"},   {2, "r3"}, {3, "r3"},
                                                     {5, "r10"}, {50, "r50"}, {51, ""}};
    for (const auto& [rank, reward] : cases) {
        EXPECT_EQ(idOf(table.GetRewardByRank("F1", 2, rank)), reward) << rank;
    }
    EXPECT_THAT(idsOf(table.GetRewardsByRank("F1", 2, 2)), ElementsAre("all", "r3"));
    EXPECT_THAT(idsOf(table.GetFieldRewards("F1")), ElementsAre("all", "r10", "r1", "r50", "r3", "r1"));
    // Difficulty 0 has a record, but just for rank 0, so rank 1 gets a list that is there and
    // empty. Difficulty 1 has no record, and its list is absent.
    EXPECT_TRUE(table.GetRewardsByRank("F1", 0, 1).present());
    EXPECT_THAT(idsOf(table.GetRewardsByRank("F1", 0, 1)), IsEmpty());
    EXPECT_TRUE(table.GetRewardsByRank("F1", 1, 1).absent());
}

TEST_F(FieldRewards, OneThatWasSetCountsBeforeThatOfTheTable) {
    FieldRewardData::RankReward first{1, "r1"};
    EXPECT_EQ(first.GetRewardData(), rewards["r1"]);
    first.SetRewardData(rewards["new"]);
    EXPECT_EQ(first.GetRewardData(), rewards["new"]);
}

TEST_F(FieldRewards, ThoseThatAreMissingAreLogged) {
    // Must exist before load(), as the warnings are written during loading.
    const LogCapture log(Logger::levelWarning);
    const FieldRewardTable& table = load("F1,2,-1,lost\n,,3,gone\n");
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("commonreward is null F1 2 lost"),
                                         HasSubstr("rankreward is null F1 2 3 gone")));
    EXPECT_TRUE(table.GetFieldRewards("F1").absent());
    EXPECT_EQ(table.GetCommonReward("F1", 2), nullptr);
}

TEST_F(FieldRewards, APatchRenewsThem) {
    const FieldRewardTable& table = load("F1,0,-1,all\n,,1,r1\nF2,0,-1,all\n");
    ASSERT_EQ(idOf(table.GetCommonReward("F1", 0)), "all");
    // The patch is made from the difference of these two. F2 is in neither and must come through
    // untouched.
    FieldRewardTable old, changed;
    const auto add = [](FieldRewardTable& to, const Text& common, const char* ofFirst) {
        FieldRewardData& row = addRow(to, {"F1", 0});
        row.commonRewardId = common;
        row.rankRewards = {{1, ofFirst}};
    };
    add(old, "all", "r1");
    // An empty id takes the common reward away, so the lookup must give null afterwards and not
    // the "all" found before.
    add(changed, {}, "new");
    std::vector<TablePatchCreator::Patch> patches;
    patches.push_back(TablePatchCreator::DoCreatePatch(old, changed));
    TablePatchCreator::ApplyPatch(patches);
    EXPECT_EQ(table.GetCommonReward("F1", 0), nullptr);
    EXPECT_EQ(idOf(table.GetRewardByRank("F1", 0, 1)), "new");
    EXPECT_THAT(idsOf(table.GetFieldRewards("F1")), ElementsAre("new"));
    EXPECT_EQ(idOf(table.GetCommonReward("F2", 0)), "all");
}

TEST_F(FieldRewards, TellWhereAnItemComesFrom) {
    loadItemTypes("Sword,1\nHerb,2\nChest,3");
    auto& items = registry.addTable<ItemTable>();
    const ItemData& sword = addRow(items, ItemType{1});
    ItemData& herb = addRow(items, ItemType{2});
    herb.groups = {"herbs"};
    ItemData& chest = addRow(items, ItemType{3});
    chest.kindType = ItemKindType::Box;
    chest.rewardId = "r3";
    const FieldRewardTable& table = load("F1,1,-1,all\nF2,0,1,r1\n");
    // Uses at() because a mistyped id then throws, where [] would add a null pointer and follow
    // it.
    const auto entry = [&](const char* id) -> RewardItem& { return rewards.at(id)->items.emplace_back(); };
    entry("all").itemType = ItemType{3}; // a box with herbs and with what is in it
    entry("r3").group = "herbs";
    // Closes a circle: "all" holds the chest, the chest gives r3, and r3 leads back to "all". The
    // search has to end in spite of it.
    RewardItem& again = entry("r3");
    again.type = RewardItem::Type::Reward;
    again.group = "all";
    entry("r1").itemType = ItemType{1};

    // A cache remembers by reward id whether the item is in it, so it may serve several fields but
    // just one item. The herb is found in F1 through all, chest, r3 and the group herbs; F2 has
    // only r1, which holds the sword.
    RewardTable::Cache ofHerb, ofSword;
    EXPECT_TRUE(table.IsIncluded("F1", herb, ofHerb));
    EXPECT_FALSE(table.IsIncluded("F2", herb, ofHerb));
    EXPECT_FALSE(table.IsIncluded("F1", sword, ofSword));
    EXPECT_TRUE(table.IsIncluded("F2", sword, ofSword));
    EXPECT_TRUE(ofHerb.at("all"));
    // at() throws for an unknown key, so this also shows that r3 was looked into and noted on the
    // way round the circle.
    EXPECT_FALSE(ofSword.at("r3"));
}

} // namespace
} // namespace game
