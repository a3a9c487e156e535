/*
 * Keeps a week's rating, wins, losses and winning streak. Reading them through GetState and
 * recording a match both go through EnsureWeek first, which calls clearResults when the record
 * belongs to another week.
 */
#include "records/competition/ArenaTeamSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void ArenaTeamSchema::GetState(int32_t week, int32_t& rating, int32_t& win, int32_t& lose,
                               int32_t& wininrow) {
    // Has to precede the copies, or they would give an older week's numbers.
    EnsureWeek(week);
    rating = this->rating;
    win = this->win;
    lose = this->lose;
    wininrow = this->wininrow;
}

void ArenaTeamSchema::SetRating(int32_t week, int32_t newRating, bool won) {
    EnsureWeek(week);
    rating = newRating;
    ++(won ? win : lose);
    // A win after a streak of 3 makes it 4, a defeat makes it 0.
    wininrow = won ? wininrow + 1 : 0;
}

void ArenaTeamSchema::clearResults() {
    rating = DefaultRating;
    win = lose = wininrow = 0;
}

void ArenaTeamSchema::doSync(ISynchronizer& s) {
    s.sync("rating", rating);
    s.sync("win", win);
    s.sync("lose", lose);
    s.sync("claimedSeason", claimedSeason);
    s.sync("wininrow", wininrow);
}

} // namespace game
