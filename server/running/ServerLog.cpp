/*
 * Rations log lines by the minute, so that busy clients do not crowd out the rest. printLine asks
 * hasRoom, which charges a line to its client or account and, for clients, to a shared total as
 * well. tellRequests renews the table of known accounts, empties the list of received requests and
 * logs them through tellAsked, whose thread-local flag picks the separate counters for what is
 * asked.
 */
#include "server/running/ServerLog.h"

#include <chrono>
#include <string>
#include <typeindex>
#include <unordered_set>
#include <utility>

#include "core/generic/Type.h"
#include "core/text/Format.h"
#include "messages/achievements/ContentsLocks.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/BattleStatusTime.h"
#include "messages/battle/FighterModes.h"
#include "messages/battle/Movement.h"
#include "messages/chat/Mailbox.h"
#include "messages/events/EventNotices.h"
#include "messages/events/StoreLocks.h"
#include "messages/login/Ping.h"
#include "messages/login/TimeSync.h"
#include "messages/skills/SelectSkill.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/Beginners.h"

namespace game {

std::mutex ServerLog::lock_;
std::map<uint32_t, uint64_t> ServerLog::known_;

static thread_local bool tellsAsked = false; // by the line that is being logged

bool ServerLog::hasRoom(uint32_t sessionIdx, int32_t level, std::size_t length, bool& isLast) {
    using namespace std::chrono;
    const std::lock_guard guard(lock_);
    const int64_t now = duration_cast<minutes>(steady_clock::now().time_since_epoch()).count();
    // The first line of a new minute clears both sets of counters. The steady clock keeps this
    // going when the device's clock is set.
    if (std::exchange(minute_, now) != now) asked_ = others_ = {};
    Written& all = tellsAsked ? asked_ : others_;
    const auto known = known_.find(sessionIdx);
    int32_t& ofClients = known == known_.end() ? all.ofStrangers : all.ofKnown;
    // Known clients and strangers fill separate totals, so strangers who have used up theirs do
    // not silence the others.
    if (sessionIdx != 0 && ofClients >= mostOfClients) return false;
    const bool isOwnError = sessionIdx == 0 && level >= Logger::levelError;
    int32_t& written = known == known_.end() ? all.lines[isOwnError ? UINT32_MAX : sessionIdx]
                                             : all.linesOfKnown[known->second];
    const int32_t most = sessionIdx == 0 ? mostOfOthers : tellsAsked ? mostAsked : mostOfClient;
    if (written >= most) return false;
    constexpr std::size_t usual = 100; // bytes. What players report of each other may be twenty times as long
    // A client's line of 250 bytes costs 1 + 2 = 3.
    const int32_t lines = sessionIdx == 0 ? 1 : 1 + static_cast<int32_t>(length / usual);
    // The line that reaches the limit is still written whole: 3 more on 298 make 301, and isLast
    // lets printLine add its closing notice, which is not counted. The next line is refused.
    isLast = (written += lines) >= most;
    if (sessionIdx != 0) isLast |= (ofClients += lines) >= mostOfClients;
    return true;
}

void ServerLog::printLine(std::string_view prefix, std::string_view str, int32_t level, uint32_t sessionIdx) {
    bool isLast = false;
    if (!hasRoom(sessionIdx, level, str.size(), isLast)) return;
    ProgramLog::printLine(prefix, str, level, sessionIdx);
    if (isLast)
        ProgramLog::printLine(prefix, "There is more of this than the log has room for in a minute", level,
                              sessionIdx);
}

// --- What is asked ---

void ServerLog::tellAsked(std::string_view line, uint32_t sessionIdx) {
    // hasRoom sees this flag on the same thread only, so the line has to be printed before
    // Logger::Info returns. Lines of other threads keep their own counters.
    tellsAsked = true;
    Logger::Info(line, sessionIdx);
    tellsAsked = false;
}

// Whether a request is worth a line: what clients ask all the time, or by themselves in each field, tells
// nobody anything.
static bool isWorthALine(const NetMsgBase& request) {
    using namespace NetMsg;
    static const std::unordered_set<std::type_index> others{
        typeid(TimeSync),           typeid(Ping),
        typeid(MoveState),          typeid(NetMsg_CmdReq),
        typeid(SelectSkill),        typeid(SetMainTarget),
        typeid(GetStoreLockList),   typeid(GetContentsLockList),
        typeid(GetSpecialInfoList), typeid(BattleStatusTime),
        typeid(Mail_GetStatus),     typeid(AppPauseState)};
    return !others.contains(typeid(request));
}

static std::string nameOf(const GameServer& server, uint64_t connection) {
    const auto player = server.players.find(connection);
    const bool plays = player != server.players.end() && player->second->team;
    return plays ? player->second->team->Name().get() : format("connection {0}", connection);
}

void ServerLog::tellRequests(GameServer& server) {
    std::map<uint32_t, uint64_t> known;
    for (const auto& [id, player] : server.players) {
        if (player->account && hasPlayed(*player->account))
            known[player->connection.sessionIdx()] = player->account->id;
    }
    {
        // Replaced before the requests are logged, so that they are charged by the present
        // accounts. The map is built beforehand to hold the lock only briefly.
        const std::lock_guard guard(lock_);
        known_ = std::move(known);
    }
    // The exchange leaves the list empty, so no request is told twice.
    for (const auto& request : std::exchange(server.wire.received, {})) {
        if (!request->session || !isWorthALine(*request)) continue;
        tellAsked(
            format("{0}: {1}", nameOf(server, request->session->id()), Type::named(typeid(*request)).name),
            request->session->sessionIdx());
    }
}

} // namespace game
