#include "server/accounts/Accounts.h"

#include <algorithm>
#include <utility>

#include "core/ids/UidSequence.h"
#include "core/log/Logger.h"
#include "core/text/BadWordMain.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "server/accounts/SavedStates.h"
#include "server/accounts/UnknownThings.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/Rankings.h"
#include "state/TeamInfo.h"
#include "state/collections/Collecting.h"

namespace game {

namespace {

constexpr std::size_t many = 3000; // accounts that are used

// The last id that was given out, saved with everything else. Without it a server that starts in the same
// second in which the last one was killed would give the same ids again.
struct GivenIds {
    static GivenIds& in(States& shared) {
        return *static_cast<GivenIds*>(shared.get("givenids", States::formOf<GivenIds>()));
    }
    void sync(ISynchronizer& s) {
        uint32_t last = UidSequence::last();
        s.sync("last", last);
        if (s.reading()) UidSequence::goOnFrom(last);
    }
};

} // namespace

// --- Who there is ---

std::shared_ptr<Account> Accounts::find(uint64_t id) {
    const auto used = used_.find(id);
    if (used != used_.end()) {
        used->second->hasChanged = true; // by who gets it here
        return used->second;
    }
    const auto rows = database().select<std::string, uint64_t, uint64_t>(
        "SELECT device, number, lastTeam FROM accounts WHERE id = ?", id);
    if (rows.empty()) return nullptr;
    const auto rested = rested_.extract(id);
    const auto account = rested ? rested.mapped().account : std::make_shared<Account>();
    account->id = id;
    account->isKept = account->hasChanged = true;
    std::tie(account->guestDevice.edit(), account->guestNumber, account->lastTeam) = rows[0];
    read(*account);
    return used_[id] = account;
}

std::shared_ptr<Account> Accounts::get(uint64_t id) {
    if (const auto account = find(id)) return account;
    const auto account = used_[id] = std::make_shared<Account>();
    account->id = id;
    return account;
}

std::shared_ptr<Account> Accounts::guest(const std::string& device, uint64_t number) {
    const auto isHis = [&](const Account& account) {
        return account.guestDevice == device && account.guestNumber == number &&
               (number != 0 || !account.player);
    };
    for (const auto& [id, account] : used_) {
        if (isHis(*account)) return find(id);
    }
    const auto found = database().select<uint64_t>(
        "SELECT id FROM accounts WHERE device = ? AND number = ? ORDER BY id LIMIT ?", device, number,
        used_.size() + 1);
    for (const auto& [id] : found) {
        if (used_.contains(id)) continue;
        if (const auto account = find(id)) return account;
        database().foundDamage(); // his index still has him, and mends him
        throw FormatException("An account is missing in its table");
    }
    // The next free id. It also looks at characters and states: their account may have been lost with a
    // damaged page, and a newcomer must not get them.
    uint64_t last = 0;
    for (const char* const ids : {"SELECT max(id) FROM accounts", "SELECT max(account) FROM characters",
                                  "SELECT max(account) FROM states"})
        last = std::max(last, std::get<0>(database().select<uint64_t>(ids).at(0)));
    if (!used_.empty()) last = std::max(last, used_.rbegin()->first);
    const auto account = get(last + 1);
    account->guestDevice = device;
    account->guestNumber = number;
    return account;
}

void Accounts::leave(std::shared_ptr<Account> account) {
    constexpr double secondsToComeBack = 300;
    constexpr long here = 2; // in used_ and as the argument
    if (account && !account->isKept && account->teams.empty() && !account->isExpected() &&
        account.use_count() == here)
        used_.erase(account->id);
    else if (account && account->isOnTrial)
        account->awaitedUntil = FrameLoop::realTime() + secondsToComeBack;
}

// Searches the table, in which a character is found at once. A new character may not be saved yet, so the
// accounts in use are searched, too.
std::shared_ptr<Account> Accounts::ownerOf(uint64_t teamId) {
    const auto isHis = [=](const auto& account) {
        return std::ranges::count(account->teams, teamId, &TeamInfo::Id) > 0;
    };
    for (const auto& [id] :
         database().select<uint64_t>("SELECT account FROM characters WHERE id = ?", teamId)) {
        const auto owner = find(id);
        return owner && isHis(owner) ? owner : nullptr;
    }
    for (const auto& [id, account] : used_) {
        if (isHis(account)) return find(id);
    }
    return nullptr;
}

std::shared_ptr<TeamInfo> Accounts::character(uint64_t teamId) {
    const auto owner = ownerOf(teamId);
    return owner ? *std::ranges::find(owner->teams, teamId, &TeamInfo::Id) : nullptr;
}

std::shared_ptr<TeamInfo> Accounts::character(const Text& name) {
    const std::string wanted(trim(name.get())); // phones add a blank behind a word
    return named([&](const std::string& known) { return equalsIgnoreCase(known, wanted); },
                 "SELECT account FROM characters WHERE name = ? COLLATE NOCASE", {wanted});
}
std::shared_ptr<TeamInfo> Accounts::lookalike(const Text& name) {
    const std::string looks = BadWordMain::looksOf(name.get());
    return named([&](const std::string& known) { return BadWordMain::looksOf(known) == looks; },
                 "SELECT account FROM characters WHERE replace(replace(name, 'I', 'l'), '0', 'O') = ?",
                 BadWordMain::spellingsOf(looks));
}

// Accounts in use are searched first, because a character may have a new name that is not saved yet.
std::shared_ptr<TeamInfo> Accounts::named(const IsName& isIt, const char* saved,
                                          const std::vector<std::string>& names) {
    const auto among = [&](const Account& account) -> std::shared_ptr<TeamInfo> {
        const auto found =
            std::ranges::find_if(account.teams, [&](const auto& team) { return isIt(team->Name().get()); });
        return found == account.teams.end() ? nullptr : *found;
    };
    for (const auto& [id, account] : used_) {
        const auto found = among(*account);
        if (!found) continue;
        account->hasChanged = true;
        return found;
    }
    for (const std::string& name : names) {
        for (const auto& [id] : database().select<uint64_t>(saved, name)) {
            const auto account = used_.contains(id) ? nullptr : find(id);
            if (const auto found = account ? among(*account) : nullptr) return found;
        }
    }
    return nullptr;
}

bool Accounts::isThere(uint64_t teamId) {
    const auto hasIt = [=](const auto& used) {
        return std::ranges::any_of(used.second->teams, [=](const auto& team) {
            return team->Id() == teamId && team->team.deletedTime == 0;
        });
    };
    // The account may be lost with a damaged page. Then nothing can be kept for him.
    const auto rows = database().select<uint64_t, bool>(
        "SELECT account, isDeleted = 0 AND account IN (SELECT id FROM accounts) FROM characters WHERE id = ?",
        teamId);
    if (rows.empty()) return std::ranges::any_of(used_, hasIt);
    const auto [account, isSaved] = rows[0];
    const auto used = used_.find(account);
    return used == used_.end() ? isSaved : hasIt(*used);
}

void Accounts::remove(Account& account, uint64_t teamId) {
    std::erase_if(account.teams, [=](const auto& team) { return team->Id() == teamId; });
    account.ofCharacters.erase(teamId);
    rows_.erase(teamId);
    change([teamId, accountId = account.id](Database& database) {
        database.run("DELETE FROM characters WHERE id = ?", teamId);
        database.run(format("DELETE FROM states WHERE account = ? AND character = ? AND subject NOT IN {0}",
                            SavedStates::deals),
                     accountId, teamId);
        database.run("DELETE FROM pictures WHERE owner = ?", teamId);
    });
}

void Accounts::change(const Change& change) {
    unsaved_.push_back(change);
    change(database());
}

States& Accounts::shared() {
    database();
    return shared_;
}

// --- Reading ---

Database& Accounts::database() {
    if (!database_) {
        open();
        GivenIds::in(shared_);
    }
    return *database_;
}

// Reads what belongs to no account, all of it or nothing: what is missing here would be deleted in the file
// at the next save. When the file is opened a second time, the state in memory is newer and stays.
void Accounts::readShared() {
    if (!shared_.empty()) return;
    States read;
    readStates(0, [&](uint64_t) -> States& { return read; });
    shared_ = std::move(read);
}

// None, and an error in the log, for one that cannot be read.
static std::shared_ptr<TeamInfo> readCharacter(const Bytes& row, const std::string& name, uint64_t account) {
    auto team = std::make_shared<TeamInfo>();
    try {
        Row::read(row, [&](ISynchronizer& s) { team->sync(s); });
    } catch (const std::exception& e) {
        Logger::Exception(e,
                          format("{0} of account {1} cannot be read and is set aside. A copy of an earlier "
                                 "day may have him: end the server, and start it with --restore {0} DAY",
                                 name, account));
        return nullptr;
    }
    return team;
}

void Accounts::read(Account& account) {
    const auto rows = database().select<uint64_t, std::string, uint32_t, Bytes>(
        "SELECT id, name, isDeleted, row FROM characters WHERE account = ? ORDER BY id", account.id);
    for (const auto& [id, name, isDeleted, row] : rows) {
        const auto team = readCharacter(row, name, account.id);
        if (!team) {
            change([id = id](Database& database) {
                database.run(
                    "UPDATE characters SET account = 0, name = NULL, level = 0, jobLevel = 0,"
                    " tower = 0 WHERE id = ?",
                    id);
            });
            continue;
        }
        // Earlier servers wrote a 1 instead of the time.
        team->team.deletedTime = isDeleted == 1 ? TimeUtil::GetCurrentUSec() : isDeleted;
        Collecting::removeEnded(team->collection, TimeUtil::GetCurrentUSec());
        account.teams.push_back(team);
        rows_[id] = row;
    }
    readStates(account.id, [&](uint64_t teamId) -> States& {
        return teamId == 0 ? account.states : account.ofCharacters[teamId];
    });
    const auto waiting =
        database().select<uint64_t>("SELECT character FROM states WHERE account = ? AND subject IN (?, ?)",
                                    account.id, UnknownThings::subject, UnknownThings::otherSubject);
    for (const auto& team : account.teams) {
        States& states = account.ofCharacters[team->Id()];
        if (std::ranges::count(waiting, std::tuple(team->Id()))) UnknownThings::bringBack(*team, states);
        UnknownThings::continueTasks(team->quest);
        UnknownThings::continueStory(team->quest);
        UnknownThings::setAside(*team, states);
        UnknownThings::sortStacks(*team);
    }
}

void Accounts::readStates(uint64_t account, const std::function<States&(uint64_t)>& statesOf) {
    const auto rows = database().select<uint64_t, std::string, Bytes>(
        "SELECT character, subject, row FROM states WHERE account = ?", account);
    for (const auto& [teamId, subject, row] : rows) statesOf(teamId).load(subject, row);
}

// --- Writing ---

// The time of it has a column of its own: no client gets it with the character, so it is not in the row.
static bool knowsDeletion(Database& accounts, const TeamInfo& team) {
    const char* const saved = "SELECT 1 FROM characters WHERE id = ? AND isDeleted = ?";
    const uint32_t time = team.team.deletedTime;
    return time == 0 || !accounts.select<int32_t>(saved, team.Id(), time).empty();
}

void Accounts::write(Account& account, bool all) {
    account.hasChanged = false;
    const auto isWorthIt = [&](const auto& team) { return !account.isOnTrial || !isBeginner(*team); };
    if (!account.isKept && std::ranges::none_of(account.teams, isWorthIt)) return;
    account.isKept = true;
    database_->run(
        "INSERT INTO accounts VALUES(?, ?, ?, ?) ON CONFLICT(id) DO UPDATE"
        " SET device = excluded.device, number = excluded.number, lastTeam = excluded.lastTeam"
        " WHERE (device, number, lastTeam) != (excluded.device, excluded.number, excluded.lastTeam)",
        account.id, account.guestDevice.get(), account.guestNumber, account.lastTeam);
    for (const auto& team : account.teams) {
        Bytes& row = rows_[team->Id()];
        if (!Row::write(row, [&](ISynchronizer& s) { team->sync(s); }) && !all &&
            knowsDeletion(*database_, *team))
            continue;
        const Rankings::Points points = Rankings::pointsOf(*team);
        database_->run("INSERT OR REPLACE INTO characters VALUES(?, ?, ?, ?, ?, ?, ?, ?)", team->Id(),
                       account.id, team->Name().get(), team->team.deletedTime, points.level, points.jobLevel,
                       points.tower, row);
    }
    write(account.states, account.id, 0, all);
    for (auto& [teamId, states] : account.ofCharacters) write(states, account.id, teamId, all);
}

void Accounts::write(States& states, uint64_t account, uint64_t teamId, bool all) {
    // If the last attempt has failed, states that were removed then may still be there.
    if (all) database_->run("DELETE FROM states WHERE account = ? AND character = ?", account, teamId);
    states.save(all, States::into(*database_, account, teamId));
}

void Accounts::write(const Test& isDue, bool waits) {
    isUrgent_ = false;
    if (!database_ && !hasFailed_) return;
    const bool hadFailed = std::exchange(hasFailed_, true);
    try {
        const bool isDamaged = database().isDamaged(), all = hadFailed || isDamaged;
        if (isDamaged) mend("it is damaged", false);
        if (all) {
            database_->rollback();
            for (const Change& each : unsaved_) each(*database_);
        }
        for (const auto& [id, account] : used_) {
            if (all || isDue(*account)) write(*account, all);
        }
        GivenIds::in(shared_);
        write(shared_, 0, 0, all);
        database_->commit();
        unsaved_.clear();
        if (waits) database_->sync();
        hasFailed_ = false;
        if (hadFailed) Logger::Info("All is saved again");
    } catch (const std::exception& e) {
        if (!hadFailed)
            Logger::Exception(e, "What has changed is not saved. That is tried again each second");
        if (database_) database_->rollback();
    }
}

void Accounts::save() {
    const bool hadFailed = hasFailed_;
    write([](const Account&) { return true; }, true);
    if (hadFailed && hasFailed_) Logger::Error("What has changed is still not saved");
}

void Accounts::saveChanges() {
    write([](const Account& account) { return account.hasChanged; }, true);
}

// Saves accounts that have changed. In each frame it also checks a few of the others, so that changes nobody
// has reported are found. With many accounts in use the round is shorter, so that those that nobody needs any
// more are released sooner.
void Accounts::update() {
    constexpr uint64_t framesToNextTry = 30;
    const uint64_t framesOfRound = used_.size() < many ? 300 : 30;
    ++frame_;
    const auto hasItsTurn = [&](const Account& account) {
        return (account.id + frame_) % framesOfRound == 0;
    };
    const auto isDue = [&](const Account& account) { return account.hasChanged || hasItsTurn(account); };
    const bool isAnyDue = isUrgent_ || hasFailed_ || frame_ % framesOfRound == 0 ||
                          std::ranges::any_of(used_, [&](const auto& each) { return isDue(*each.second); });
    if (!isAnyDue || (hasFailed_ && frame_ % framesToNextTry != 0)) return;
    write(isDue, isUrgent_ || hasFailed_); // what has failed may have been urgent
    if (!hasFailed_) rest(hasItsTurn);
}

void Accounts::saveAndRest() {
    save();
    if (!hasFailed_) rest([](const Account&) { return true; });
}

// Drops unsaved states of accounts that have not come back for a day, or for less when there are many: a
// program could make new accounts for weeks, and then sign in with all of them.
void Accounts::forgetLongGone() {
    constexpr double hour = 3600, day = 24 * hour;
    constexpr std::size_t most = 10'000;
    const double now = FrameLoop::realTime();
    const auto forget = [&](double longest) {
        std::erase_if(rested_, [=](const auto& each) { return each.second.since + longest < now; });
    };
    if (now >= lookedAtRested_ + hour) {
        lookedAtRested_ = now;
        forget(day);
    }
    for (double longest = day; rested_.size() > most && longest > 1; longest /= 2) forget(longest);
}

// Releases accounts that nobody uses any more, once they are saved.
void Accounts::rest(const Test& isDue) {
    forgetLongGone();
    shared_.rest();
    const auto isUsed = [this](const std::shared_ptr<Account>& account) {
        const bool isAwaited =
            !account->isKept && FrameLoop::realTime() < account->awaitedUntil && used_.size() < many;
        if (account->player || account->isExpected() || isAwaited) return true;
        const auto isHeld = [](const auto& each) { return each.use_count() > 1; }; // by somebody else
        return isHeld(account) || std::ranges::any_of(account->teams, isHeld);
    };
    std::erase_if(used_, [&](const auto& entry) {
        const auto& [id, account] = entry;
        if (!isDue(*account)) return false;
        account->states.rest();
        for (auto& [teamId, states] : account->ofCharacters) states.rest();
        if (isUsed(account)) return false;
        for (const auto& team : account->teams) rows_.erase(team->Id());
        account->teams.clear();
        account->states.forgetSaved();
        for (auto& [teamId, states] : account->ofCharacters) states.forgetSaved();
        std::erase_if(account->ofCharacters, [](const auto& each) { return each.second.empty(); });
        if (account->isKept && (!account->states.empty() || !account->ofCharacters.empty()))
            rested_[id] = {account, FrameLoop::realTime()};
        return true;
    });
}

} // namespace game
