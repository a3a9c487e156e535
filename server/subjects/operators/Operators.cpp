/*
 * Puts into force what operators write into operators.json while the server runs: whom it bars or
 * silences, who is a game master, what is announced and sent, and to whom the server is closed.
 * The chore look reads the file when its time of saving has changed; read checks and trims it, and
 * the helpers then carry it to players, accounts, notices and letters. The results stay in one
 * shared Orderly, which the functions of Operators ask. Times are compared whenever somebody asks,
 * so a ban ends without a new file.
 */
#include "server/subjects/operators/Operators.h"

#include <algorithm>
#include <filesystem>
#include <limits>

#include "core/json/JsonMembers.h"
#include "core/json/JsonSerialize.h"
#include "core/json/UnknownKeys.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf8.h"
#include "core/time/DateTimeText.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileUtil.h"
#include "engine/loop/FrameLoop.h"
#include "messages/system/Notices.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/FormerNames.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/operators/Letters.h"
#include "server/subjects/operators/Managers.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// --- The file ---

struct Named {
    Text name, until;
    JSON_MEMBERS(name, until)
};

struct Master { // both, since a name may be another player's tomorrow, and a number after an older copy
    Text name;
    uint64_t account = 0;
    JSON_MEMBERS(name, account)
};

struct Spoken {
    Text text;
    uint32_t everyMinutes = 0;
    JSON_MEMBERS(text, everyMinutes)

    bool operator==(const Spoken&) const = default;
};

struct Orders {
    std::string closedTo;
    std::vector<Spoken> notices;
    std::vector<Named> barred, silenced;
    std::vector<OperatorsLetter> letters;
    std::vector<Master> masters;
    JSON_MEMBERS(closedTo, notices, barred, silenced, letters, masters)
};

// Gives 0 for a ban without end and throws when the text is no time. read calls it for each entry,
// so a bad time is found with the file and not when somebody is checked against it.
uint32_t endOf(const Named& each) {
    if (each.until.empty()) return 0;
    const auto time = parseDateTime(each.until.get(), DateTimeKind::Local);
    // In 2026-02-01 the first separator is at index 4, in 02.03.2026 at index 2. A text without
    // one fails as well.
    const bool beginsWithYear = each.until->find_first_of("-/.") == 4; // else 02.03. might be either month
    if (!time || !beginsWithYear)
        throw FormatException(format("\"{0}\" is no time such as 2026-02-01 12:00", each.until));
    constexpr uint32_t latest = std::numeric_limits<uint32_t>::max(); // in 2106
    // A later year would not fit into 32 bits, so it is cut to the latest time that does.
    return TimeUtil::ToUSec(std::min(*time, TimeUtil::FromUSec(latest)));
}

bool isInForce(const Named& each) {
    const uint32_t end = endOf(each);
    return end == 0 || TimeUtil::GetCurrentUSec() < end;
}

std::string summaryOf(const Orders& orders) {
    const std::string open = orders.closedTo.empty() ? "open to all" : "closed to " + orders.closedTo;
    return format("{0}, notices: {1}, letters: {2}, barred: {3}, silenced: {4}", open, orders.notices.size(),
                  orders.letters.size(), std::ranges::count_if(orders.barred, isInForce),
                  std::ranges::count_if(orders.silenced, isInForce));
}

// A blank beside a name is none of its letters. Blanks alone stay nobody's name: a letter without one is for
// all.
void trimName(Text& name) {
    const std::string trimmed(trim(name.get()));
    if (!trimmed.empty()) name = trimmed;
}
void trimNames(Orders& orders) {
    for (auto* const list : {&orders.barred, &orders.silenced}) {
        for (Named& each : *list) trimName(each.name);
    }
    for (OperatorsLetter& letter : orders.letters) trimName(letter.to);
    for (Master& each : orders.masters) trimName(each.name);
}

// Throws for faults in what decides who may come in or speak: then none of the file counts. Faults
// in letters, unknown keys and a wrong encoding elsewhere are logged and cost only the letters or
// notices, while the bans still come into force.
Orders read(const fs::path& file) {
    const std::string text = FileUtil::readText(file);
    auto orders = JsonSerialize::parseJson<Orders>(text);
    if (!orders) return {};
    const std::string& closed = orders->closedTo;
    if (!closed.empty() && closed != "newcomers" && closed != "all")
        throw FormatException(format("It can be closed to \"newcomers\" or \"all\", not to \"{0}\"", closed));
    for (const auto* const list : {&orders->barred, &orders->silenced}) {
        // Called only for what it throws; the times themselves are worked out again when needed.
        std::ranges::for_each(*list, endOf);
        const auto isReadable = [](const Named& each) { return isUtf8(each.name.get()); };
        if (!std::ranges::all_of(*list, isReadable)) // else whoever is meant would be free
            throw FormatException("The names of whom it bars or silences are not in UTF-8");
    }
    trimNames(*orders);
    OperatorsLetters::keepSound(orders->letters);
    // A sample with one entry in each list, so that the keys of the nested objects are in it too
    // when unknownKeys compares the text with it.
    Orders full;
    full.notices.emplace_back();
    full.letters.emplace_back().gifts.emplace_back();
    full.masters.emplace_back();
    full.barred.emplace_back();
    full.silenced.emplace_back();
    const std::string unknown = unknownKeys(text, full);
    if (!unknown.empty()) { // a letter to one, "name" for "to", would bring its gifts to all
        Logger::Error("The operators' file says what does not count, and its letters wait:" + unknown);
        orders->letters = {};
    }
    if (!isUtf8(text)) { // a letter comes only once
        Logger::Error("The operators' file is not in UTF-8: its notices and letters wait until it is");
        orders->notices = {};
        orders->letters = {};
    }
    // *orders is no local variable by itself, so without the move the return would copy all lists.
    return std::move(*orders);
}

// --- While the server runs ---

struct Orderly {
    Orders orders;
    // All characters of the barred accounts, each with the entry that bars it. The entry is kept
    // for its time, which barredCharacters checks at each call.
    std::vector<std::pair<uint64_t, Named>> barred; // characters
    // When the file was saved that look tried last, even if it could not be read. The default
    // value stands for no file.
    fs::file_time_type savedAt;
    bool isRead = false;                           // since the start, also when there was none
    double lookedAt = -1;                          // FrameLoop::realTime, which begins at 0
    std::vector<std::shared_ptr<Account>> masters; // they stay so while they are away
    // What clients have been told, each with the order it came from, by which tellNotices sees
    // whether it is still wanted.
    std::vector<std::pair<Spoken, std::shared_ptr<NoticeInfoScheme>>> notices;
    // The highest uid so far. The next is one more or the present time, whichever is larger: two
    // new notices in second 1000 get 1000 and 1001.
    uint64_t lastNotice = 0;
};
const SharedState<Orderly> states("operators");

// The end of a notice that comes again and again is put off while it is in the file. Who is away when it is
// withdrawn does not hear of that: his client shows it until its end.
uint32_t endOf(const NoticeInfoScheme& notice) {
    constexpr uint32_t spare = 10; // minutes
    // A notice that comes every 60 minutes ends 70 minutes from now, one that comes once 10
    // minutes from now.
    return TimeUtil::GetCurrentUSec() + (notice.repeatTerm + spare) * 60;
}

std::shared_ptr<NoticeInfoScheme> noticeOf(const Spoken& spoken, uint64_t uid) {
    constexpr uint32_t lead = 5; // seconds: by the clocks of all clients it has begun
    constexpr uint32_t year = 365 * 24 * 60;
    const auto notice = std::make_shared<NoticeInfoScheme>();
    notice->uid = uid;
    notice->type = NoticeType::DirectMsg;
    notice->title = spoken.text;
    notice->startTime = TimeUtil::GetCurrentUSec() - lead;
    notice->repeatCount = 1;
    // The limit also keeps endOf within 32 bits, where it turns the minutes into seconds.
    notice->repeatTerm = std::min(spoken.everyMinutes, year);
    // Has to follow repeatTerm, from which endOf works it out.
    notice->endTime = endOf(*notice);
    return notice;
}

// Warns of names that nobody has. Else whoever misspells a name takes him for barred, or for one who has the
// letter.
void nameStrangers(GameServer& server, const Orders& orders) {
    std::vector<Text> names;
    for (const auto* const list : {&orders.barred, &orders.silenced}) {
        for (const Named& each : *list) names.push_back(each.name);
    }
    for (const OperatorsLetter& letter : orders.letters) {
        if (!letter.to.empty()) names.push_back(letter.to);
    }
    for (const Text& name : names) {
        if (server.accounts.character(name)) continue;
        // This only tells the operators. banOf compares with present names, so an entry with a
        // former name does not bar its owner until the file has the new one.
        const auto renamed = whoWasCalled(server, name.get());
        Logger::Warning(
            renamed ? format("The operators' file names {0}, who is called {1} now", name, renamed->Name())
                    : format("The operators' file names {0}, whom nobody plays", name));
    }
}

void findBarred(GameServer& server, Orderly& state) {
    // Has to be asked before the list is cleared, else nobody who is barred no longer would be
    // found and brought back to the ranking.
    const std::vector<uint64_t> before = Operators::barredCharacters(server);
    state.barred.clear();
    for (const Named& each : state.orders.barred) {
        const auto named = server.accounts.character(each.name);
        if (!named) continue;
        // One name bars the whole account: its owner's other characters are entered with the same
        // order and the same end.
        for (const auto& team : server.accounts.ownerOf(named->Id())->teams)
            state.barred.emplace_back(team->Id(), each);
    }
    const std::vector<uint64_t> now = Operators::barredCharacters(server);
    for (const uint64_t id : now) WeeklyRanking::setAside(server, id);
    for (const uint64_t id : before) { // whose time was not over
        if (std::ranges::count(now, id) == 0) WeeklyRanking::bringBack(server, id);
    }
}

void nameMasters(GameServer& server, Orderly& state) {
    // All whom the file named before lose their rights first, and those it still names get them
    // back below. So whoever is left out now is no game master any more, while accounts that were
    // not named by the file are not touched here.
    for (const auto& account : std::exchange(state.masters, {})) managers.of(*account) = false;
    for (const Master& each : state.orders.masters) {
        const auto account = server.accounts.find(each.account);
        const auto isIt = [&](const auto& team) { return team->Name() == each.name; };
        if (account && std::ranges::any_of(account->teams, isIt)) {
            managers.of(*account) = true;
            state.masters.push_back(account);
        } else {
            Logger::Warning(format("Account {0} has no character {1}, so nobody there is a game master",
                                   each.account, each.name));
        }
    }
}

void tellNotices(GameServer& server, Orderly& state) {
    const auto& wanted = state.orders.notices;
    // A notice with another text or another interval is no longer equal to its order. It is
    // withdrawn here and sent below as a new one with a new uid; those that are unchanged stay as
    // they are.
    std::erase_if(state.notices, [&](const auto& each) {
        if (std::ranges::count(wanted, each.first)) return false;
        NetMsg::Notice_DeleteMsg news;
        news.uid = each.second->uid;
        tellAll(server, news);
        return true;
    });
    for (const Spoken& spoken : wanted) {
        const auto isIt = [&](const auto& each) { return each.first == spoken; };
        if (std::ranges::any_of(state.notices, isIt)) continue;
        // By the time: clients may still have one from before a restart.
        state.lastNotice = std::max<uint64_t>(state.lastNotice + 1, TimeUtil::GetCurrentUSec());
        NetMsg::Notice_DirectMsg news;
        news.noticeInfo = noticeOf(spoken, state.lastNotice);
        // The list keeps the very object that was sent, so the end that renewNotices puts off is
        // also in what Operators::notices returns.
        state.notices.emplace_back(spoken, news.noticeInfo);
        tellAll(server, news);
    }
}

// Half-way between its times: clients drop one that waits behind another when they hear of it again.
bool isBetweenTimes(const NoticeInfoScheme& notice) {
    const uint32_t step = notice.repeatTerm * 60;
    // With 10 minutes between its times step is 600, and this holds from second 300 to 599 of each
    // round. One without repetition has step 0: it is never renewed, and the division is not
    // reached.
    return step != 0 && (TimeUtil::GetCurrentUSec() - notice.startTime) % step >= step / 2;
}

void renewNotices(GameServer& server, const Orderly& state) {
    constexpr uint32_t often = 5 * 60; // seconds
    for (const auto& [spoken, notice] : state.notices) {
        // look comes here about once a second. A notice is sent again only when its end can be put
        // off by at least 5 minutes, so clients do not hear of it every second of the second half.
        if (!isBetweenTimes(*notice) || notice->endTime + often > endOf(*notice)) continue;
        notice->endTime = endOf(*notice);
        NetMsg::Notice_DirectMsg news;
        news.noticeInfo = notice;
        tellAll(server, news);
    }
}

void throwOutBarred(GameServer& server) {
    for (const auto& [id, player] : server.players) {
        if (!player->isPlaying || !player->account || !Operators::fromGame(server, *player->account).isSet)
            continue;
        if (player->team) Logger::Info("{0} is barred and has to leave", player->team->Name());
        // The reason has to be sent before the connection is closed.
        player->push(*refusal(nullptr, "signin.barred"));
        player->connection.Close();
    }
}

void look(GameServer& server) {
    if (server.folder.empty()) return;
    Orderly& state = states.of(server);
    // lookedAt begins at -1, so the first look happens even at time 0; after that there is at most
    // one a second.
    if (FrameLoop::realTime() < state.lookedAt + 1) return;
    state.lookedAt = FrameLoop::realTime();
    // Before the file is looked at, since most looks end below with an unchanged file, and notices
    // have to be renewed then too.
    renewNotices(server, state);
    const fs::path file = server.folder / "operators.json";
    std::error_code none;
    const auto found = fs::last_write_time(file, none);
    // When the file is deleted this differs from the time kept, and empty orders replace the old
    // ones. A server that starts without a file finds equal values and returns below.
    const auto savedAt = none ? fs::file_time_type() : found;
    // Set here as well, because a start without a file returns before the end of this function. A
    // faulty file that appears later then leaves the server as open as it was.
    if (none) state.isRead = true;
    if (state.savedAt == savedAt) return;
    // Noted before the reading, so a faulty file is reported once and not again each second until
    // it is saved anew.
    state.savedAt = savedAt;
    try {
        // When read throws, nothing is assigned, and the former orders stay whole.
        state.orders = none ? Orders() : read(file);
        Logger::Info("The operators' file is in force: " + summaryOf(state.orders));
    } catch (const std::exception& e) { // they have written it: no line of this program tells them more
        if (!state.isRead) state.orders.closedTo = "all"; // else a restart lets in whoever is barred
        return Logger::Error(
            format("The operators' file cannot be read, and {0}: {1}",
                   state.isRead ? "what it said before stays in force" : "nobody comes in until it is mended",
                   e.what()));
    }
    state.isRead = true;
    nameStrangers(server, state.orders);
    nameMasters(server, state);
    tellNotices(server, state);
    OperatorsLetters::post(server, state.orders.letters);
    // Goes by the names in the new orders and does not need the list that findBarred makes after
    // it.
    throwOutBarred(server);
    findBarred(server, state);
}
const Chore watch(look);

// An account is banned when one of its characters has the name, in whatever case. Entries that are
// over are passed by, so a later one for the same name still counts; of several in force the first
// gives the end, 0 for none.
Operators::Ban banOf(const std::vector<Named>& list, const Account& account) {
    for (const Named& each : list) {
        const auto isHis = [&](const auto& team) {
            return equalsIgnoreCase(team->Name().get(), each.name.get());
        };
        if (std::ranges::any_of(account.teams, isHis) && isInForce(each)) return {true, endOf(each)};
    }
    return {};
}

bool isManager(Account& account) {
    return isForDevelopers || managers.of(account);
}

} // namespace

Operators::Ban Operators::fromGame(GameServer& server, const Account& account) {
    return banOf(states.of(server).orders.barred, account);
}
Operators::Ban Operators::fromChat(GameServer& server, const Account& account) {
    return banOf(states.of(server).orders.silenced, account);
}
// An entry that is over drops out here by itself, though it stays in the list until the file is
// read again.
std::vector<uint64_t> Operators::barredCharacters(GameServer& server) {
    std::vector<uint64_t> all;
    for (const auto& [id, order] : states.of(server).barred) {
        if (isInForce(order)) all.push_back(id);
    }
    return all;
}

// Compares with the names in the file alone, so a name that no character has at present counts
// too.
bool Operators::bansName(GameServer& server, const Text& name) {
    const auto isIt = [&](const Named& each) {
        return equalsIgnoreCase(each.name.get(), name.get()) && isInForce(each);
    };
    const Orders& orders = states.of(server).orders;
    return std::ranges::any_of(orders.barred, isIt) || std::ranges::any_of(orders.silenced, isIt);
}

void Operators::needVoice(const Player& player) {
    const Ban ban = fromChat(player.server, *player.account);
    // The end goes into the text of the exception; it is 0 for whoever is silenced without end.
    if (ban.isSet) throw InvalidOperationException(format("chatlock.1.{0}", ban.until));
}
bool Operators::keepOut(GameServer& server, Account& account) {
    return states.of(server).orders.closedTo == "all" && !isManager(account);
}
const char* Operators::whyKeptOut(GameServer& server, Account& account) {
    // Asked first, so a game master who is barred is refused too: only the closing of the server
    // makes an exception for them.
    if (fromGame(server, account).isSet) return "signin.barred";
    return keepOut(server, account) ? "signin.closed" : nullptr;
}
// Holds for "newcomers" and for "all", while keepOut heeds only "all".
bool Operators::keepFromBeginning(GameServer& server, Account& account) {
    return !states.of(server).orders.closedTo.empty() && !isManager(account);
}

std::vector<std::shared_ptr<NoticeInfoScheme>> Operators::notices(GameServer& server) {
    std::vector<std::shared_ptr<NoticeInfoScheme>> all;
    for (const auto& [spoken, notice] : states.of(server).notices) all.push_back(notice);
    return all;
}

} // namespace game
