/*
 * Checks how daily quests run by themselves: which quest is taken for a chapter, what is given up
 * to make room, and what the hero does when nothing is left. A test arranges the quest log, calls
 * StartDailyQuestAuto and then follows the active quest, the log and the hero controller while
 * frames run. The client's log and the server's are separate and are changed together, since both
 * have a say when a quest is taken or dropped.
 */
#include "client/battle/control/quests/AutoDailyQuest.h"

#include "client/app/options/OptionManager.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/quests/QuestManager.h"
#include "data/field/FieldTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "messages/quests/QuestLog.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

TEST(AutoDailyQuest, KnowsTheChapterOfEachField) {
    // The number in a name is not the chapter. As camp stands between forest and forest2, forest13
    // is chapter 14, one more; from forest17 on it is one less, so forest29 is 28. Names without a
    // chapter give -1.
    const std::pair<const char*, int> chapters[] = {{"forest", 1},    {"camp", 2},      {"forest2", 3},
                                                    {"forest13", 14}, {"forest14", -1}, {"forest16", -1},
                                                    {"forest17", 16}, {"forest29", 28}, {"forest30", -1},
                                                    {"camp2", -1},    {"forest1", -1},  {"Village", -1}};
    for (const auto& [field, chapter] : chapters) {
        EXPECT_EQ(AutoDailyQuest::GetChapterByFieldIdExceptCamp2(field), chapter) << field;
    }
}

class AutoDailyQuestTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};
    QuestTotalInfo& log = play.player.team->quest;
    QuestData others[3]; // that the tables do not have

    // Gives both sides these quests alone.
    void hasQuests(const std::vector<int32_t>& ids) {
        for (QuestTotalInfo* const each : {&log, &play.player.theirs().quest}) {
            each->quests.clear();
            for (const int32_t id : ids) each->AddQuest(id, 0, 0);
        }
    }
    // Fills the log with 9001, 9002 and 9003, all daily and all of chapter 2, so that a quest of
    // chapter 1 finds no room.
    void hasThreeOfAnotherChapter() {
        hasQuests({});
        for (QuestData& each : others) {
            // The id follows from the place in the array: the third one is 9001 + 2 = 9003.
            each.id = 9001 + static_cast<int32_t>(&each - others);
            each.category = QuestCategory::Daily;
            each.chapter = 2;
            each.tasks.assign(1, {});
            each.tasks[0].reqValue = 1;
            // One text for the quest and one for its only task, as 9001 and 9001-0.
            for (const char* const task : {"", "-0"})
                LocalStringMgr::setString("questnames", toText(each.id) + task, {}, "An errand");
            for (QuestTotalInfo* const side : {&log, &play.player.theirs().quest})
                side->setQuest(std::make_shared<QuestInfo>(each));
        }
    }
    // 0 stands for no active quest.
    int32_t active() const {
        const auto& quest = QuestManager::instance().activeQuest();
        return quest ? quest->questId : 0;
    }
};

TEST_F(AutoDailyQuestTest, GoesOnWithWhatThePlayerHas) {
    AutoDailyQuest::StartDailyQuestAuto(1);
    EXPECT_EQ(active(), 1) << "any quest of the chapter";
    EXPECT_TRUE(play.game.server.wire.all<NetMsg::AcceptQuest>().empty());
}

// The quest runs from acceptance to reward, and then the hunt goes on.
TEST_F(AutoDailyQuestTest, TakesOnTheNextOne) {
    hasQuests({});
    // Without a click from anybody, the quest has to get from here to its reward.
    OptionManager::options.autoQuestProgress.set(1);
    const int64_t gold = play.player.team->getPoint(RewardType::Gold);
    AutoDailyQuest::StartDailyQuestAuto(1);
    EXPECT_TRUE(play.client.until([&] { return active() == 101; }, 2));
    EXPECT_TRUE(play.client.until([&] { return log.completeds.contains(101); }, 300));
    // At least 500 more, for the fights on the way may bring gold, too.
    EXPECT_GE(play.player.team->getPoint(RewardType::Gold), gold + 500);
    const HeroController& hero = *play.ui().heroController();
    EXPECT_TRUE(
        play.client.until([&] { return hero.AutoAction == HeroController::AutoActionType::Battle; }, 2));
    EXPECT_FALSE(hero.GetMonsterSpawns().empty()) << "he goes to where they live";
}

// A player can have three daily quests. The next one is tried even when the server refuses to drop one.
TEST_F(AutoDailyQuestTest, MakesRoomForTheNextOne) {
    // The refusal comes second, because the answer set for it stays in place for the rest of the
    // test.
    for (const bool refuses : {false, true}) {
        hasThreeOfAnotherChapter();
        if (refuses) {
            play.game.server.wire.answer<NetMsg::DropQuest>(
                [](const NetMsg::DropQuest& ask) { return refusal(&ask, "quest.cannotdrop"); });
        }
        AutoDailyQuest::StartDailyQuestAuto(1);
        EXPECT_TRUE(play.client.until([&] { return active() == 101; }, 2));
        // 9001 is the one that has to go. It is gone if the server agrees and still there if it
        // refuses, while 101 becomes active in both rounds.
        EXPECT_EQ(log.findQuest(9001) != nullptr, refuses);
        EXPECT_TRUE(log.findQuest(9002));
    }
}

TEST_F(AutoDailyQuestTest, GivesUpNothingForOneThatIsNotForHisLevel) {
    hasThreeOfAnotherChapter();
    // The hero is of level 10, one too high for it now. That has to be found out before anything
    // is dropped, or 9001 would be lost for nothing.
    changeable(*Data::QuestTable()->Get(101)).levelMax = 9;
    AutoDailyQuest::StartDailyQuestAuto(1);
    play.client.wait(1);
    EXPECT_TRUE(log.findQuest(9001));
}

// The sample fields belong to no chapter. One that does, but no way leads there.
TEST_F(AutoDailyQuestTest, GivesUpAfterOneWalkInVain) {
    hasQuests({});
    // Leaves chapter 1 without a quest to take, so only the hunt remains.
    log.AddCompleted(101);
    EXPECT_EQ(AutoDailyQuest::GetRecommendedFieldId(10), "");
    // Its name gives it chapter 1 and it has a place where monsters live, but no gate, and no
    // other field has one to it.
    const auto forest = std::make_shared<FieldData>();
    forest->id = "forest";
    forest->type = BattleType::Field;
    forest->npcs.edit().push_back(std::make_shared<NpcPointData>());
    forest->npcs[0]->id = "wolves";
    forest->npcs[0]->npcType = NpcType::MonsterSpawnArea;
    forest->npcs[0]->pos = {4, 0, 7};
    dynamic_cast<FieldTable&>(*Data::GetTable(typeid(FieldTable))).Add(forest);
    // Copied from the wolves of WolfMeadow, so that only what ties them to the new field has to be
    // changed.
    auto wolves =
        std::make_unique<SpawnInfoData>(*Data::SpawnInfoTable()->find("WolfMeadow", RaceType("Wolf")));
    wolves->id = "forest.Wolf";
    wolves->fieldId = "forest";
    // Decides how hard the field is: within reach for 10, too much for 7.
    wolves->groupId = 8;
    dynamic_cast<SpawnInfoTable&>(*Data::GetTable(typeid(SpawnInfoTable))).Add(std::move(wolves));
    EXPECT_EQ(AutoDailyQuest::GetRecommendedFieldId(10), "forest");
    EXPECT_EQ(AutoDailyQuest::GetRecommendedChapter(7), -1) << "too hard";
    EXPECT_EQ(AutoDailyQuest::GetFieldSpawnPositionNpcId("forest"), Vector3(4, 0, 7));
    EXPECT_EQ(AutoDailyQuest::GetFieldSpawnPositionNpcId("nowhere"), std::nullopt);

    // Listens before the start, so that the first failure is heard as well.
    const LogCapture lines;
    AutoDailyQuest::StartDailyQuestAuto(1);
    EXPECT_TRUE(HeroController::getBehaviour());
    EXPECT_EQ(toast(), "All daily quests of this chapter are done. The hunt goes on.");
    play.client.frames(90);
    EXPECT_FALSE(HeroController::getBehaviour());
    // The line may come only once in 90 frames: a hunt that tried the same way again and again
    // would fill the log.
    EXPECT_EQ(std::ranges::count_if(
                  lines.lines(), [](const auto& line) { return line.find("[forest] failed") != line.npos; }),
              1);
}

TEST_F(AutoDailyQuestTest, KnowsHowHardTheFieldIs) {
    // WolfMeadow has monsters of group 1. With true only fields of a chapter count, and it has
    // none.
    EXPECT_EQ(AutoDailyQuest::GetCurrentFieldGroupIdMax(false), 1);
    EXPECT_EQ(AutoDailyQuest::GetCurrentFieldGroupIdMax(true), -1) << "it has no chapter";
}

} // namespace
} // namespace game
