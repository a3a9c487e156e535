#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "core/values/RaceType.h"
#include "data/quests/QuestTaskType.h"
#include "sync/ISyncObject.h"

namespace game {

class CSVCells;

// One step of a quest.
class QuestTask : public ISyncObjectNullable {
public:
    QuestTaskType type = QuestTaskType::None;
    List<RaceType> raceTypes; // the monsters that count
    TexturePath icon;
    int32_t reqValue = 0; // how much progress it takes
    Text fieldId;         // where it takes place
    Text npcId;           // whom to visit
    Text dlg;             // the dialog that it plays
    Text dungeonId;
    float probability = 1;
    List<std::string> extraNpcs;
    Text resourceId;    // what to gather
    List<Vector3> path; // the way there
    Text failtoast;     // the notice for a failure

    // Whether the step counts something: it is not done by a single event.
    bool needProgress() const;

    // False for a step without a type, which is none.
    bool cells(CSVCells& c);
    void sync(ISynchronizer& s) override;
};

} // namespace game
