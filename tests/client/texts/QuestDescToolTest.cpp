/*
 * Checks the titles and messages of quests. Texts are found by the quest's number, with the index
 * of a task and the kind of message added for its parts, as in 1201-0.success. The tests build
 * quests by hand, since the type of a task can change its text.
 */
#include "client/texts/QuestDescTool.h"

#include <gtest/gtest.h>

#include "data/quests/QuestData.h"
#include "state/quests/QuestInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

struct QuestDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;
};

TEST_F(QuestDescToolTest, SaysWhatTakesAParty) {
    texts.set("questnames", "1201", "The pack");
    texts.set("questnames", "1201-0", "Go there");
    texts.set("questnames", "1201-1", "Hunt together");
    QuestData quest;
    quest.id = 1201;
    quest.tasks.resize(2);
    quest.tasks[0].type = QuestTaskType::VisitNpc;
    EXPECT_EQ(QuestDescTool::BuildTitle(quest), "The pack");
    quest.tasks[1].type = QuestTaskType::HuntMonsterParty;
    // One party task is enough to mark the whole quest.
    EXPECT_EQ(QuestDescTool::BuildTitle(quest), "[Party] The pack");
    // With just a number the tasks are unknown, so no party mark can be added.
    EXPECT_EQ(QuestDescTool::BuildTitle(1201), "The pack"); // no table has it
    EXPECT_EQ(QuestDescTool::BuildTask(quest, 0), "Go there");
    EXPECT_EQ(QuestDescTool::BuildTask(quest, 1), "[Party] Hunt together");
    // BuildTask adds the mark to the task, BuildTaskTitle leaves it out.
    EXPECT_EQ(QuestDescTool::BuildTaskTitle(quest, 1), "Hunt together");
}

TEST_F(QuestDescToolTest, TellsOfTheTaskAtHand) {
    texts.set("questnames", "1201-0", "Go there");
    texts.set("questnames", "1201-0.success", "You are there");
    QuestData quest;
    quest.id = 1201;
    quest.tasks.resize(1);
    quest.tasks[0].type = QuestTaskType::Reward;
    // A reward task has a fixed title, although a text is set for it.
    EXPECT_EQ(QuestDescTool::BuildTaskTitle(QuestInfo(quest)), "Take your reward");
    quest.tasks[0].type = QuestTaskType::VisitNpc;
    EXPECT_EQ(QuestDescTool::BuildTaskTitle(QuestInfo(quest)), "Go there");
    EXPECT_EQ(QuestDescTool::BuildTaskSuccessMsg(QuestInfo(quest)), "You are there");
    // These messages are optional: without a text the result is absent, not empty.
    EXPECT_TRUE(QuestDescTool::BuildTaskFailMsg(QuestInfo(quest)).absent());
    EXPECT_TRUE(QuestDescTool::BuildTaskOperateMsg(1201, 0).absent());
}

} // namespace
} // namespace game
