/*
 * Goes through the quests of the sample data and checks that whatever they name exists. Quests,
 * fields, characters and resources are looked up through Data, so SampleData has to be set up
 * first; the keys of dialogs and stories are read straight from their CSV files. Expectations are
 * used instead of assertions, so one run reports more than the first broken name.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/text/Format.h"
#include "core/tools/FileUtil.h"
#include "data/characters/ChrTable.h"
#include "data/craft/ResourceTable.h"
#include "data/csv/CsvParser.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"

#include "tests/support/SampleData.h"

namespace game {
namespace {

// The keys of a table of texts.
std::set<std::string> keysOf(const std::string& table) {
    std::set<std::string> keys;
    CsvParser file(FileUtil::readText(sampleDataDir() / "localdata" / table));
    // ParseLine ends the loop with null. A line without cells is skipped, because front needs at
    // least one.
    while (const CsvParser::Record* const line = file.ParseLine()) {
        if (!line->empty()) keys.emplace(line->front());
    }
    return keys;
}

// With a known field the NPC has to stand in that very field. An empty or unknown field id finds
// no row, and then it is enough that some field has the NPC.
bool stands(const std::string& npc, const std::string& field) {
    const FieldData* const named = Data::FieldTable()->Get(field);
    if (named) return named->findNpc(npc);
    return std::ranges::any_of(Data::FieldTable()->GetAll(),
                               [&](const FieldData* each) { return each->findNpc(npc); });
}

// Else players cannot end it.
TEST(SampleQuests, NameOnlyWhatIsThere) {
    const SampleData data;
    const std::set<std::string> talks = keysOf("DialogTable.csv"), stories = keysOf("QuestDescTable.csv");
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) {
        // 0 means that no quest comes before; other numbers must be the id of a quest.
        EXPECT_TRUE(quest->preQuest == 0 || Data::QuestTable()->Get(quest->preQuest)) << quest->id;
        EXPECT_FALSE(quest->tasks.empty()) << quest->id;
        // Only main quests need a story text.
        EXPECT_TRUE(quest->category != QuestCategory::Main || stories.contains(toText(quest->id)))
            << quest->id;
        for (std::size_t i = 0; i < quest->tasks.size(); ++i) {
            // Names the step in the messages of the checks below, counted from 1 while i counts
            // from 0.
            SCOPED_TRACE(format("step {1} of quest {0}", quest->id, i + 1));
            const QuestTask& task = quest->tasks[i];
            // A step may leave its field or dungeon empty, but a name that is given must exist.
            const auto isField = [](const Text& id) { return id.empty() || Data::FieldTable()->Get(id); };
            for (const RaceType& race : task.raceTypes) EXPECT_TRUE(Data::GetChrData(race)) << race.rtype();
            EXPECT_TRUE(isField(task.fieldId)) << task.fieldId.get();
            EXPECT_TRUE(isField(task.dungeonId)) << task.dungeonId.get();
            EXPECT_TRUE(task.npcId.empty() || stands(task.npcId, task.fieldId)) << task.npcId.get();
            EXPECT_TRUE(task.dlg.empty() || talks.contains(task.dlg)) << task.dlg.get();
            EXPECT_TRUE(task.resourceId.empty() || Data::ResourceTable()->Get(task.resourceId))
                << task.resourceId.get();
        }
    }
}

} // namespace
} // namespace game
