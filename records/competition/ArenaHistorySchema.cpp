/*
 * Passes the time, outcome and scores of a match, then its opponent, to a synchronizer under fixed
 * names.
 */
#include "records/competition/ArenaHistorySchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void ArenaHistorySchema::doSync(ISynchronizer& s) {
    s.sync("time", time);
    s.sync("win", win);
    s.sync("scoreBefore", scoreBefore);
    s.sync("scoreAfter", scoreAfter);
    // The string is the name the synchronizer gets, so renaming the member alone leaves it
    // unchanged.
    s.sync("oppponentName", oppponentName);
    s.sync("oppoenetRaceType", oppoenetRaceType);
    s.sync("oppoenetLevel", oppoenetLevel);
    s.sync("oppoenetGender", oppoenetGender);
    s.sync("oppoenetNation", oppoenetNation);
    s.sync("opponentScore", opponentScore);
}

} // namespace game
