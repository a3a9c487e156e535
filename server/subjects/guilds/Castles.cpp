/*
 * Runs the weekly round of castle sieges: guilds bid for places, fight, and then share the
 * market's taxes. The phase follows from the clock and the table of phases alone; `follow`
 * compares it with the phase and the `nextBids` that were stored, and settles what has changed
 * since. Who owns a castle is kept with the guild, and `need` copies it to the castle on each
 * access. The order of `guildsOf` is that of the places, on which taxes, reports and the calls to
 * battle depend. `take` changes the owner during a battle, and players hear of it by `tell` and
 * `tellState`.
 */
#include "server/subjects/guilds/Castles.h"

#include <algorithm>
#include <set>

#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/GuildParameters.h"
#include "messages/castle/CastleStateNotify.h"
#include "messages/system/ServerMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "records/base/SyncRows.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/store/Market.h"

namespace game {

using namespace NetMsg;

// The phase that was last seen and the time of the next bids are kept along with the castles, so
// that `follow` can tell what went by while the server was off.
void Castles::sync(ISynchronizer& s) {
    syncRows(s, "castles", all);
    s.syncenum("phase", phase);
    s.sync("nextBids", nextBids);
}

// --- The phases ---

static int32_t secondsOfWeek() {
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    return static_cast<int32_t>(day) * TimeUtil::Const_SecPerDay + seconds;
}

// Finds the phase that begins next; the present one is that before it in the table, and ends when
// the next begins. The table must therefore be in the order of the week.
Siege::Now Siege::now() {
    constexpr int32_t week = 7 * TimeUtil::Const_SecPerDay;
    const auto& phases = Data::LoadedTable<GameParameters>().castleBattle.phasesOfWeek;
    const uint32_t present = TimeUtil::GetCurrentUSec();
    // Without a table bids stay open, and their end moves along with the clock.
    if (phases.empty()) return {CastlePhase::Bid, present + week, present + week};
    const auto secondsTo = [since = secondsOfWeek()](const CastleBattlePhase& each) {
        // A phase that began earlier this week comes again in the next: on day 5, one of day 1 is
        // 1 - 5 + 7 = 3 days off. One that begins this very second gives 0 and is a full week off,
        // so it already counts as the present one.
        const int32_t seconds = each.GetSecsOfWeek() - since;
        return static_cast<uint32_t>(seconds > 0 ? seconds : seconds + week);
    };
    const auto next = std::ranges::min_element(phases, {}, secondsTo);
    Now now;
    // Before the first phase of the week, the last one of the week before still goes on.
    now.phase = next == phases.begin() ? phases.back().phase : std::prev(next)->phase;
    now.ends = present + secondsTo(*next);
    // Never more than a week, even if the table has no phase for bids. `follow` relies on this to
    // notice a wrong clock.
    uint32_t toBids = week;
    for (const CastleBattlePhase& each : phases) {
        if (each.phase == CastlePhase::Bid) toBids = std::min(toBids, secondsTo(each));
    }
    now.nextBids = present + toBids;
    return now;
}

// Whether the battle goes on for at least so many seconds. If it ends in 600, this is true for 600
// and false for 601.
bool Siege::isOpenFor(uint32_t seconds) {
    const Now siege = now();
    return siege.phase == CastlePhase::Battle && siege.ends >= TimeUtil::GetCurrentUSec() + seconds;
}

// --- Castles and guilds ---

static std::shared_ptr<Guild> ownerOf(GameServer& server, const std::string& castleId) {
    const auto& all = guilds.seenBy(server).all;
    const auto found =
        std::ranges::find_if(all, [&](const auto& each) { return each->castleOwned == castleId; });
    return found == all.end() ? nullptr : *found;
}

static bool isCastle(const std::string& id) {
    const FieldData* const field = Data::FieldTable()->Get(id);
    return field && field->type == BattleType::CastleBattle;
}

// Gets a castle ready for use, and makes its record when it is first asked for. Go through this
// rather than the list: only here are the owner and the bids brought up to date. The reference
// stays good when the list grows, since the list holds pointers.
Castle& Siege::need(GameServer& server, const std::string& castleId) {
    require(isCastle(castleId), "field.notfound");
    auto& all = castles.of(server).all;
    auto found = std::ranges::find_if(all, [&](const auto& each) { return each->castleId == castleId; });
    if (found == all.end()) {
        all.push_back(std::make_shared<Castle>());
        found = std::prev(all.end());
        (*found)->castleId = castleId;
        (*found)->bids = SampleGuilds::castleBids();
    }
    Castle& castle = **found;
    const auto isGone = [&](const CastleBattleBid& bid) { return !guilds.seenBy(server).find(bid.guildId); };
    // Bids of guilds that no longer exist have to go, because `guildsOf` adds the guild of each
    // bid without asking whether there is one.
    std::erase_if(castle.bids, isGone);
    const auto owner = ownerOf(server, castleId);
    castle.ownerId = owner ? owner->Id() : 0;
    return castle;
}

namespace {

struct Called {
    std::set<uint64_t> teamIds;    // who has heard that there is a siege
    std::set<std::string> castles; // that were won in it
};
const SharedState<Called> called("castlecalled");

// Which guilds have lost which castles since the last bids. Their places outlast a restart in the evening.
struct LostCastles {
    List<std::string> castles;
    List<uint64_t> guilds; // one for each of them
    void sync(ISynchronizer& s) {
        s.sync("castles", castles);
        s.sync("guilds", guilds);
    }
};
const SharedState<LostCastles> lostCastles("lostcastles");

} // namespace

// Who has lost it this evening may win it back, as all others may. It has no more places than before: the new
// owner has left one.
std::vector<std::shared_ptr<Guild>> Siege::guildsOf(GameServer& server, const std::string& castleId) {
    // The owner comes first, then the bidders in the order of their bids, then those who have lost
    // the castle. An owner who has also placed a bid is listed once.
    const Castle& castle = need(server, castleId);
    const Guilds& all = guilds.seenBy(server);
    std::vector<std::shared_ptr<Guild>> found;
    if (castle.ownerId != 0) found.push_back(all.find(castle.ownerId));
    for (const CastleBattleBid& bid : castle.bids) {
        if (bid.guildId != castle.ownerId) found.push_back(all.find(bid.guildId));
    }
    const LostCastles& lost = lostCastles.seenBy(server);
    // Losers only have a place while the battle lasts. When `share` pays the taxes in the phase of
    // bids, they are not among the guilds unless they have a bid of their own.
    if (lost.castles.empty() || now().phase != CastlePhase::Battle) return found;
    for (std::size_t i = 0; i < lost.castles.size(); ++i) {
        const auto guild = (*lost.castles)[i] == castleId ? all.find((*lost.guilds)[i]) : nullptr;
        // A castle may change hands several times in an evening. If A loses it to B and wins it
        // back, both are in the list of losers, but A is here already as the owner.
        if (guild && std::ranges::count(found, guild) == 0) found.push_back(guild);
    }
    return found;
}

bool Siege::isWon(GameServer& server, const std::string& castleId) {
    return called.of(server).castles.contains(castleId);
}

// Opens a castle that was won to another siege. Members of its guilds are taken from those who
// have been told, so `callBesiegers` calls them again within its next rounds. Does nothing for a
// castle that was not won.
void Siege::callAgain(GameServer& server, const std::string& castleId) {
    Called& all = called.of(server);
    if (all.castles.erase(castleId) == 0) return;
    for (const auto& guild : guildsOf(server, castleId)) {
        for (const auto& member : guild->members) all.teamIds.erase(member->teamId);
    }
}

void Siege::callAll(GameServer& server) {
    called.of(server).teamIds.clear();
}

void Siege::take(GameServer& server, const std::string& castleId, uint64_t guildId) {
    // Comes before all checks: the siege is over even when the castle stays with its owner, or the
    // winning guild is gone.
    called.of(server).castles.insert(castleId);
    const auto before = ownerOf(server, castleId), winner = guilds.of(server).find(guildId);
    if (!winner) return;
    if (before == winner) return GuildLife::report(server, *winner, GuildNewsType::CastleKeep, 0, castleId);
    if (before) {
        // Both lists must grow together, as `guildsOf` pairs them by their index.
        lostCastles.of(server).castles.edit().push_back(castleId);
        lostCastles.of(server).guilds.edit().push_back(before->Id());
        before->castleOwned = {};
        GuildLife::report(server, *before, GuildNewsType::CastleLost, 0, castleId);
    }
    winner->castleOwned = castleId;
    GuildLife::report(server, *winner, GuildNewsType::CastleAcquire, 0, castleId);
    tell(server);
    // Members of both guilds are told even if they are not watching; `tell` only reaches those who
    // are.
    for (const auto& guild : {before, winner}) { // its store comes and goes
        if (!guild) continue;
        for (const auto& member : guild->members) {
            if (Player* const player = server.findPlayer(member->teamId)) tellState(*player);
        }
    }
}

// --- What players see ---

// The market's tax: crystals for the guilds of a castle, by their places.
static std::vector<int64_t> taxesOf(int64_t turnover) {
    // Each place has a rate, and may have a minimum. With a rate of 0.5 and a minimum of 800, a
    // turnover of 1000 gives 800 instead of 500, and one of 2000 gives 1000. The minimum is due
    // even if nothing was sold.
    const GuildParameters& rules = GuildLife::rules();
    std::vector<int64_t> taxes;
    for (std::size_t i = 0; i < rules.taxRates_exchange.size(); ++i) {
        const auto share = toInteger<int64_t>(rules.taxRates_exchange[i] * static_cast<float>(turnover));
        taxes.push_back(i < rules.tax_minimums.size() ? std::max<int64_t>(share, rules.tax_minimums[i])
                                                      : share);
    }
    return taxes;
}

static std::shared_ptr<CastleStateNotify::Info> stateOf(GameServer& server, const FieldData& field) {
    const Castle& castle = Siege::need(server, field.id);
    auto state = std::make_shared<CastleStateNotify::Info>();
    state->castleId = castle.castleId;
    for (const auto& guild : Siege::guildsOf(server, field.id)) {
        auto line = std::make_shared<CastleBattleBidDetail>();
        line->guildInfo = guild->GetSimpleInfo();
        const CastleBattleBid* const bid = castle.Find(guild->Id());
        // Owners may hold their place without a bid, and so do those who have just lost the
        // castle; they are shown with 0.
        line->bid = bid ? bid->bid : 0;
        if (guild->Id() == castle.ownerId) state->ownerGuild = line->guildInfo;
        state->bidList.edit().push_back(std::move(line));
    }
    return state;
}

static CastleStateNotify stateOfAll(GameServer& server) {
    const Siege::Now now = Siege::now();
    CastleStateNotify state;
    state.phase = now.phase;
    state.phaseEndSec = now.ends;
    state.taxesOfLastWeek = taxesOf(marketTurnover.of(server).before);
    // Goes by the table of fields, not by the stored castles, so those for which nobody has asked
    // yet appear, too.
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type == BattleType::CastleBattle) state.castles.edit().push_back(stateOf(server, *field));
    }
    return state;
}

namespace {

struct Watching {
    std::set<uint64_t> teamIds;
};
const SharedState<Watching> watching("castlewatching");

} // namespace

void Siege::watch(Player& player, bool watches) {
    auto& teamIds = watching.of(player).teamIds;
    if (watches) {
        teamIds.insert(player.team->Id());
    } else {
        teamIds.erase(player.team->Id());
    }
    if (watches) tellState(player);
}
void Siege::tell(GameServer& server) {
    auto& teamIds = watching.of(server).teamIds;
    // Whoever has left is dropped first; the loop below uses each player without asking whether he
    // is there.
    std::erase_if(teamIds, [&](uint64_t teamId) { return !server.findPlayer(teamId); });
    if (teamIds.empty()) return;
    const CastleStateNotify state = stateOfAll(server);
    for (const uint64_t teamId : teamIds) server.findPlayer(teamId)->push(state);
}
void Siege::tellState(Player& player) {
    player.push(stateOfAll(player.server));
}

// --- From one phase to the next ---

namespace {

// Forgets castles that operators have removed from the game. Bids for them are paid back as long as there is
// time for others.
void forgetGone(GameServer& server) {
    for (const auto& guild : guilds.of(server).all) {
        if (!guild->castleOwned.empty() && !isCastle(guild->castleOwned))
            guilds.of(server).find(guild->Id())->castleOwned = {};
    }
    // The refund and the removal belong together: once the castle is gone, nothing tells what was
    // paid for it.
    std::erase_if(castles.of(server).all, [&](const auto& castle) {
        if (isCastle(*castle->castleId)) return false;
        for (const CastleBattleBid& bid : castle->bids) {
            if (const auto guild = guilds.of(server).find(bid.guildId)) guild->addSkylight(bid.bid);
        }
        return true;
    });
}

// After a battle: the guilds with a place at a castle get their shares of the market's taxes, and new bids
// begin.
void share(GameServer& server) {
    MarketTurnover& turnover = marketTurnover.of(server);
    // Must be worked out before the turnover moves on. With 1000 before and 3000 at present, this
    // round pays by 1000, and the next one by 3000.
    const std::vector<int64_t> taxes = taxesOf(turnover.before); // what players have read that they can win
    turnover.before = std::exchange(turnover.present, 0);
    for (const auto& castle : std::vector(castles.of(server).all)) {
        std::size_t place = 0;
        for (const auto& guild : Siege::guildsOf(server, *castle->castleId)) {
            // There are as many paid places as tax rates; guilds further down get nothing.
            if (place == taxes.size()) break;
            const auto share = static_cast<int32_t>(taxes[place]);
            guild->info.crystal += share;
            Logger::Info(format("The guild {0} has got {1} Crystal from the taxes, for its place at {2}",
                                guild->Name(), share, castle->castleId));
            GuildLife::report(server, *guild, GuildNewsType::CastleRewardAcquired, place++, {},
                              static_cast<int32_t>(RewardType::Crystal), share);
            GuildLife::tellFunds(server, *guild);
        }
        // Only after the payment, since the places come from the old bids. The owner keeps the
        // castle, and with it the first place of the next round.
        castle->bids = SampleGuilds::castleBids();
    }
}

// Those who have a place at a castle to which they can still go, and are in any field.
std::vector<Player*> besiegers(GameServer& server) {
    const bool mayBegin = Siege::isOpenFor(Siege::timeToBegin);
    std::vector<Player*> found;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type != BattleType::CastleBattle) continue;
        // When it is too late to begin a siege, only a castle where somebody is already fighting
        // can still be joined.
        if (!mayBegin && server.playersOf(field->id, Siege::room).empty()) continue;
        for (const auto& guild : Siege::guildsOf(server, field->id)) {
            for (const auto& member : guild->members) {
                Player* const player = server.findPlayer(member->teamId);
                if (player && player->battle && member->isMember(GuildMemberType::Member))
                    found.push_back(player);
            }
        }
    }
    // A player is in here once for each castle at which his guild has a place; `callBesiegers`
    // still tells him once.
    return found;
}

// Tells besiegers that the battle has begun. A player who signs in later is told in his first field.
void callBesiegers(GameServer& server) {
    const Siege::Now now = Siege::now();
    auto& teamIds = called.of(server).teamIds;
    // Outside the battle both sets are emptied, so the next one starts with nobody told and no
    // castle won.
    if (now.phase != CastlePhase::Battle) return void(called.of(server) = {});
    const auto news = std::make_shared<SeasonPhaseNotify>();
    news->contentType = ContentType::Battle_Castle;
    news->phase = static_cast<int32_t>(now.phase);
    news->phaseEndSec = now.ends;
    SystemMsgNotify call;
    call.msg = news;
    for (Player* const player : besiegers(server)) {
        if (teamIds.insert(player->team->Id()).second) player->push(call);
    }
}
const Chore calls(callBesiegers, Chore::onceInSecond);

// Tells the guilds that they have a place in the battle. Their leaders only know that they have placed a bid.
void reportPlaces(GameServer& server) {
    for (const auto& castle : std::vector(castles.of(server).all)) {
        for (const auto& guild : Siege::guildsOf(server, *castle->castleId))
            GuildLife::report(server, *guild, GuildNewsType::CastleBidSuccess, 0, *castle->castleId);
    }
}

// The server was off until it was too late for a siege, and nobody could fight for what he has paid. The
// places stay, as they bring taxes.
void payBack(GameServer& server) {
    for (const auto& castle : castles.of(server).all) {
        for (CastleBattleBid& bid : castle->bids) {
            const auto guild = guilds.of(server).find(bid.guildId);
            if (!guild) continue;
            // Setting the bid to 0 keeps the place, and a second call would pay nothing more.
            guild->addSkylight(std::exchange(bid.bid, 0));
            GuildLife::tellFunds(server, *guild);
        }
    }
}

// Follows the phases. Each round of bids is settled once, even if the clock is put back.
void follow(GameServer& server) {
    Castles& all = castles.of(server);
    const auto isGone = [](const auto& castle) { return !isCastle(*castle->castleId); };
    if (std::ranges::any_of(all.all, isGone)) forgetGone(server);
    const Siege::Now now = Siege::now();
    constexpr uint32_t twoWeeks = 14 * TimeUtil::Const_SecPerDay;
    // `nextBids` is set at most a week ahead. If it is further off than two, waiting for it could
    // stop the rounds for months, so it is set anew. A clock that was put back by less leaves it
    // alone, which keeps a round from being settled twice.
    const bool wasWrong =
        all.nextBids > TimeUtil::GetCurrentUSec() + twoWeeks; // the clock, by months or years
    const bool isNew = all.nextBids != 0 && TimeUtil::GetCurrentUSec() >= all.nextBids;
    const bool wasAhead = all.phase == CastlePhase::Bid || all.phase == CastlePhase::Prepare;
    const bool isOver = now.phase == CastlePhase::Result ||
                        (now.phase == CastlePhase::Battle && !Siege::isOpenFor(Siege::timeToBegin));
    // The last phase seen was before the battle, and now it is too late for one: the server has
    // missed it. This has to come before `share`, which replaces the bids that are to be paid
    // back.
    if (wasAhead && (isNew || isOver)) payBack(server);
    if (isNew) {
        share(server);
        lostCastles.of(server) = {};
    }
    // A value of 0 means that no round was ever planned: the first run sets the time and shares
    // nothing.
    if (isNew || wasWrong || all.nextBids == 0) all.nextBids = now.nextBids;
    const CastlePhase before = std::exchange(all.phase, now.phase);
    if (isNew || before != now.phase) Siege::tell(server);
    const bool isAhead = !isOver && now.phase != CastlePhase::Bid;
    // Happens once, on leaving the phase of bids, and only if there is still time to fight.
    if (before == CastlePhase::Bid && isAhead) reportPlaces(server);
}
const Chore phases(follow);

} // namespace
} // namespace game
