/*
 * Keeps count of a team's quest scrolls through adding, reducing and a round trip through bytes.
 * Rows that mark a completed daily quest are passed over on loading, and a quest whose count falls
 * to 0 leaves the list.
 */
#include "state/quests/ScrollQuestInfo.h"

#include "records/quests/QuestScrollSchema.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

TEST(ScrollQuestInfo, CountsTheScrollsOfEachQuest) {
    const auto done = std::make_shared<QuestScrollSchema>(5, 7);
    done->SetCompletedDailyQuest();
    ScrollQuestInfo info(5, {done, std::make_shared<QuestScrollSchema>(5, 9)});
    EXPECT_EQ(info.list.size(), 1u) << "a completed daily quest is no scroll";
    // Quest 9 ends at 0 + 3 - 1 = 2, as the reduction by -5 does nothing. Reducing the unknown
    // quest 6 adds no entry.
    info.Add(9, 3);
    info.Add(8, 1);
    info.Reduce(9, 1);
    info.Reduce(8, 1);
    info.Reduce(6, 1);
    info.Reduce(9, -5);
    EXPECT_EQ(info.GetCount(9), 2);
    EXPECT_EQ(info.GetCount(7), 0);
    ASSERT_EQ(info.list.size(), 1u);
    EXPECT_EQ(info.list[0]->teamId, 5u);

    constexpr int32_t most = std::numeric_limits<int32_t>::max();
    info.Add(4, most);
    // The sum stays at the limit instead of overflowing.
    info.Add(4, 1);
    EXPECT_EQ(info.GetCount(4), most);

    info.list.push_back(nullptr); // as a damaged message has it
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(info);
    SynchronizerMem s(bytes);
    ScrollQuestInfo received;
    received.sync(s);
    EXPECT_EQ(received.GetCount(9), 2);
    EXPECT_EQ(received.GetCount(8), 0);
}

} // namespace
} // namespace game
