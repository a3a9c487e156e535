#pragma once

#include <cstdint>
#include <memory>

#include "records/competition/RankSchema.h"
#include "server/State.h"

namespace game {

// Who has reached how much in a competition, this game week and in the last one.
struct WeeklyRanking {
    using Ranks = List<std::shared_ptr<RankSchema>>; // the best first

    int32_t week = 0;
    Ranks ranks, lastRanks;

    // Sets the character's points of this week. Others who had as many before stay ahead of him.
    void set(int32_t thisWeek, uint64_t teamId, int32_t points);
    // For who is barred: he has no rank, also of the last week. It waits for him, in case that was a mistake.
    static void setAside(GameServer& server, uint64_t teamId);
    static void bringBack(GameServer& server, uint64_t teamId);
    // Call it when a character is deleted. Where ranks bring prizes by now it keeps its place: else those
    // behind it would come up, to a prize that it may have had.
    static void leave(GameServer& server, uint64_t teamId);
    const Ranks& of(int32_t thisWeek); // begins a new week when it has come
    static std::shared_ptr<RankSchema> find(const Ranks& ranks, uint64_t teamId); // null for none
    static uint32_t placeOf(const Ranks& ranks, uint64_t teamId);                 // 0 for none

    void sync(ISynchronizer& s);

private:
    void give(uint64_t teamId, WeeklyRanking& other);
};
inline const SharedState<WeeklyRanking> arenaRanking("arenaranking"), showDownRanking("showdownranking");

} // namespace game
