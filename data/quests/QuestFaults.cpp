/*
 * Checks a task against the loaded tables and returns the first thing that makes it impossible.
 * faultOf tests the amount, field, npc, dungeon, races and resource in this order, and the later
 * tests build on the field found early. isThere applies a test to that field or, without one, to
 * each field of the table.
 */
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
// Fish count, too.
bool grows(const FieldData& field, const std::string& resource) {
    return std::ranges::any_of(field.npcs, [&](const auto& each) {
        return (each->npcType == NpcType::Resource || each->npcType == NpcType::FishingPoint) &&
               each->resourceId == resource;
    });
}
bool lives(const FieldData& field, const RaceType& race) {
    // The position does not matter here, only whether a monster is found at all. Bosses stand in a
    // list of their own and are searched apart.
    return field.getNearestMonster({}, race) ||
           std::ranges::any_of(field.fieldBosses, [&](const auto& each) { return each->race() == race; });
}

// A task that names no field is done in any.
template <class Check>
bool isThere(const FieldData* field, Check check) {
    return field ? check(*field)
                 : std::ranges::any_of(Data::FieldTable()->GetAll(),
                                       [&](const FieldData* each) { return check(*each); });
}

} // namespace

std::string faultOf(const QuestTask& task) {
    // It would be done before anybody has begun it, and the quest would end there.
    if (task.reqValue < 1) return "a task asks for nothing";
    const FieldData* const field = Data::FieldTable()->Get(task.fieldId.get());
    // Has to come before the tests below. To them a null field means that the task names none, so
    // they would search every field for a task whose field is unknown.
    if (!task.fieldId.empty() && !field) return "no field " + task.fieldId.get();
    const auto hasNpc = [&](const FieldData& each) { return each.findNpc(task.npcId) != nullptr; };
    if (!task.npcId.empty() && !isThere(field, hasNpc)) return "nobody is " + task.npcId.get();
    // Dungeons are rows of the field table, too.
    if (!task.dungeonId.empty() && !Data::FieldTable()->Get(task.dungeonId))
        return "no dungeon " + task.dungeonId.get();
    for (const RaceType& race : task.raceTypes) {
        if (!Data::GetChrData(race)) return "no race " + toText(race);
        // Without a field only the race itself is checked, not whether it lives anywhere.
        if (field && !lives(*field, race)) return toText(race) + " does not live there";
    }
    if (task.type == QuestTaskType::HuntMonster && task.raceTypes.empty()) return "it hunts nobody";
    if (task.resourceId.empty() || !task.raceTypes.empty()) return ""; // a hunt only has its picture
    const auto growsIt = [&](const FieldData& each) { return grows(each, task.resourceId); };
    // A Resource task needs a field that grows the thing, while for other types the name has to be
    // the strId of an item.
    const bool isKnown =
        task.type == QuestTaskType::Resource ? isThere(field, growsIt) : isThing(task.resourceId);
    return isKnown ? "" : "no " + task.resourceId.get();
}

} // namespace game
