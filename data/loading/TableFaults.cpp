#include "data/loading/TableFaults.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/loading/ILoader.h"
#include "data/quests/QuestFaults.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"

namespace game {

static void nameFaults(const QuestData& quest) {
    const auto tell = [&](const std::string& fault) {
        if (!fault.empty()) Logger::Error(format("[QuestTable] Quest {0}: {1}", quest.id, fault));
    };
    if (quest.preQuest != 0 && !Data::QuestTable()->Get(quest.preQuest))
        tell(format("no quest {0}", quest.preQuest));
    for (const std::string& reward : quest.reward) {
        if (!Data::RewardTable()->Get(reward)) tell("no reward " + reward);
    }
    for (const QuestTask& task : quest.tasks) tell(faultOf(task));
}

static void nameFaults(const FieldData& field) {
    for (const auto& npc : field.npcs) {
        const bool yields = npc->npcType == NpcType::Resource || npc->npcType == NpcType::FishingPoint;
        if (!npc->race.rtype().empty() && !Data::GetChrData(npc->race))
            Logger::Error(format("[FieldTable] {0}: no race {1}", npc->id, npc->race.rtype()));
        if (yields && !Data::LoadedTable<ResourceTable>().Get(npc->resourceId.get()))
            Logger::Error(format("[FieldTable] {0}: no resource {1}", npc->id, npc->resourceId));
    }
}

void nameTableFaults() {
    for (const auto& loader : Data::loaders) {
        if (!Data::GetTable(loader->tableType())->CheckTableError())
            Logger::Error(format("[{0}] has rows that nobody can use", loader->name()));
    }
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) nameFaults(*quest);
    for (const FieldData* const field : Data::FieldTable()->GetAll()) nameFaults(*field);
}

} // namespace game
