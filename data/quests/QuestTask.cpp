/*
 * Reads a quest step from table cells, passes it through a synchronizer and tells whether it
 * counts progress. Reading takes the type first, as it decides whether there is a step at all,
 * while sync passes all fields whatever the type.
 */
#include "data/quests/QuestTask.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

// A type that is not listed here, a new one included, counts as having no progress.
bool QuestTask::needProgress() const {
    switch (type) {
        case QuestTaskType::HuntMonster:
        case QuestTaskType::HuntMonsterItem:
        case QuestTaskType::HuntMonsterParty:
        case QuestTaskType::HuntMonsterItemParty:
        case QuestTaskType::Resource:
        case QuestTaskType::CollectItem:
            return true;
        default:
            return false;
    }
}

bool QuestTask::cells(CSVCells& c) {
    c(type);
    // The cells after the type are not taken for an empty step, so its other fields keep their
    // values.
    if (type == QuestTaskType::None) return false;
    c(raceTypes);
    c(icon);
    c(reqValue, 1);
    c(fieldId);
    c(npcId);
    c(dlg);
    c(dungeonId);
    c(probability, 1);
    c(extraNpcs);
    c(resourceId);
    c(path);
    c(failtoast);
    return true;
}

void QuestTask::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("raceTypes", raceTypes);
    s.sync("icon", icon);
    s.sync("reqValue", reqValue);
    s.sync("fieldId", fieldId);
    s.sync("npcId", npcId);
    s.sync("dlg", dlg);
    s.sync("dungeonId", dungeonId);
    s.sync("probability", probability);
    s.sync("extraNpcs", extraNpcs);
    s.sync("resourceId", resourceId);
    s.sync("path", path);
    s.sync("failtoast", failtoast);
}

} // namespace game
