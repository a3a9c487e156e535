// Whoever writes a quest for the sample game reads here what it names and nobody has: players would find a
// raw key, or a quest on which nothing happens.
#include "data/quests/QuestTable.h"

#include "core/text/Format.h"
#include "data/quests/QuestFaults.h"
#include "data/texts/DialogTable.h"
#include "data/texts/QuestDescTable.h"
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
            const bool isTold = quest->category == QuestCategory::NpcQuest || stories.Get(quest->id);
            EXPECT_TRUE(isTold) << quest->id << " has no story in localdata/QuestDescTable.csv";
            for (std::size_t i = 0; i < quest->tasks.size(); ++i) {
                const std::string name = format("{0}-{1}", quest->id, i);
                EXPECT_EQ(faultOf(quest->tasks[i]), "") << name;
                const Text& talk = quest->tasks[i].dlg;
                EXPECT_TRUE(talk.empty() || LocalData::DialogTable()->Get(talk))
                    << name << ": " << talk.get();
                if (quest->tasks[i].type == QuestTaskType::Reward) continue;
                EXPECT_FALSE(LocalStringMgr::getString("questnames", name, true).empty()) << name;
            }
        }
    }
}

} // namespace
} // namespace game
