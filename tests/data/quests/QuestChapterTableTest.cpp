/*
 * Takes chapter rows through CSV and bytes into a table and looks them up by field.
 */
#include "data/quests/QuestChapterTable.h"

#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(QuestChapterTable, FindsTheChaptersOfAField) {
    QuestChapterTable table;
    for (const char* const line : {"3,Meadow,Gold", "50000,Den", "50001,Meadow"}) {
        table.Add(std::make_unique<QuestChapterData>(*roundTrip(*csvRoundTrip<QuestChapterData>(line))));
    }
    const auto chapters = table.getChaptersByField("Meadow");
    ASSERT_EQ(chapters.size(), 2u);
    // The chapters come in the order in which they were added, 3 before 50001.
    EXPECT_EQ(chapters[0]->reward, "Gold");
    // 50001 is a chapter of NPC quests and 50000 is not yet one.
    EXPECT_TRUE(chapters[1]->IsNpcQuestChapter());
    EXPECT_FALSE(table.Get(50000)->IsNpcQuestChapter());
    EXPECT_TRUE(table.getChaptersByField("Hill").empty());
}

} // namespace
} // namespace game
