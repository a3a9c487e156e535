// Whoever writes a quest for the sample game reads here what it names and nobody has: players would find a
// raw key, or a quest on which nothing happens.
#include "data/quests/QuestTable.h"

#include "core/text/Format.h"
#include "data/craft/HarvestTable.h"
#include "data/craft/ResourceTable.h"
#include "data/quests/QuestChapterTable.h"
#include "data/quests/QuestFaults.h"
#include "data/texts/DialogTable.h"
#include "data/texts/QuestDescTable.h"
#include "state/TeamInfo.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(SampleQuests, NameOnlyWhatIsThere) {
    const SampleData data;
    const QuestTable& quests = *Data::QuestTable();
    for (const LanguageType language : {LanguageType::English, LanguageType::Korean}) {
        const TestTexts texts(language);
        texts.load<DialogTable>(language);
        const auto& stories = *texts.load<QuestDescTable>(language);
        for (const QuestData* const quest : quests.GetAll()) {
            EXPECT_TRUE(quest->preQuest == 0 || quests.Get(quest->preQuest)) << quest->id;
            EXPECT_TRUE(stories.Get(quest->id))
                << quest->id << " has no story in localdata/QuestDescTable.csv";
            for (std::size_t i = 0; i < quest->tasks.size(); ++i) {
                const std::string name = format("{0}-{1}", quest->id, i);
                EXPECT_EQ(faultOf(quest->tasks[i]), "") << name;
                const std::string byHand = "quest.byhand." + toText(quest->tasks[i].type);
                EXPECT_TRUE(QuestData::GetAction(quest->tasks[i].type) != QuestActionType::None ||
                            !LocalStringMgr::getString("toasts", byHand, true).empty())
                    << name << ": a tap on it does nothing, and no text " << byHand << " says what to do";
                const Text& talk = quest->tasks[i].dlg;
                EXPECT_TRUE(talk.empty() || LocalData::DialogTable()->Get(talk))
                    << name << ": " << talk.get();
            }
        }
    }
}

// Players read that a quest beside the story is done where its chapter is.
TEST(SampleQuests, SayWhereTheyAreDone) {
    const SampleData data;
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) {
        if (quest->category != QuestCategory::Daily && quest->category != QuestCategory::NpcQuest) continue;
        const QuestChapterData* const chapter = Data::QuestChapterTable()->Get(quest->chapter);
        ASSERT_TRUE(chapter) << quest->id;
        std::set<std::string> places;
        for (const QuestTask& task : quest->tasks) {
            if (!task.fieldId.empty()) places.insert(task.fieldId);
        }
        EXPECT_TRUE(places.empty() || places.contains(chapter->fieldId))
            << quest->id << " has no step in " << chapter->fieldId.get() << ", where its chapter is";
    }
}

// Who finds nothing stands there for a minute, until it has grown again.
TEST(SampleQuests, NeedNoLuckToGather) {
    const SampleData data;
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) {
        for (const QuestTask& task : quest->tasks) {
            if (task.type != QuestTaskType::Resource) continue;
            const ResourceData& resource = *Data::ResourceTable()->Get(task.resourceId);
            EXPECT_GE(Data::HarvestTable()->CalcCooltimeAndProbability(TeamInfo(), resource).probability, 1)
                << quest->id;
        }
    }
}

// The story's last quest goes on until it has a next one. Its end would close the chapters behind it, and a
// count would look like work that nobody can do.
TEST(SampleQuests, LetNobodyReachTheEndOfTheLastOne) {
    const SampleData data;
    constexpr int32_t yearOfFights = 365 * 24 * 60 * 10;
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) {
        if (quest->category != QuestCategory::Main || Data::QuestTable()->getNextQuest(quest->id)) continue;
        EXPECT_GT(quest->tasks.back().reqValue, yearOfFights) << quest->id;
        EXPECT_FALSE(quest->tasks.back().needProgress()) << quest->id;
    }
}

} // namespace
} // namespace game
