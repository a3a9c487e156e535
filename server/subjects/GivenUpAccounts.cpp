/*
 * Keeps a list of accounts that were given up, and removes their characters when the waiting time
 * for deleted characters is over. An account that is on trial loses them at once. Otherwise change
 * puts it on the list or takes it off, and a chore looks every second for those whose time has
 * come. The list is saved in parts, one for each account, so it remembers which ones have changed.
 */
#include "server/subjects/GivenUpAccounts.h"

#include <map>
#include <memory>
#include <set>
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
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/guilds/GuildRanks.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Families.h"
#include "server/subjects/store/Market.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

// Each account has a row of its own: a program may give up hundreds of thousands within a week.
class GivenUp {
public:
    bool contains(uint64_t account) const { return all_.contains(account); }
    void add(uint64_t account, int32_t since) { // seconds since 1970
        // The old time has to leave byTime_ first, or the account would still come due by it.
        remove(account);
        auto& made = all_[account] = std::make_shared<Entry>();
        made->account = account;
        made->since = since;
        byTime_.emplace(since, account);
        changed_.insert(account);
    }
    void remove(uint64_t account) {
        const auto row = all_.extract(account);
        if (!row) return;
        byTime_.erase({row.mapped()->since, account});
        // Removed accounts are noted as well, so that changedParts can report that their rows are
        // gone.
        changed_.insert(account);
    }
    // The accounts that were given up before that time, the first ones first, and no more than that.
    std::vector<uint64_t> before(int64_t time, std::size_t most) const {
        std::vector<uint64_t> accounts;
        for (const auto& [since, account] : byTime_) {
            // The earliest come first, so the first one that is too late ends the search. With a
            // time of 1000, an account of 999 is taken and one of 1000 waits.
            if (since >= time || accounts.size() == most) break;
            accounts.push_back(account);
        }
        return accounts;
    }

    void sync(ISynchronizer& s) {
        Dictionary<uint64_t, int32_t> since; // earlier servers saved all of them here
        s.sync("since", since);
        // This also marks them as changed, so each gets a row of its own at the next saving.
        for (const auto& [account, time] : since) add(account, time);
    }
    std::map<uint64_t, ISyncObject*> parts() {
        std::map<uint64_t, ISyncObject*> parts;
        for (const auto& [account, entry] : all_) parts[account] = entry.get();
        return parts;
    }
    std::map<uint64_t, ISyncObject*> changedParts() {
        std::map<uint64_t, ISyncObject*> parts;
        // Taking the set empties it, so each change is reported once.
        for (const uint64_t account : std::exchange(changed_, {})) {
            const auto entry = all_.find(account);
            // Null stands for an account that is no longer on the list.
            parts[account] = entry == all_.end() ? nullptr : entry->second.get();
        }
        return parts;
    }
    void readPart(ISynchronizer& s) {
        Entry read;
        read.sync(s);
        // By way of add, so that byTime_ has it, too.
        add(read.account, read.since);
    }

private:
    struct Entry : ISyncObjectNullable {
        uint64_t account = 0;
        int32_t since = 0;
        void sync(ISynchronizer& s) override {
            s.sync("account", account);
            s.sync("since", since);
        }
    };
    std::map<uint64_t, std::shared_ptr<Entry>> all_;
    // The same times as in all_, in order. The account is part of the key because several may be
    // given up in the same second. Only add and remove may change either of them.
    std::set<std::pair<int32_t, uint64_t>> byTime_;
    std::set<uint64_t> changed_; // since they were saved
};
const SharedState<GivenUp> givenUp("givenupaccounts");

// The guild of a master without others ends: nobody would answer those who apply.
void leaveGuild(GameServer& server, uint64_t teamId) {
    const auto state = guilds.seenBy(server).membershipOf(teamId);
    if (!state) return;
    Guild& guild = *guilds.of(server).find(state->guildId);
    // The master's rank has to pass to another member before he is removed. When nobody can take
    // it, the guild ends and there is nobody left to tell.
    if (state->isMember(GuildMemberType::Master) && !GuildRanks::passOn(server, guild))
        return GuildLife::end(server, guild);
    GuildLife::remove(server, guild, teamId);
    NetMsg::GuildLeave::Result news;
    news.memberId = teamId;
    GuildLife::tell(server, guild, news);
}

void forget(GameServer& server, Account& account) {
    // A copy, because removing characters changes the account's own list.
    for (const auto& team : std::vector(account.teams)) {
        // A character that was already deleted skips this step, but is removed below like the
        // others.
        if (team->team.deletedTime == 0) GivenUpAccounts::leaveOthers(server, team->Id());
        server.accounts.remove(account, team->Id());
    }
    account.lastTeam = 0;
    Logger::Info(format("account {0} was given up, and its characters are gone", account.id));
}

// A program may give up thousands at once: all others would wait until they are gone.
std::vector<uint64_t> nextGone(GameServer& server) {
    // At ten in a second, a thousand accounts take less than two minutes.
    constexpr std::size_t most = 10;
    const int64_t last = TimeUtil::GetCurrentUSec() - Data::LoadedTable<GameParameters>().chrDeleteWaitTime;
    return givenUp.seenBy(server).before(last, most);
}

void forgetGone(GameServer& server) {
    for (const uint64_t id : nextGone(server)) {
        const auto account = server.accounts.find(id);
        if (account && account->player) {
            account->player->connection.Close(); // it has been open since before that
            // The row stays, so a later round tries again once the connection is gone.
            continue;
        }
        if (account) forget(server, *account);
        // Also when no such account was found, or its row would take one of the ten places
        // forever.
        givenUp.of(server).remove(id);
    }
}
const Chore forgetting(forgetGone, Chore::onceInSecond);

} // namespace

bool GivenUpAccounts::contains(GameServer& server, const Account& account) {
    return givenUp.seenBy(server).contains(account.id);
}

bool GivenUpAccounts::change(GameServer& server, const std::string& device, uint64_t number, bool isGivenUp) {
    if (number == 0) return false;
    auto account = server.accounts.guest(device, number);
    // There is nothing to give up without characters, and nobody loses one while he plays.
    if (account->teams.empty() || (account->player && account->player->team)) {
        server.accounts.leave(std::move(account));
        return false;
    }
    if (isGivenUp && !account->isKept) { // on trial: the next one who comes may have its number
        forget(server, *account);
        server.accounts.leave(std::move(account));
        return true;
    }
    if (!isGivenUp) {
        // He has changed his mind in time: the characters are still there, as nothing is removed
        // before the wait is over.
        givenUp.of(server).remove(account->id);
    } else if (!givenUp.seenBy(server).contains(account->id)) {
        // Only when it is not yet on the list: asking again does not start the wait anew.
        givenUp.of(server).add(account->id, static_cast<int32_t>(TimeUtil::GetCurrentUSec()));
    }
    return true;
}

// Call it while the character still exists, as forget does, which removes it right afterwards.
void GivenUpAccounts::leaveOthers(GameServer& server, uint64_t teamId) {
    Market::of(server).forget(teamId);
    FamilyLife::forget(server, teamId);
    WeeklyRanking::leave(server, teamId); // or the others would stay behind him
    leaveGuild(server, teamId);
}

} // namespace game
