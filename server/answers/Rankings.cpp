// Who is the best at what, where somebody is, and who behaves badly.
#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/ChatText.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "messages/character/Profile.h"
#include "messages/datastore/Reports.h"
#include "messages/moba/Rankings.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/Rankings.h"
#include "server/subjects/operators/BadPlayers.h"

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

// --- Reports, for whoever keeps order ---

// Whoever sends it is the reporter, whatever it says.
void reportBadUser(Player& player, const BadUserReport& request) {
    constexpr std::size_t longest = 2000, most = 1000;
    constexpr int mostOfOne = 20;
    constexpr uint32_t pause = 10; // seconds between two of the same player
    const uint64_t own = player.team->Id();
    const auto bad = player.server.accounts.character(request.badUserId);
    require(bad && request.badUserId != own, "character.notfound");
    require(!request.desc.empty() && request.desc->size() <= longest, "report.invalid");
    auto& reports = badPlayers.of(player).reports.edit();
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const auto isOwn = [=](const auto& each) { return each->reporterId == own; };
    require(std::ranges::none_of(reports,
                                 [&](const auto& each) { return isOwn(each) && now < each->time + pause; }),
            "report.toooften");
    // Each reporter can have only a few entries. Otherwise he could drown what others have reported about
    // him.
    if (std::ranges::count_if(reports, isOwn) >= mostOfOne)
        reports.erase(std::ranges::find_if(reports, isOwn));
    if (reports.size() >= most) { // a program writes those of beginners without end
        const auto isOfBeginner = [&](const auto& each) {
            const auto reporter = player.server.accounts.character(each->reporterId);
            return !reporter || isBeginner(*reporter);
        };
        const auto worst = std::ranges::find_if(reports, isOfBeginner);
        reports.erase(worst == reports.end() ? reports.begin() : worst);
    }
    const auto report = std::make_shared<BadPlayers::Report>();
    report->reporterId = own;
    report->badUserId = request.badUserId;
    report->time = now;
    report->desc = request.desc;
    reports.push_back(report);
    Logger::Info(format("{0} has reported {1}: {2}", player.team->Name(), bad->Name(),
                        ChatText::plain(report->desc.get())),
                 player.connection.sessionIdx());
}

const Answers rankings(getRanking, getLocation, reportBadUser);

} // namespace
} // namespace game
