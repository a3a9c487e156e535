/*
 * Checks what the store says about its goods: names with numbers in them, and the list of what a
 * purchase brings. The tests add rewards to the loaded table with the helpers reward and item, and
 * refer to them by id from an entry of the store. The class of the player comes from the global
 * session, so the test that needs it sets it up and releases it at the end.
 */
#include "client/texts/StoreDescTool.h"

#include <gtest/gtest.h>

#include "client/net/session/Session.h"
#include "core/generic/EnumUtil.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreData.h"
#include "data/store/StoreTable.h"
#include "state/TeamInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

struct StoreDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;

    using Lines = std::vector<std::string>;

    static RewardData& reward(const std::string& id) {
        // The row goes into the table that the tool reads, so it can be found by its id at once.
        return addRow(dynamic_cast<RewardTable&>(*Data::GetTable(typeid(RewardTable))), id);
    }
    static RewardItem item(RewardItem::Type type, const char* group, int32_t min = 1) {
        RewardItem made;
        made.type = type;
        made.group = group;
        made.min = min;
        return made;
    }
    // The lines without the look that they all have.
    static Lines plain(Lines lines) {
        // Each line is first checked for this frame and then cut down to what is inside, so the
        // expected lists stay readable.
        const std::string before = "<sprite=0><indent=19>", after = "</indent=15>";
        for (std::string& line : lines) {
            EXPECT_TRUE(line.starts_with(before) && line.ends_with(after)) << line;
            line = line.substr(before.size(), line.size() - before.size() - after.size());
        }
        return lines;
    }
};

TEST_F(StoreDescToolTest, NamesHaveTheNumbersOfTheirEntries) {
    StoreData goods;
    goods.id = "Coins";
    goods.category = StoreCategory::Point;
    goods.pointCount = 12000;
    goods.count1 = 5;
    goods.count2 = 7;
    // {num} depends on the category: it is the points for Point and the first count for Item. A
    // place that occurs twice is filled twice.
    texts.set("storenames", "coins", "{num} {count1} {count2} {pointcount} {num}");
    EXPECT_EQ(StoreDescTool::BuildName(goods), "12,000 5 7 12,000 12,000");
    goods.category = StoreCategory::Item;
    EXPECT_EQ(StoreDescTool::BuildName(goods), "5 5 7 12,000 5");
    // No text was set for the description, so it is absent.
    EXPECT_TRUE(StoreDescTool::BuildDesc(goods, true).absent());
}

TEST_F(StoreDescToolTest, ListsWhatAPurchaseBrings) {
    RewardData& bag = reward("Bag");
    bag.points.emplace_back().type = RewardType::Gold;
    bag.points[0].min = 3'000'000'000; // does not fit in 32 bits
    // The group of pets gives a line for each of its pets, with x1 and not the 5 set here. The
    // item without a name gives no line.
    bag.items = {item(RewardItem::Type::PetGroup, "starter", 5), item(RewardItem::Type::Topaz, "", 20),
                 item(RewardItem::Type::Item, "")}; // there is no such item
    StoreData goods;
    goods.category = StoreCategory::Reward;
    goods.rewardId2 = "Bag";
    goods.pointType = RewardType::Crystal;
    goods.pointCount = 1500;
    goods.itemType = EnumUtil<ItemType>::Parse("IronOre", false);
    goods.count1 = 3;
    // The order is fixed: the points of the entry itself, then points and items of its reward, and
    // last the item of the entry.
    EXPECT_EQ(
        plain(StoreDescTool::BuildAutoDescs(goods)),
        (Lines{"1,500 Crystals", "3,000,000,000 Gold", "Owl x1", "Fox x1", "20 Topazes", "Iron ore x3"}));
}

TEST_F(StoreDescToolTest, TellsWhatMoneyBuys) {
    // No entry that is paid for with money may have an empty description.
    for (const StoreData* const entry : Data::StoreTable()->findByPaymentType(RewardType::Cash))
        EXPECT_FALSE(StoreDescTool::BuildDescLines(*entry).empty()) << entry->id;
}

// This reward has a weapon for each class.
TEST_F(StoreDescToolTest, ListsNothingThatOtherClassesGet) {
    // The session outlives the fixture, so it has to be released below or later tests would see
    // this team.
    Session::init().teamInfo = std::make_shared<TeamInfo>();
    Session::getTeamInfo()->team.raceType = "DarkWizard";
    const Lines lines = plain(StoreDescTool::GetRewardDescs("Quest_Chief"));
    EXPECT_EQ(lines, (Lines{"15,300 Experience", "2,000 Gold", "Healing potion x15", "Fine staff x1"}));
    StoreData chest;
    chest.category = StoreCategory::Reward;
    chest.rewardId1 = "Quest_Chief";
    EXPECT_EQ(StoreDescTool::BuildAutoDescs(chest).size(), 4u);
    chest.menu = {StoreMenuCategory::Gift};
    // Three lines are the same for everyone. With one weapon that makes 4, and with the weapons of
    // three classes 6.
    EXPECT_EQ(StoreDescTool::BuildAutoDescs(chest).size(), 6u) << "a friend may be of another class";
    reward("Weapon").items = {item(RewardItem::Type::ItemGroupStore, "weapons")};
    chest.rewardId1 = "Weapon";
    // Counted while the chest is still a gift, so the weapons of other classes are included. The
    // menu is emptied only afterwards.
    const std::size_t all = StoreDescTool::BuildAutoDescs(chest).size();
    chest.menu = {};
    EXPECT_LT(StoreDescTool::BuildAutoDescs(chest).size(), all);
    Session::release();
}

// Each reward within a reward ends a step earlier than the one before.
TEST_F(StoreDescToolTest, RewardsWithinRewardsEnd) {
    for (const char* id : {"A", "B", "C"}) reward(id).points.emplace_back().type = RewardType::Gold;
    using enum RewardItem::Type;
    reward("All").items = {item(Reward, "A"), item(Reward, "B"), item(Reward, "C")};
    // The steps are used up by neighbours too: of three rewards side by side, the third is no
    // longer listed.
    EXPECT_EQ(StoreDescTool::GetRewardDescs("All").size(), 2u);
    RewardData& loop = reward("Loop");
    loop.points.emplace_back().type = RewardType::Gold;
    loop.items = {item(Reward, "Loop")};
    // Its gold is listed once for the reward itself and twice from within; then the steps are used
    // up and the loop ends.
    EXPECT_EQ(StoreDescTool::GetRewardDescs("Loop").size(), 3u);
}

} // namespace
} // namespace game
