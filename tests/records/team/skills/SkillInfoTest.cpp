#include "records/team/skills/SkillInfo.h"

#include <gmock/gmock.h>

#include "data/parameters/SettingsTable.h"
#include "records/team/skills/MasterySchema.h"
#include "records/team/skills/SkillSchema.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/FieldValues.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

template <class Row>
std::shared_ptr<Row> rowOf(int32_t type, uint8_t level) {
    auto row = std::make_shared<Row>(5, type);
    row->level = level;
    return row;
}

TEST(SkillInfo, FoldsTheRowsAndCountsThePoints) {
    TestRegistry registry;
    auto& settings = registry.addTable<SettingsTable>();
    settings.skill = {1, 2, 3};
    settings.mastery = {5, 6};
    settings.buildAccumedList();

    const SkillInfo info({rowOf<SkillSchema>(8, 3), rowOf<SkillSchema>(2, 1), rowOf<SkillSchema>(4, 0)},
                         {rowOf<MasterySchema>(4, 2)});
    EXPECT_THAT(info.masteryLevels, ElementsAre(0, 0, 0, 0, 2));
    EXPECT_EQ(info.GetSkillLevel(8), 3);
    EXPECT_EQ(info.GetSkillLevel(9) + info.GetMasteryLevel(9) + info.GetMasteryLevel(-1), 0);
    EXPECT_EQ(info.GetTotalSkillLevel(), 4);
    EXPECT_EQ(info.GetTotalMasteryLevel(), 2);
    EXPECT_EQ(info.GetTotalUsedSkillPoints(), 7);
    EXPECT_EQ(info.GetTotalUsedMasteryPoints(), 11);

    std::vector<std::pair<int32_t, int32_t>> learned;
    const auto note = [&](int32_t type, int32_t level) { learned.emplace_back(type, level); };
    info.ForEachSkill(note);
    info.ForEachMastery(note);
    EXPECT_THAT(learned, ElementsAre(std::pair(8, 3), std::pair(2, 1), std::pair(4, 2)));

    const auto copy = roundTrip(info);
    EXPECT_EQ(copy->skillLevels, info.skillLevels);
    copy->ResetSkillPoints();
    copy->ResetMastery();
    EXPECT_EQ(copy->GetTotalUsedSkillPoints() + copy->GetTotalUsedMasteryPoints(), 0);
}

TEST(SkillInfo, RefusesMasteriesThatCannotBe) {
    const LogCapture log;
    SkillInfo info;
    info.SetMasteryLevel(-1, 1);
    info.SetMasteryLevel(30000, 1);
    EXPECT_THAT(info.masteryLevels, IsEmpty());
    EXPECT_THAT(log.lines(), SizeIs(2));
    info.SetMasteryLevel(9, 1);
    EXPECT_THAT(info.masteryLevels, SizeIs(10));
    info.SetMasteryLevel(29999, 1);
    EXPECT_EQ(roundTrip(info)->GetMasteryLevel(29999), 1);
}

} // namespace
} // namespace game
