/*
 * Checks the questions that can be put to a finished reward: which parts are filled, how much gold
 * and experience it holds, what a player is shown, how much room it needs and how it reads in a
 * log or a statistics file. Several tests start from full(), so their expected counts, indices and
 * texts change with what it holds.
 */
#include "state/rewards/RewardInfoUtil.h"

#include <filesystem>

#include "data/pets/PetTable.h"
#include "records/events/EventDataSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/state/rewards/RewardWorld.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using namespace RewardInfoUtil;

class RewardSummaries : public RewardWorld {
protected:
    static std::shared_ptr<ItemSchema> item(ItemType type, uint8_t strengthen = 0) {
        auto item = std::make_shared<ItemSchema>(1, 0);
        item->type = static_cast<int32_t>(type);
        item->strengthen = strengthen;
        return item;
    }
    static std::shared_ptr<MaterialSchema> stack(ItemType type, int32_t count) {
        return std::make_shared<MaterialSchema>(0, static_cast<int32_t>(type), count);
    }

    // A reward with one thing in each part.
    static RewardInfo full() {
        RewardInfo reward;
        reward.exp.edit().gainExp = 100;
        reward.SetCrystalReward(Platform::Free, 30, "offer");
        reward.points.edit().Add(RewardType::Gold, 10);
        reward.items = {item(sword)};
        reward.materials = {stack(herb, 2)};
        reward.questScroll = {std::make_shared<QuestScrollSchema>(0, 7)};
        reward.vehicles = {std::make_shared<VehicleSchema>(1, 0, "Pony")};
        reward.pets = {std::make_shared<PetSchema>(1, 0, "Fox")};
        reward.contentOpen.edit().insertEventSchemas(std::make_shared<EventDataSchema>(0, 70, 0));
        reward.craftRecipes = {ring};
        reward.systemSupports = {SystemSupport()};
        return reward;
    }

    template <class T>
    static bool shows(const RewardInfo& reward, int32_t idx, const T& thing) {
        // The alternative is tested first because std::get throws on the wrong one. Shared
        // pointers compare by address, so the entry must be the very row in the reward.
        const Entry entry = get(&reward, idx);
        return std::holds_alternative<T>(entry) && std::get<T>(entry) == thing;
    }
};

TEST_F(RewardSummaries, EachPartIsSeenByItsFlag) {
    EXPECT_TRUE(IsEmpty(nullptr, RewardFlag::All));
    const RewardInfo reward = full();
    for (const RewardFlag part : EnumUtil<RewardFlag>::GetValues()) {
        EXPECT_FALSE(IsEmpty(&reward, part)) << EnumUtil<RewardFlag>::ToString(part);
    }
    // Asking for no part finds nothing, even in a full reward.
    EXPECT_TRUE(IsEmpty(&reward, RewardFlag{}));

    RewardInfo support;
    // A gain of -5 does not count as contents: once SystemSupports is left out, this reward is
    // empty.
    support.exp.edit().gainExp = -5;
    support.systemSupports = {SystemSupport()};
    EXPECT_FALSE(IsEmpty(&support, RewardFlag::All));
    EXPECT_TRUE(IsEmpty(&support, RewardFlag::All - RewardFlag::SystemSupports));
}

TEST_F(RewardSummaries, TellGoldAndExperienceFromAllElse) {
    RewardInfo reward;
    reward.exp.edit().gainExp = 100;
    // Written straight into vals, the two Gold rows stay apart, and GetGold reads the first: 10,
    // not 30.
    reward.points.edit().vals = {PointElem(RewardType::Gold, 10), PointElem(RewardType::Gold, 20)};
    EXPECT_EQ(GetGainExp(&reward), 100);
    EXPECT_EQ(GetGold(&reward), 10);
    EXPECT_TRUE(IsGoldExpOnly(&reward));
    reward.items = {item(sword)};
    EXPECT_FALSE(IsGoldExpOnly(&reward));
    reward.items = {};
    // A level-up counts as more than gold and experience, so this flag alone changes the answer.
    reward.exp.edit().isLevelUp = true;
    EXPECT_FALSE(IsGoldExpOnly(&reward));
    reward.exp = {};
    EXPECT_TRUE(IsGoldExpOnly(&reward));
    reward.points.edit().vals.edit().emplace_back(RewardType::Exp, 1);
    EXPECT_FALSE(IsGoldExpOnly(&reward));
    reward.points = {};
    EXPECT_EQ(GetGainExp(&reward) + GetGold(&reward) + Count(&reward), 0);
    EXPECT_EQ(GetGainExp(nullptr) + GetGold(nullptr) + Count(nullptr), 0);
    EXPECT_TRUE(IsGoldExpOnly(nullptr));
}

TEST_F(RewardSummaries, ListWhatPlayersSee) {
    const RewardInfo reward = full();
    // The indices run through experience, points, items, stacks, scrolls, vehicles, pets and
    // recipes. Count is 9 although the recipe has index 7, so code that walks up to Count must be
    // ready for monostate, which also answers indices out of range.
    EXPECT_EQ(Count(&reward), 9);
    EXPECT_EQ(std::get<GainExpInfo>(get(&reward, 0)).gainExp, 100);
    EXPECT_TRUE(shows(reward, 1, PointElem(RewardType::Gold, 10)));
    EXPECT_TRUE(shows(reward, 2, reward.items[0]));
    EXPECT_TRUE(shows(reward, 3, reward.materials[0]));
    EXPECT_TRUE(shows(reward, 4, reward.questScroll[0]));
    EXPECT_TRUE(shows(reward, 5, reward.vehicles[0]));
    EXPECT_TRUE(shows(reward, 6, reward.pets[0]));
    EXPECT_TRUE(shows(reward, 7, ring));
    for (const int32_t idx : {-1, 8, 9}) EXPECT_TRUE(shows(reward, idx, std::monostate())) << idx;
}

TEST_F(RewardSummaries, StacksThatAreThereTakeNoPlace) {
    RewardInfo reward;
    reward.items = {item(sword), item(bow)};
    reward.materials = {stack(herb, 5), stack(ring, 1), stack(bow, 1)};
    const auto hasHerbs = [](int32_t type) { return ItemType{type} == herb; };
    // Each item and each stack takes one place whatever its count: 2 + 3 = 5, less the herbs,
    // which the predicate reports as already there.
    EXPECT_EQ(NeedInventorySpace(&reward, hasHerbs), 4);
    EXPECT_EQ(NeedInventorySpace(nullptr, hasHerbs), 0);
}

TEST_F(RewardSummaries, AreALineForLogs) {
    // Empty parts are left out of the line, so an empty reward gives an empty text, while null
    // gets a word of its own.
    const RewardInfo none, reward = full();
    EXPECT_EQ(BuildSummary(nullptr), "null");
    EXPECT_EQ(BuildSummary(&none), "");
    EXPECT_EQ(BuildSummary(&reward),
              "exp:100 cashKinds:1 cash:30 pointKinds:1 items:1 materials:1 questScroll:1 vehicles:1 pets:1 "
              "contentOpen:70 craftRecipes:1 support:1 ");
}

TEST_F(RewardSummaries, CountWhatManyDrawsGave) {
    auto& pets = registry.addTable<PetTable>();
    addRow(pets, "Fox").grade = GradeType::S;
    addRow(pets, "Owl").grade = GradeType::C;
    const auto first = std::make_shared<RewardInfo>(full());
    first->items = {item(sword, 3)};
    // "Lost" has no row in PetTable: it is listed by name but adds to no PET_ line. Fox comes from
    // both rewards, hence PET_S: 2.
    first->pets.edit().push_back(std::make_shared<PetSchema>(2, 0, "Lost"));
    const auto second = std::make_shared<RewardInfo>();
    second->points.edit().Add(RewardType::Topaz, 1);
    // Gold is summed over the draws: 10 + 3,000,000,000, more than 32 bits can hold.
    second->points.edit().Add(RewardType::Gold, 3'000'000'000);
    for (const char* const pet : {"Owl", "Fox"}) {
        second->pets.edit().push_back(std::make_shared<PetSchema>(3, 0, pet));
    }

    // "KST-9" is the POSIX way to write nine hours ahead of UTC, so 16:30 on 6 May becomes 01:30
    // on 7 May in the file name.
    const TestClock clock(TestClock::utc(2024, 5, 6, 16, 30), "KST-9");
    const TempFolder folder;
    const std::filesystem::path before = std::filesystem::current_path();
    // The statistic goes to the current directory, which the whole process shares. It is moved for
    // the write and put back before the temporary folder's object is destroyed.
    std::filesystem::current_path(folder.path);
    const std::shared_ptr<RewardInfo> drawn[] = {first, nullptr, second};
    WriteRewardStatistic(drawn);
    std::filesystem::current_path(before);
    EXPECT_EQ(folder.read("CheatReward_240507-0130.txt"),
              "PET_C: 1\nPET_S: 2\n"
              "i: Sword 3+\nm: Herb x2\nm: Pony\nm: Fox\nm: Lost\nm: Owl\nm: Fox\n"
              "## points ##\nExp: 100\nGold: 3000000010\nTopaz: 1\n");
}

} // namespace
} // namespace game
