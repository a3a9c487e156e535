#include "server/subjects/GivenUpAccounts.h"

#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/guild/GuildMembership.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Families.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/guilds/GuildRanks.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/Market.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

struct GivenUp {
    Dictionary<uint64_t, int32_t> since; // seconds since 1970, by the accounts' ids
    void sync(ISynchronizer& s) { s.sync("since", since); }
};
const SharedState<GivenUp> givenUp("givenupaccounts");

// A master without others stays in his guild's list.
void leaveGuild(GameServer& server, uint64_t teamId) {
    const auto state = guilds.seenBy(server).membershipOf(teamId);
    if (!state) return;
    Guild& guild = *guilds.of(server).find(state->guildId);
    if (state->isMember(GuildMemberType::Master) && !GuildRanks::passOn(server, guild)) return;
    GuildLife::remove(server, guild, teamId);
    NetMsg::GuildLeave::Result news;
    news.memberId = teamId;
    GuildLife::tell(server, guild, news);
}

void forget(GameServer& server, Account& account) {
    for (const auto& team : std::vector(account.teams)) {
        if (team->team.deletedTime == 0) GivenUpAccounts::leaveOthers(server, team->Id());
        server.accounts.remove(account, team->Id());
    }
    account.lastTeam = 0;
    Logger::Info(format("account {0} was given up, and its characters are gone", account.id));
}

// A program may give up thousands at once: all others would wait until they are gone.
std::vector<uint64_t> nextGone(GameServer& server) {
    constexpr std::size_t most = 10;
    const int64_t last = TimeUtil::GetCurrentUSec() - Data::LoadedTable<GameParameters>().chrDeleteWaitTime;
    std::vector<uint64_t> ids;
    for (const auto& [id, since] : givenUp.seenBy(server).since) {
        if (since < last && ids.size() < most) ids.push_back(id);
    }
    return ids;
}

void forgetGone(GameServer& server) {
    for (const uint64_t id : nextGone(server)) {
        const auto account = server.accounts.find(id);
        if (account && account->player) {
            account->player->connection.Close(); // it has been open since before that
            continue;
        }
        if (account) forget(server, *account);
        givenUp.of(server).since.remove(id);
    }
}
const Chore forgetting(forgetGone, Chore::onceInSecond);

} // namespace

bool GivenUpAccounts::contains(GameServer& server, const Account& account) {
    return givenUp.seenBy(server).since.contains(account.id);
}

bool GivenUpAccounts::change(GameServer& server, const std::string& device, uint64_t number, bool isGivenUp) {
    if (number == 0) return false;
    auto account = server.accounts.guest(device, number);
    if (account->teams.empty() || (account->player && account->player->team)) {
        server.accounts.leave(std::move(account));
        return false;
    }
    if (isGivenUp && !account->isKept) { // on trial: the next one who comes may have its number
        forget(server, *account);
        server.accounts.leave(std::move(account));
        return true;
    }
    auto& since = givenUp.of(server).since;
    if (!isGivenUp) {
        since.remove(account->id);
    } else if (!since.contains(account->id)) {
        since[account->id] = static_cast<int32_t>(TimeUtil::GetCurrentUSec());
    }
    return true;
}

void GivenUpAccounts::leaveOthers(GameServer& server, uint64_t teamId) {
    Market::of(server).forget(teamId);
    FamilyLife::forget(server, teamId);
    WeeklyRanking::leave(server, teamId); // or the others would stay behind him
    leaveGuild(server, teamId);
}

} // namespace game
