// The ways of guilds to a castle: bids for a place, and the queue to its battle.
#include "server/subjects/guilds/Castles.h"

#include <algorithm>
#include <map>
#include <utility>
#include <vector>

#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"

namespace game {
namespace {

using namespace NetMsg;

void subscribe(Player& player, const CastleState_Subscribe& request) {
    if (player.team) Siege::watch(player, request.subscribe);
}

// --- Bids ---

bool bidsElsewhere(GameServer& server, const Castle& castle, uint64_t guildId) {
    return std::ranges::any_of(castles.of(server).all, [&](const auto& each) {
        return each->castleId != castle.castleId && each->Find(guildId);
    });
}

// Changes the guild's sky lights, which pay for bids.
void changeFunds(GameServer& server, uint64_t guildId, int32_t change) {
    const auto guild = guilds.of(server).find(guildId);
    if (!guild) return;
    change > 0 ? guild->addSkylight(change) : guild->removeSkylight(-change);
    GuildLife::tellFunds(server, *guild);
}

// Tells those who bid for a guild that others have bid more. They can still raise the bid, and its master may
// be away for weeks.
void writeOfLostPlace(GameServer& server, uint64_t guildId, const std::string& castleId) {
    const auto guild = guilds.of(server).find(guildId);
    if (!guild) return;
    constexpr auto title = "<en>Others have bid more for the castle<ko>다른 길드가 성에 더 많이 입찰했습니다";
    for (const auto& member : guild->members) {
        if (member->isMember(GuildRights::lead) && server.accounts.isThere(member->teamId))
            Mailbox::send(server, Mailbox::write(member->teamId, MailType::Notice, title, "F/" + castleId));
    }
}

// Places or raises a bid. What the guild has bid there before counts towards it.
void bid(Player& player, const CastleBattleBid_Request& request, CastleBattleBid_Request::Result&) {
    GameServer& server = player.server;
    const Guild& guild = GuildLife::need(player, GuildRights::lead);
    Castle& castle = Siege::need(server, request.castleId.get());
    // As long as the last bids are not settled, a new one would be lost with them.
    const bool areSettled = TimeUtil::GetCurrentUSec() < castles.of(server).nextBids;
    require(Siege::now().phase == CastlePhase::Bid && areSettled, "castle.nobids");
    require(guild.castleOwned.empty(), "castle.owner");
    require(!bidsElsewhere(server, castle, guild.Id()), "castle.onebid");
    const int32_t least =
        std::max(castle.GetMinBidPrice(), Data::LoadedTable<GameParameters>().castleBattle.bidMinCost);
    const CastleBattleBid* const before = castle.Find(guild.Id());
    require(request.bid >= least, "castle.lowbid");
    require(std::ranges::count(castle.bids, request.bid, &CastleBattleBid::bid) == 0, "castle.samebid");
    // A bid can only be raised: otherwise a high one could keep the others out, and be lowered at the last
    // moment.
    require(!before || request.bid > before->bid, "castle.lowbid");
    const int64_t funds = int64_t{guild.info.skylight} + (before ? before->bid : 0);
    require(request.bid <= funds, "castle.poor");
    castle.AddBid(guild.Id(), request.bid, [&](uint64_t guildId, int32_t change) {
        changeFunds(server, guildId, change);
        if (guildId != guild.Id()) writeOfLostPlace(server, guildId, *castle.castleId);
    });
    Siege::tell(server);
}

// --- The queue ---

// Those who wait for a castle go there together.
struct Queued {
    std::string castleId;
    std::vector<uint64_t> teamIds;
    int64_t start = 0; // in game ticks
    bool isAnnounced = false;
    std::map<uint64_t, uint64_t> told{}; // by team ids: over which connection
};
struct SiegeQueue {
    std::vector<Queued> all;
};
const SharedState<SiegeQueue> queue("castlequeue");

bool leaveQueue(const Player& player) {
    std::size_t left = 0;
    for (Queued& each : queue.of(player).all) left += std::erase(each.teamIds, player.team->Id());
    return left > 0;
}

using Besiegers = std::vector<std::shared_ptr<Guild>>; // those that have a place there
bool isAmong(const Besiegers& besiegers, uint64_t teamId) {
    return std::ranges::any_of(besiegers, [=](const auto& guild) {
        const auto member = guild->findMember(teamId);
        return member && member->isMember(GuildMemberType::Member);
    });
}

// Whether a siege of this castle is going on or about to begin.
bool isHeld(GameServer& server, const std::string& castleId) {
    const auto& all = queue.of(server).all;
    return !server.playersOf(castleId, Siege::room).empty() ||
           std::ranges::count(all, castleId, &Queued::castleId) > 0;
}

void enter(Player& player, const CastleBattle_Enter& request, CastleBattle_Enter::Result& reply) {
    constexpr float seconds = 15;
    GuildLife::need(player);
    const bool fights = isAmong(Siege::guildsOf(player.server, *request.castleId), player.team->Id());
    require(Siege::now().phase == CastlePhase::Battle, "castle.closed");
    require(fights, "castle.notours");
    const bool mayBegin = Siege::isOpenFor(Siege::timeToBegin);
    require(mayBegin || isHeld(player.server, *request.castleId), "castle.toolate");
    require(player.inOpenField(), "travel.onlyfromfield");
    Tickets::need(player, *Data::FieldTable()->Get(request.castleId.get()));
    auto& all = queue.of(player).all;
    auto found = std::ranges::find_if(
        all, [&](const Queued& each) { return each.castleId == *request.castleId && !each.isAnnounced; });
    // Limits further sieges after the castle was won. Otherwise one player could call all others there each
    // minute.
    const bool isAnother = found == all.end() && Siege::isWon(player.server, *request.castleId);
    require(!isAnother || rewardsOfDay.of(player).take("siege", 3), "castle.enough");
    leaveQueue(player);
    if (found == all.end()) {
        all.push_back({*request.castleId, {}, GameTime::tickIn(seconds)});
        found = std::prev(all.end());
        Siege::callAgain(player.server, *request.castleId);
    }
    found->teamIds.push_back(player.team->Id());
    reply.reservationNumber = static_cast<int32_t>(found->teamIds.size());
}
void leave(Player& player, const CastleBattle_leave&, CastleBattle_leave::Result& reply) {
    reply.success = leaveQueue(player);
}

template <class Action>
void forAll(GameServer& server, const Queued& queued, Action action) {
    for (const uint64_t teamId : queued.teamIds) {
        if (Player* const player = server.findPlayer(teamId)) action(*player);
    }
}

// Tells those who wait that the siege begins. A player who has lost his connection is told when he is back in
// his field.
void announce(GameServer& server, Queued& queued) {
    CastleBattle_StartingNotify news;
    news.startTime = queued.start;
    forAll(server, queued, [&](Player& player) {
        if (!player.battle) return;
        uint64_t& told = queued.told[player.team->Id()];
        if (std::exchange(told, player.connection.id()) != player.connection.id()) player.push(news);
    });
}

// Sends a player to the siege. False if he cannot leave now, or is still on his way to his field: he is asked
// again later.
bool goesThere(Player& player, const std::string& castleId) {
    if (!player.inOpenField()) return true; // he has chosen something else meanwhile
    if (!WaysOut::areOpen(player)) return false;
    player.goTo(castleId, {}, Siege::room);
    player.pushWaiting();
    return true;
}

// Clients show that a player waits until they hear this.
void tellEndOfWait(Player& player) {
    CastleBattle_leave::Result left;
    left.success = true;
    player.push(left);
}

// Tells a player that he has missed the siege, because he was dead or in a fight all the time.
void tellMissed(Player& player) {
    tellEndOfWait(player);
    player.push(*refusal(nullptr, "castle.missed"));
}

// Sends everybody to the siege. Those who are held up follow as long as it goes on.
void begin(GameServer& server, Queued& queued) {
    constexpr float patience = 60; // seconds, with those who have lost the line
    const bool isPatient = GameTime::GetGameTick() < queued.start + GameTime::secToTicks(patience);
    const bool isOn = isPatient || !server.playersOf(queued.castleId, Siege::room).empty();
    std::erase_if(queued.teamIds, [&](uint64_t teamId) {
        Player* const player = server.findPlayer(teamId);
        if (!player) return !isPatient;
        if (isOn) return goesThere(*player, queued.castleId);
        tellMissed(*player);
        return true;
    });
}

void lead(GameServer& server) {
    auto& all = queue.of(server).all;
    if (all.empty()) return;
    constexpr float announced = 10; // seconds before
    const int64_t now = GameTime::GetGameTick();
    const bool isOver = Siege::now().phase != CastlePhase::Battle;
    for (Queued& each : all) {
        std::erase_if(each.teamIds, // who has left his guild has no side there
                      [&, besiegers = Siege::guildsOf(server, each.castleId)](uint64_t teamId) {
                          Player* const player = server.findPlayer(teamId);
                          if (!player || isAmong(besiegers, teamId)) return false;
                          tellEndOfWait(*player);
                          return true;
                      });
        if (isOver) {
            forAll(server, each, Siege::tellState);
        } else if (now >= each.start) {
            begin(server, each);
        } else if (now >= each.start - GameTime::secToTicks(announced)) {
            each.isAnnounced = true;
            announce(server, each);
        }
    }
    std::erase_if(all, [&](const Queued& each) { return isOver || each.teamIds.empty(); });
}
const Chore usher(lead, Chore::onceInSecond);

const Answers sieges(ContentLockType::Guild, subscribe, bid, enter);
const Answers wayOut(leave);

} // namespace

void Siege::begin(Player& player) {
    const bool waits = std::ranges::any_of(queue.of(player).all, [&](const Queued& each) {
        return std::ranges::count(each.teamIds, player.team->Id()) > 0;
    });
    if (!waits && now().phase == CastlePhase::Battle) tellEndOfWait(player);
}

} // namespace game
