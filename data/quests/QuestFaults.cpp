#include "data/quests/QuestFaults.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/quests/QuestTask.h"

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

} // namespace

std::string faultOf(const QuestTask& task) {
    const FieldData* const field = Data::FieldTable()->Get(task.fieldId.get());
    if (!task.fieldId.empty() && !field) return "no field " + task.fieldId.get();
    if (!task.npcId.empty() && !(field && field->findNpc(task.npcId))) return "nobody is " + task.npcId.get();
    if (!task.dungeonId.empty() && !Data::FieldTable()->Get(task.dungeonId))
        return "no dungeon " + task.dungeonId.get();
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

} // namespace game
