#pragma once

#include "core/containers/Maybe.h"
#include "records/base/TeamUniqueElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// An arena match of a character, its owner.
class ArenaHistorySchema : public TeamUniqueElementSchemaBase {
public:
    uint32_t time = 0; // USec, when it ended
    bool win = false;  // for the owner, as the scores
    int32_t scoreBefore = 0;
    int32_t scoreAfter = 0;
    Text oppponentName;
    Text oppoenetRaceType; // the name of a RaceType
    int32_t oppoenetLevel = 0;
    int8_t oppoenetGender = 0;
    int8_t oppoenetNation = 0;
    int32_t opponentScore = 0;

    using TeamUniqueElementSchemaBase::TeamUniqueElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("time", time);
        s.sync("win", win);
        s.sync("scoreBefore", scoreBefore);
        s.sync("scoreAfter", scoreAfter);
        s.sync("oppponentName", oppponentName);
        s.sync("oppoenetRaceType", oppoenetRaceType);
        s.sync("oppoenetLevel", oppoenetLevel);
        s.sync("oppoenetGender", oppoenetGender);
        s.sync("oppoenetNation", oppoenetNation);
        s.sync("opponentScore", opponentScore);
    }
};

} // namespace game
