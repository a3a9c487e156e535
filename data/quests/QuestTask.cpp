#include "data/quests/QuestTask.h"

#include "sync/ISynchronizer.h"

namespace game {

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
