/*
 * Keeps sorted lists of points for this week and the last one, and turns them over when `of` is
 * called with another week. Each change to a list numbers all its entries again, so that `ranking`
 * is the index plus 1. Barred characters have rankings of their own, of the same kind, and `give`
 * moves entries between the two sides.
 */
#include "server/subjects/contests/WeeklyRanking.h"

#include <algorithm>
#include <utility>

#include "server/subjects/contests/ShowDownSeason.h"

namespace game {

const WeeklyRanking::Ranks& WeeklyRanking::of(int32_t thisWeek) {
    if (week != thisWeek) {
        Ranks last = std::exchange(ranks, {});
        // Only the week directly before counts as the last one: lists of week 7 move here when 8
        // comes, but are dropped when 9 is the next asked for, since week 8 had no entries.
        lastRanks = week + 1 == thisWeek ? std::move(last) : Ranks();
        week = thisWeek;
    }
    return ranks;
}

static void number(WeeklyRanking::Ranks& all) {
    for (std::size_t i = 0; i < all->size(); ++i) (*all)[i]->ranking = static_cast<uint32_t>(i + 1);
}

static void erase(WeeklyRanking::Ranks& all, uint64_t teamId) {
    if (std::erase_if(all.edit(), [=](const auto& rank) { return rank->teamId == teamId; }) > 0) number(all);
}

// Others who have as many points stay ahead of it.
static void insert(WeeklyRanking::Ranks& all, const std::shared_ptr<RankSchema>& rank) {
    const auto isBehind = [&](const auto& each) { return each->rankPoint < rank->rankPoint; };
    // In front of the first with fewer points, or at the end if there is none: 20 put into 30, 20,
    // 10 comes third. This keeps the list sorted.
    all.edit().insert(std::ranges::find_if(all.edit(), isBehind), rank);
    number(all);
}

void WeeklyRanking::give(uint64_t teamId, WeeklyRanking& other) {
    // Both sides must be in the same week first, or an entry of this week could land among those
    // of another.
    for (WeeklyRanking* const each : {this, &other}) each->of(TimeUtil::getGameWeek());
    for (Ranks WeeklyRanking::*const all : {&WeeklyRanking::ranks, &WeeklyRanking::lastRanks}) {
        const auto rank = find(this->*all, teamId);
        if (!rank) continue;
        // Taken from both sides before it is inserted, so that the character has a single entry
        // there. If this side has none, the other keeps its own, and a repeated call changes
        // nothing.
        for (WeeklyRanking* const each : {this, &other}) erase(each->*all, teamId);
        insert(other.*all, rank);
    }
}

static const SharedState<WeeklyRanking> barredFromArena("barredarenaranking"),
    barredFromShowDowns("barredshowdownranking");

void WeeklyRanking::setAside(GameServer& server, uint64_t teamId) {
    arenaRanking.of(server).give(teamId, barredFromArena.of(server));
    showDownRanking.of(server).give(teamId, barredFromShowDowns.of(server));
}
void WeeklyRanking::bringBack(GameServer& server, uint64_t teamId) {
    barredFromArena.of(server).give(teamId, arenaRanking.of(server));
    barredFromShowDowns.of(server).give(teamId, showDownRanking.of(server));
}

void WeeklyRanking::leave(GameServer& server, uint64_t teamId) {
    const ShowDownSeason season = ShowDownSeason::now();
    for (const auto* const ranking : {&arenaRanking, &showDownRanking}) {
        const bool bringsPrizes =
            ranking == &showDownRanking && season.phase == NetMsg::ShowDownSingleSeasonPhase::OffSeason;
        ranking->of(server).of(season.week); // the last week's bring those of the arena
        // Only this week's list loses the entry; `lastRanks` stays as it is in both rankings.
        if (!bringsPrizes) erase(ranking->of(server).ranks, teamId);
    }
}

void WeeklyRanking::set(int32_t thisWeek, uint64_t teamId, int32_t points) {
    of(thisWeek);
    // The old entry goes first, so who sets the same points again falls behind others with as
    // many.
    erase(ranks, teamId);
    const auto own = std::make_shared<RankSchema>(teamId);
    own->rankPoint = static_cast<float>(points);
    insert(ranks, own);
}

std::shared_ptr<RankSchema> WeeklyRanking::find(const Ranks& ranks, uint64_t teamId) {
    const auto found = std::ranges::find(ranks, teamId, [](const auto& rank) { return rank->teamId; });
    return found == ranks.end() ? nullptr : *found;
}
uint32_t WeeklyRanking::placeOf(const Ranks& ranks, uint64_t teamId) {
    const auto rank = find(ranks, teamId);
    return rank ? rank->ranking : 0;
}

void WeeklyRanking::sync(ISynchronizer& s) {
    s.sync("week", week);
    s.sync("ranks", ranks);
    s.sync("lastRanks", lastRanks);
}

} // namespace game
