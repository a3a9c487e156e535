/*
 * Follows a quest log from its first quest to finished ones, and checks how it is sorted, loaded
 * from database rows and sent between server and client. Progress takes two steps:
 * QuestProgress::count works out the changes for a type of task, and QuestProgress::take puts them
 * into a log. Some tests run on the sample data, while those of QuestTotalInfoRows use a small
 * table of their own with rows made to fit. Whether a quest counts as cleared depends on its
 * category: it may follow from the quests now in the log or from the list of completed ids.
 */
#include "state/quests/QuestTotalInfo.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "records/quests/QuestSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "state/quests/DailyQuests.h"
#include "state/quests/QuestProgress.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;

// The id need not be in the quest table, which lets tests put unknown quests such as 999 into a
// log.
std::shared_ptr<QuestInfo> entry(int32_t questId, int32_t taskIdx = 0, int32_t cur = 0) {
    auto info = std::make_shared<QuestInfo>();
    info->questId = questId;
    info->taskIdx = taskIdx;
    info->cur = cur;
    return info;
}

// Keeps the order of the log, so it also shows the sorting. It reads through every pointer, so
// null entries must have been dropped before.
std::vector<int32_t> idsOf(const QuestTotalInfo& info) {
    std::vector<int32_t> ids;
    for (const auto& quest : info.quests) ids.push_back(quest->questId);
    return ids;
}

// Something counts so often in the current tasks of a quest.
void progress(QuestTotalInfo& info, int32_t questId, int32_t times = 1) {
    const auto isIt = [=](const QuestInfo& quest, const QuestTask&) { return quest.questId == questId; };
    // The task is looked up again on each pass, because the count before may have moved the quest
    // on to a task of another type. The quest must still be in the log whenever a pass begins.
    while (times-- > 0) {
        const QuestTaskType type = info.findQuest(questId)->task()->type;
        QuestProgress::take(info, QuestProgress::count(info, type, isIt));
    }
}

TEST(QuestTotalInfo, AQuestIsTakenAdvancesEndsAndOpensTheNext) {
    const SampleData data;
    const QuestTable& table = *Data::QuestTable();
    QuestTotalInfo info;
    // Quest 111 is no longer there once initQuest has run, and the log holds just the first quest
    // of the story.
    info.AddQuest(111, 0, 0);
    info.initQuest();
    EXPECT_THAT(idsOf(info), ElementsAre(1));
    EXPECT_EQ(info.mainQuest()->task()->npcId, "Village.Blacksmith");

    progress(info, 1, 2); // with the reward
    EXPECT_EQ(info.mainQuestId(), 2);
    // This follows from the main quest having moved on to 2. With the log emptied at the end of
    // this test, the same question about quest 1 is answered with no.
    EXPECT_TRUE(info.HasCleared(*table.Get(1)));
    EXPECT_FALSE(info.HasCleared(*table.Get(2)));

    // A copy is put into the log, so that the progress below does not change the object that the
    // table handed out.
    info.setQuest(std::make_shared<QuestInfo>(*table.InitQuests_Daily(5).at(0)));
    EXPECT_THAT(idsOf(info), ElementsAre(2, 101));
    progress(info, 2, 2);
    EXPECT_EQ(info.mainQuest()->cur, 2);
    // Five counts fill the first task and the sixth takes the reward. The daily quest then leaves
    // the log but stays known as cleared.
    progress(info, 101, 6);
    EXPECT_TRUE(info.HasCleared(*table.Get(101)));
    EXPECT_FALSE(info.HasDailyQuest());

    // The first task of quest 2 needs three counts: two were made above, and this third one moves
    // on to task 1 with cur back at 0.
    progress(info, 2);
    EXPECT_EQ(info.mainQuest()->taskIdx, 1);
    EXPECT_EQ(info.mainQuest()->cur, 0);
    progress(info, 2, 2);
    EXPECT_EQ(info.mainQuestId(), 3);
    info.quests.clear();
    info.AddQuest(6, 0, 0);
    progress(info, 6, 2);
    EXPECT_TRUE(info.HasCleared(*table.Get(6))) << "the story has a quest to come";
    info.quests.clear();
    EXPECT_EQ(info.mainQuest(), nullptr);
    EXPECT_FALSE(info.HasCleared(*table.Get(1)));
}

// A client takes over what the server sends, and has the same log then.
TEST(QuestProgress, BothSidesGoOnAlike) {
    const SampleData data;
    QuestTotalInfo server, client;
    for (QuestTotalInfo* const log : {&server, &client}) {
        log->initQuest();
        log->AddQuest(101, 0, 4);
    }
    // Changes are worked out on the server's log alone and then taken by both logs, as if the
    // client had received them. Without a race, every task of the given type matches.
    const auto count = [&](QuestTaskType type, const char* race) {
        const auto changes = QuestProgress::count(server, type, [&](const QuestInfo&, const QuestTask& task) {
            return !race || std::ranges::count(task.raceTypes, RaceType(race)) > 0;
        });
        // Counting must leave the log as it is; only take may alter it.
        EXPECT_EQ(server.quests.size(), client.quests.size()) << "nothing has changed yet";
        const auto done = QuestProgress::take(server, changes);
        EXPECT_EQ(QuestProgress::take(client, changes).size(), done.size());
        EXPECT_EQ(bytesOf(server), bytesOf(client));
        return done;
    };
    EXPECT_THAT(count(QuestTaskType::HuntMonster, "Ogre"), testing::IsEmpty());
    // The hunt stood at 4 and the wolf is the fifth, so the task is done, but the quest goes on to
    // its reward.
    EXPECT_EQ(count(QuestTaskType::HuntMonster, "Wolf").size(), 1u);
    EXPECT_FALSE(client.completeds.contains(101)) << "the reward waits";
    const auto done = count(QuestTaskType::Reward, nullptr);
    ASSERT_EQ(done.size(), 1u);
    EXPECT_TRUE(QuestProgress::isLast(*done[0]));
    EXPECT_TRUE(client.completeds.contains(101));
    EXPECT_THAT(idsOf(client), ElementsAre(1));
}

// Replaces the sample data with six rows of one empty task each. The special quests 7 and 8 share
// chapter 1 and 9 is in chapter 2, which the test of special quests builds on.
class QuestTotalInfoRows : public testing::Test {
protected:
    QuestTotalInfoRows() {
        add(100, QuestCategory::Main, 0);
        add(101, QuestCategory::Main, 0);
        add(50, QuestCategory::Daily, 0);
        add(7, QuestCategory::Special, 1);
        add(8, QuestCategory::Special, 1);
        add(9, QuestCategory::Special, 2);
    }
    const QuestData& add(int32_t id, QuestCategory category, int32_t chapter) {
        QuestData& row = addRow(table, id);
        row.category = category;
        row.chapter = chapter;
        row.tasks.resize(1);
        return row;
    }

    // Has to stand before the table, which is made from it while the members are set up. The
    // constructor then fills the table.
    TestRegistry registry;
    QuestTable& table = registry.addTable<QuestTable>();
};

TEST_F(QuestTotalInfoRows, AreMadeFromTheDatabase) {
    const auto scroll = [](int32_t id, int32_t num) {
        auto row = std::make_shared<QuestScrollSchema>(5, id);
        row->num = num;
        return row;
    };
    QuestSchema schema(5);
    schema.mainQuestId = 101;
    schema.mainQuestTask = 2;
    schema.mainQuestCur = 3;
    schema.dailyQuestId0 = 999; // no longer in the table
    schema.dailyQuestId2 = 50;
    schema.dailyQuestProgress2 = 4;
    // A num of -1 marks quest 50 as completed, while the scroll row of 60 with 2 adds nothing to
    // completeds. Daily quest 999 is dropped for want of a row, so one daily quest remains.
    const QuestTotalInfo info(schema, {scroll(50, -1), scroll(60, 2)});
    EXPECT_THAT(idsOf(info), ElementsAre(101, 50));
    EXPECT_EQ(info.mainQuest()->cur, 3);
    EXPECT_TRUE(info.mainQuest()->completed()) << "a task that the quest does not have";
    // The second argument is the task index, and quest 50 is at task 0.
    EXPECT_FALSE(info.findQuest(50, 1));
    EXPECT_EQ(info.findQuest(50, 0)->cur, 4);
    EXPECT_EQ(info.countDailyQuests(), 1);
    EXPECT_EQ(info.completeds, HashSet<int32_t>{50});
}

TEST_F(QuestTotalInfoRows, AreSortedByCategoryAndId) {
    QuestTotalInfo info;
    // Category comes before id, so daily quest 50 stands behind main quest 101. An id without a
    // row goes to the end, and null entries are left out.
    info.setQuestList({entry(999), entry(8), nullptr, entry(50), entry(101), entry(7), entry(100)});
    EXPECT_THAT(idsOf(info), ElementsAre(100, 101, 50, 7, 8, 999));
    const auto held = info.findQuest(50);
    // Same quest and same task: the entry already held is updated in place, so pointers to it stay
    // good. The next call names another task and therefore adds a second entry for quest 50.
    info.setQuest(entry(50, 0, 6));
    info.setQuest(entry(50, 1, 1));
    EXPECT_EQ(info.findQuest(50), held);
    EXPECT_EQ(held->cur, 6);
    EXPECT_THAT(idsOf(info), ElementsAre(100, 101, 50, 50, 7, 8, 999));
    // Takes out just the first of the two entries and hands it back; the one at task 1 stays.
    EXPECT_EQ(info.removeQuest(50), held);
    EXPECT_EQ(info.removeQuest(51), nullptr);
    EXPECT_EQ(info.findQuest(50)->taskIdx, 1);
}

TEST_F(QuestTotalInfoRows, ASpecialQuestIsClearedByOneFurtherOnInItsChapter) {
    QuestTotalInfo info;
    // With quest 8 under way, 7 counts as cleared, being earlier in the same chapter. Quest 8
    // itself does not, nor does 9 in the next chapter, which may still be taken.
    info.setQuest(entry(8));
    EXPECT_TRUE(info.HasSpecialQuest());
    EXPECT_TRUE(info.HasCleared(*table.Get(7)));
    EXPECT_FALSE(info.HasCleared(*table.Get(8)) || info.HasCleared(*table.Get(9)));
    EXPECT_TRUE(info.IsSpecialQuestAble(*table.Get(9)));
    EXPECT_FALSE(info.IsSpecialQuestAble(*table.Get(7)) || info.IsSpecialQuestAble(*table.Get(100)));
}

TEST_F(QuestTotalInfoRows, AnErrandIsDoneForGoodButNotCleared) {
    // The reference is used after another row has been added, so adding must not move the rows
    // already in the table.
    const QuestData& errand = add(60, QuestCategory::NpcQuest, 50001);
    const QuestData& weekly = add(61, QuestCategory::Weekly, 0);
    QuestTotalInfo info;
    EXPECT_FALSE(isQuestDone(info, errand));
    // All three ids are recorded, yet only the errand and the daily quest count as done by it. The
    // weekly quest does not, even with its id in the list.
    for (const int32_t id : {50, 60, 61}) info.AddCompleted(id);
    EXPECT_TRUE(isQuestDone(info, errand) && isQuestDone(info, *table.Get(50)));
    EXPECT_FALSE(info.HasCleared(errand) || info.HasCleared(weekly) || isQuestDone(info, weekly));
}

TEST_F(QuestTotalInfoRows, AQuestThatABattleMadeBringsItsOwnRow) {
    QuestData made;
    made.id = QuestInfo::customTaskQuestId;
    made.category = QuestCategory::BattleStage;
    made.tasks.resize(2);
    made.tasks[1].reqValue = 5;
    // Carries the same row on to its second task. Index 1 is still within the two tasks, so the
    // quest is not completed.
    const QuestInfo second(QuestInfo(made), 1);
    EXPECT_EQ(second.category(), QuestCategory::BattleStage);
    EXPECT_FALSE(second.completed());
    QuestInfo other = second;
    // The row it brought along counts only for its own id. With another id the table is asked
    // again, and id 0 gives no row at all.
    other.questId = 100;
    EXPECT_EQ(other.data(), table.Get(100));
    other.questId = 0;
    EXPECT_EQ(other.data(), nullptr);
}

TEST_F(QuestTotalInfoRows, WhatADamagedMessageLacksIsLeftOut) {
    QuestTotalInfo info;
    info.AddCompleted(50);
    // The null entries are written with the rest and dropped on reading, while the quest between
    // them and the completed ids arrive whole.
    info.quests = {nullptr, entry(100, 1, 2), nullptr};
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(info);
    SynchronizerMem s(bytes);
    QuestTotalInfo received;
    received.sync(s);
    EXPECT_THAT(idsOf(received), ElementsAre(100));
    EXPECT_EQ(received.mainQuest()->cur, 2);
    EXPECT_TRUE(received.HasCleared(*table.Get(50)));
}

} // namespace
} // namespace game
