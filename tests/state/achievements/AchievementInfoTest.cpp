#include "state/achievements/AchievementInfo.h"

#include "core/generic/Exception.h"
#include "records/quests/AchievementSchema.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(AchievementInfo, HasOneRowForEachAchievement) {
    const auto row = [](int32_t id, int32_t progress) {
        return std::make_shared<AchievementSchema>(5, id, progress);
    };
    AchievementInfo<AchievementSchema> info(5, {row(9, 1), row(2, 3), row(9, 7)});
    const auto copy = roundTrip(info);
    ASSERT_EQ(copy->infos.size(), 2u);
    EXPECT_EQ(copy->infos.at(9)->progress, 1);

    for (const auto& wrong : {row(2, 0), std::shared_ptr<AchievementSchema>()}) {
        info.infos[9] = wrong;
        const std::vector<uint8_t> bytes = SynchronizerMem::Save(info);
        SynchronizerMem s(bytes);
        EXPECT_THROW(copy->sync(s), Exception);
    }
}

} // namespace
} // namespace game
