// Whoever writes a quest for the sample game reads here what it names and nobody has: players would find a
// raw key, or a quest on which nothing happens.
#include "data/quests/QuestTable.h"

#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldTable.h"
#include "data/items/ItemTable.h"
#include "data/texts/DialogTable.h"
#include "data/texts/QuestDescTable.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

bool isThing(const std::string& name) {
    return std::ranges::any_of(Data::ItemTable()->GetAll(),
                               [&](const ItemData* each) { return each->strId == name; });
}
bool grows(const FieldData& field, const std::string& resource) {
    return std::ranges::any_of(field.npcs, [&](const auto& each) {
        return each->npcType == NpcType::Resource && each->resourceId == resource;
    });
}

// What is wrong with a task, empty for nothing.
std::string faultOf(const QuestTask& task) {
    const FieldData* const field = Data::FieldTable()->Get(task.fieldId.get());
    if (!task.fieldId.empty() && !field) return "no field " + task.fieldId.get();
    if (!task.npcId.empty() && !(field && field->findNpc(task.npcId))) return "nobody is " + task.npcId.get();
    if (!task.dungeonId.empty() && !Data::FieldTable()->Get(task.dungeonId))
        return "no dungeon " + task.dungeonId.get();
    if (!task.dlg.empty() && !LocalData::DialogTable()->Get(task.dlg)) return "no talk " + task.dlg.get();
    for (const RaceType& race : task.raceTypes) {
        if (!Data::GetChrData(race)) return "no race " + toText(race);
        if (field && !field->getNearestMonster({}, race)) return toText(race) + " does not live there";
    }
    if (task.type == QuestTaskType::HuntMonster && task.raceTypes.empty()) return "it hunts nobody";
    if (task.resourceId.empty()) return "";
    const bool isThere = task.type == QuestTaskType::Resource ? field && grows(*field, task.resourceId)
                                                              : isThing(task.resourceId);
    return isThere ? "" : "no " + task.resourceId.get();
}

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
                if (quest->tasks[i].type == QuestTaskType::Reward) continue;
                EXPECT_FALSE(LocalStringMgr::getString("questnames", name, true).empty()) << name;
            }
        }
    }
}

} // namespace
} // namespace game
