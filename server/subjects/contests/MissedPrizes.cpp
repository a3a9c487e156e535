#include "server/subjects/contests/MissedPrizes.h"

#include <algorithm>
#include <utility>

#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/modes/ArenaTable.h"
#include "data/modes/GuildPvPRankRewardTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

struct EndedWeek : ISyncObjectNullable {
    int32_t week = 0;
    List<uint64_t> teams; // the best first
    void sync(ISynchronizer& s) override {
        s.sync("week", week);
        s.sync("teams", teams);
    }
    uint32_t placeOf(uint64_t teamId) const { // 0 for none
        const auto found = std::ranges::find(teams, teamId);
        return found == teams.end() ? 0 : static_cast<uint32_t>(found - teams.begin()) + 1;
    }
};
struct EndedWeeks {
    int32_t lookedAt = 0; // the week in which that was
    List<std::shared_ptr<EndedWeek>> all;
    void sync(ISynchronizer& s) {
        s.sync("lookedAt", lookedAt);
        s.sync("all", all);
    }
};
const SharedState<EndedWeeks> arenaWeeks("endedarenaweeks"), showDownWeeks("endedshowdownweeks"),
    flagSeasons("endedflagseasons"); // there the teams are guilds

constexpr int32_t longestAway = 53; // weeks for which prizes wait for somebody

void keep(EndedWeeks& known, std::shared_ptr<EndedWeek> ended) {
    auto& all = known.all.edit();
    std::erase_if(all, [&](const auto& each) { return each->week + longestAway < known.lookedAt; });
    if (ended->teams.empty()) return;
    std::erase_if(all, [&](const auto& each) { return each->week == ended->week; }); // by a wrong clock
    all.push_back(std::move(ended));
}

// Whether a player who was last here in the week `before` has not heard of its end. One that is still to come
// has only been there while the clock was ahead, and so has he.
bool isNew(const EndedWeek& ended, int32_t before, int32_t now) {
    return ended.week >= before && (ended.week < now || before > now);
}

void remember(GameServer& server, const SharedState<WeeklyRanking>& rankings,
              const SharedState<EndedWeeks>& weeks) {
    const int32_t now = TimeUtil::getGameWeek();
    if (weeks.seenBy(server).lookedAt == now) return;
    EndedWeeks& known = weeks.of(server);
    const int32_t before = std::exchange(known.lookedAt, now); // 0 for the first time
    const WeeklyRanking& ranking = rankings.seenBy(server);
    const bool hasTurned = ranking.week == now;
    const auto ended = std::make_shared<EndedWeek>();
    ended->week = hasTurned ? now - 1 : ranking.week;
    for (const auto& each : hasTurned ? ranking.lastRanks : ranking.ranks)
        ended->teams.edit().push_back(each->teamId);
    if (before == 0 || ended->week < before) ended->teams.edit().clear();
    keep(known, ended);
}

// Before the first fight for a flag in a new season: from then on nobody knows what guilds have won in the
// last.
void rememberFlags(GameServer& server) {
    FlagSeason season = FlagSeason::now();
    if (flagSeasons.seenBy(server).lookedAt == season.number) return;
    EndedWeeks& known = flagSeasons.of(server);
    season.number = std::exchange(known.lookedAt, season.number);
    const auto ended = std::make_shared<EndedWeek>();
    ended->week = season.number;
    for (const auto& guild : season.ranking(server)) ended->teams.edit().push_back(guild->Id());
    keep(known, ended);
}

// In which week the player has taken his prize. The record of the arena does not keep that, as it begins anew
// with the first duel of a week.
struct TakenPrize {
    int32_t week = 0; // in which he took it
    void sync(ISynchronizer& s) { s.sync("week", week); }
};
const CharacterState<TakenPrize> takenPrizes("takenarenaprize");

void sendBox(const Player& player, const Text& reward, std::string_view text, uint32_t place) {
    const auto letter = Mailbox::write(player.team->Id(), MailType::EventReward);
    letter->msg = format(text, place);
    letter->chestid = reward;
    Mailbox::send(player.server, letter);
}

// Sends last week's prize of the arena to a player who has not taken it. He had a whole week for that.
void sendOfArena(const Player& player, const EndedWeek& ended) {
    const uint32_t place = ended.placeOf(player.team->Id());
    const ArenaRewardInfo* const band =
        place > 0 ? Data::ArenaTable()->getRankRewardInfo("normal", place) : nullptr;
    if (!band || takenPrizes.of(player).week == ended.week + 1) return;
    sendBox(player, band->reward, "<en>For place {0} in the arena<ko>결투장 {0}위 보상", place);
}

// Who has left a guild with a right to its prize of a season.
struct Leaver : ISyncObjectNullable {
    int32_t season = 0;
    uint64_t guildId = 0, teamId = 0;
    void sync(ISynchronizer& s) override {
        s.sync("season", season);
        s.sync("guildId", guildId);
        s.sync("teamId", teamId);
    }
};
struct Leavers {
    List<std::shared_ptr<Leaver>> all;
    void sync(ISynchronizer& s) { s.sync("all", all); }
};
const SharedState<Leavers> leavers("flagleavers");

bool wasMember(const Guild& guild, uint64_t teamId, uint32_t then) { // USec
    const auto member = guild.findMember(teamId);
    return member && member->isMember(GuildMemberType::Member) && member->joined < then;
}
// The best place of a guild to which he belonged in that season; 0 for none. He may have left one in the
// fights, and joined another before their end.
uint32_t placeOfGuild(const Player& player, const EndedWeek& season) {
    const uint64_t own = player.team->Id();
    std::vector<uint32_t> places;
    const auto guild = guilds.seenBy(player).of(own);
    if (guild && wasMember(*guild, own, FlagSeason::endOfFights(season.week)))
        places.push_back(season.placeOf(guild->Id()));
    for (const auto& each : leavers.seenBy(player).all) {
        if (each->season == season.week && each->teamId == own)
            places.push_back(season.placeOf(each->guildId));
    }
    std::erase(places, 0u);
    return places.empty() ? 0 : std::ranges::min(places);
}

// Sends the prize of a season in which guilds fight for flags. Until the next one he could take it himself.
void sendOfFlags(const Player& player, const EndedWeek& ended) {
    const uint32_t place = placeOfGuild(player, ended);
    const auto* const row = Data::GetTable<GuildPvPRankRewardTable>()->getRankReward(place);
    if (!row || player.team->team.guildPvPRewardReceivedSeason == ended.week) return;
    sendBox(player, row->rewardId,
            "<en>Your guild took place {0} in the flag battles<ko>길드 깃발전 {0}위 보상", place);
}

// Sends the prize of a showdown season. Clients can only take it on the last day.
void sendOfShowDown(const Player& player, const EndedWeek& ended) {
    const ShowDownSingleTeamSchema& record = player.team->showDownSingle;
    const int32_t rating = record.claimedSeason < 0 ? 0 : record.GetRating(ended.week);
    if (rating <= 0) return;
    const auto place = static_cast<int32_t>(ended.placeOf(player.team->Id()));
    const auto items = Data::LoadedTable<ShowDownSingleTable>().GetRankingRewards(place, rating);
    if (items.empty()) return;
    Earnings::send(player.server, player.team->Id(),
                   *RewardInfoCreator::createRewardInfo(*player.team, items),
                   ShowDownSingleRewardMailSender(place));
}

struct LastLook {
    int32_t week = 0;
    void sync(ISynchronizer& s) { s.sync("week", week); }
};
const CharacterState<LastLook> lastLooks("missedprizes"), lastFlagLooks("missedflagprizes");

void rememberAll(GameServer& server) {
    remember(server, arenaRanking, arenaWeeks);
    remember(server, showDownRanking, showDownWeeks);
}

void sendOfFlagSeasons(const Player& player) {
    rememberFlags(player.server);
    const int32_t now = flagSeasons.seenBy(player).lookedAt;
    const int32_t before = std::exchange(lastFlagLooks.of(player).week, now);
    if (before == now) return;
    for (const auto& each : flagSeasons.seenBy(player).all) {
        if (isNew(*each, before, now)) sendOfFlags(player, *each);
    }
}

// Sends all missed prizes at the beginning of a week, because the records of the last one are lost with the
// first fight.
const Chore weeks(MissedPrizes::sendToAll, TimeUtil::getGameWeek);

} // namespace

void MissedPrizes::sendToAll(GameServer& server) {
    rememberAll(server);
    for (Player* const player : server.playing()) send(*player);
}

void MissedPrizes::tookOfArena(const Player& player) {
    send(player); // the week may have begun in this frame: what he took in the last one is forgotten here
    takenPrizes.of(player).week = TimeUtil::getGameWeek();
}

void MissedPrizes::keepOfFlags(GameServer& server, const Guild& guild, uint64_t teamId) {
    if (!server.accounts.isThere(teamId)) return;
    const FlagSeason now = FlagSeason::now();
    auto& all = leavers.of(server).all.edit();
    std::erase_if(all, [&](const auto& each) { return each->season + longestAway < now.number; });
    const int32_t lastLook = lastFlagLooks.of(server, teamId).week; // he may have been away since
    for (int32_t season = std::max(lastLook, now.number - longestAway); season <= now.number; ++season) {
        // Before their end it takes who was there from the beginning: else a guild could sell its places all
        // day.
        const bool goesOn = season == now.number && now.phase == GuildPvPSeasonPhase::InBattle;
        const uint32_t then = goesOn ? FlagSeason::beginOfFights(season) : FlagSeason::endOfFights(season);
        if (!wasMember(guild, teamId, then)) continue;
        const auto leaver = std::make_shared<Leaver>();
        leaver->season = season;
        leaver->guildId = guild.Id();
        leaver->teamId = teamId;
        all.push_back(leaver);
    }
}

bool MissedPrizes::areOwedToLeavers(GameServer& server, const Guild& guild) {
    return std::ranges::any_of(leavers.seenBy(server).all,
                               [&, now = FlagSeason::now().number](const auto& each) {
                                   return each->season == now && each->guildId == guild.Id();
                               });
}

int32_t MissedPrizes::countPlacesKept(GameServer& server, const Guild& guild, uint64_t except) {
    const FlagSeason now = FlagSeason::now();
    if (now.phase != GuildPvPSeasonPhase::InBattle) return 0;
    return static_cast<int32_t>(std::ranges::count_if(leavers.seenBy(server).all, [&](const auto& each) {
        return each->season == now.number && each->guildId == guild.Id() && each->teamId != except &&
               !wasMember(guild, each->teamId, now.phaseEndSec);
    }));
}

void MissedPrizes::send(const Player& player) {
    sendOfFlagSeasons(player);
    rememberAll(player.server);
    const int32_t now = TimeUtil::getGameWeek();
    const int32_t before = std::exchange(lastLooks.of(player).week, now);
    if (before == now) return;
    for (const auto& each : arenaWeeks.seenBy(player).all) {
        if (each->week + 1 >= before && each->week + 1 < now) sendOfArena(player, *each);
    }
    for (const auto& each : showDownWeeks.seenBy(player).all) {
        if (isNew(*each, before, now)) sendOfShowDown(player, *each);
    }
}

} // namespace game
