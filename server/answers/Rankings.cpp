// Who is the best at what, where somebody is, and who behaves badly.
#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/ChatText.h"
#include "core/text/Format.h"
#include "messages/character/Profile.h"
#include "messages/character/Rankings.h"
#include "messages/datastore/Reports.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/running/ServerLog.h"
#include "server/subjects/contests/Rankings.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/operators/Managers.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Rankings ---

void getRanking(Player& player, const Rank_GetInfo& request, Rank_GetInfo::Result& reply) {
    constexpr std::size_t most = 100;
    WeeklyRanking::Ranks ranks = Rankings::best(player.server, request.rankType);
    if (const auto own = Rankings::find(player.server, request.rankType, player.team->Id())) {
        reply.myRanking = own->ranking;
        reply.myRankPoint = own->rankPoint;
    }
    if (ranks.size() > most) ranks.edit().resize(most);
    reply.topRanks = std::move(ranks);
}

// --- Places ---

void getLocation(Player& player, const GetPlayerLocation& request, GetPlayerLocation::Result& reply) {
    reply.teamId = request.teamId;
    reply.channel = -1;
    const Player* const other = player.server.findPlayer(request.teamId);
    if (!other || other->team->blockUserInfo.isBlock(player.team->Id())) return;
    reply.connected = true;
    reply.fieldId = other->fieldId;
    if (other->inOpenField()) reply.channel = static_cast<int32_t>(other->room);
}

// --- Reports ---

const CharacterState<Pace> reportPace("reportpace");

// Tells the operators, who read it in the log. Whoever sends it is the reporter, whatever it says.
void reportBadUser(Player& player, const BadUserReport& request) {
    constexpr std::size_t longest = 2000;
    const auto bad = SampleGuilds::character(player.server, request.badUserId);
    require(bad && request.badUserId != player.team->Id(), "character.notfound");
    require(!request.desc.empty() && request.desc->size() <= longest, "report.invalid");
    require(reportPace.of(player).allows(1, 10), "report.toooften");
    Logger::Info(format("{0} has reported {1}: {2}", player.team->Name(), bad->Name(),
                        ChatText::plain(request.desc.get())),
                 player.connection.sessionIdx());
    player.push(*refusal(nullptr, "report.taken")); // without a tracker clients say nothing
}

// Clients open the console for game masters alone: anybody else has changed his.
void reportConsole(Player& player, const GMConsoleUseReport&) {
    if (!mayCheat(player))
        ServerLog::tellAsked(format("{0} has opened the console, and is no game master", player.team->Name()),
                             player.connection.sessionIdx());
}

const Answers rankings(getRanking, getLocation, reportBadUser, reportConsole);

} // namespace
} // namespace game
