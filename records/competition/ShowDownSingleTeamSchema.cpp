/*
 * Keeps a week's seven best results in descending order. A new one is inserted in a single pass
 * that pushes the lower ones down, and the order needs no sorting.
 */
#include "records/competition/ShowDownSingleTeamSchema.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "sync/ISynchronizer.h"

namespace game {

int32_t ShowDownSingleTeamSchema::GetRating(int32_t week) const {
    return GetWeek() == week ? std::accumulate(ratings.begin(), ratings.end(), 0) : 0;
}

void ShowDownSingleTeamSchema::AddRating(int32_t week, int32_t result) {
    EnsureWeek(week);
    // The parameter serves as the carried value. With 9, 5, 3 and a result of 6, the 9 stays, 6
    // replaces 5, 5 replaces 3, and 3 moves on; what is carried past the last place is dropped.
    for (int32_t& rating : ratings) rating = DoSetRating(rating, result);
}

int32_t ShowDownSingleTeamSchema::DoSetRating(int32_t stored, int32_t& carried) {
    return stored < carried ? std::exchange(carried, stored) : stored;
}

int32_t ShowDownSingleTeamSchema::GetPosition(int32_t week, int32_t points) {
    EnsureWeek(week);
    // Equals count as better: among 9, 6, 6, 2 a result of 6 comes fourth.
    const auto asGood = [&](int32_t rating) { return rating >= points; };
    return 1 + static_cast<int32_t>(std::ranges::count_if(ratings, asGood));
}

void ShowDownSingleTeamSchema::doSync(ISynchronizer& s) {
    static constexpr std::array keys = {"rating1", "rating2", "rating3", "rating4",
                                        "rating5", "rating6", "rating7"};
    for (std::size_t i = 0; i < ratings.size(); ++i) s.sync(keys[i], ratings[i]);
    s.sync("_claimedSeason", claimedSeason);
}

} // namespace game
