#include "server/battle/ways/Tickets.h"

#include <algorithm>
#include <ranges>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/tickets/Tickets.h"
#include "records/tickets/TicketSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/battle/ways/WaysBack.h"
#include "server/battle/ways/WaysIn.h"
#include "server/subjects/DungeonNews.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"

namespace game {

static const ContentsUnlockData* rowOf(const FieldData& field) { // null for none
    return Data::LoadedTable<ContentsUnlockTable>().Get(field.GetContentType());
}
static TicketType kindOf(const FieldData& field) {
    const ContentsUnlockData* const row = rowOf(field);
    return row ? row->ticketType : TicketType::None;
}

// --- The way in ---

const FieldData& Tickets::fieldOf(const Text& id, BattleType type) {
    const FieldData* const field = Data::FieldTable()->Get(id.get());
    require(field && field->type == type, "field.notfound");
    return *field;
}

static constexpr int32_t patience = 600; // seconds after midnight, for parties that have gathered before

static int32_t daysFrom(DayOfWeek first, DayOfWeek day) {
    return (static_cast<int32_t>(day) - static_cast<int32_t>(first) + 7) % 7;
}
static bool isOfToday(const DailyDungeonData& dungeon) {
    const auto [seconds, today] = TimeUtil::getSecsOfDay();
    return daysFrom(dungeon.day, today) <= (seconds < patience ? 1 : 0);
}
// Whether it is that day anywhere. Players see the boss of the day where they are, which begins and ends
// hours before or after the server's.
static bool isOfToday(const BossDungeonData& dungeon) {
    constexpr int64_t west = 12 * DateTimeOffset::ticksPerHour, east = 14 * DateTimeOffset::ticksPerHour;
    const int64_t now = TimeUtil::Now().utcTicks(), before = now - patience * DateTimeOffset::ticksPerSecond;
    const DayOfWeek first = DateTimeOffset{before - west}.dayOfWeek(),
                    last = DateTimeOffset{now + east}.dayOfWeek();
    return daysFrom(first, dungeon.dayOfWeek) <= daysFrom(first, last);
}
// Whether the dungeon is there today. Some are only there on one day of the week.
static bool isOfToday(const FieldData& field) {
    if (const auto* const daily = dynamic_cast<const DailyDungeonData*>(&field)) return isOfToday(*daily);
    const auto* const boss = dynamic_cast<const BossDungeonData*>(&field);
    return !boss || isOfToday(*boss);
}
// Whether the dungeon is open now. Those with a boss are open all day on their day.
static bool isOpen(const FieldData& field) {
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    return isOfToday(field) && (field.type == BattleType::BossDungeon ||
                                Data::FieldInfoTable()->IsAvailableTime2(field.id, seconds, day));
}

static bool isForGuilds(const FieldData& field) {
    using enum BattleType;
    return field.type == GuildRaid || field.type == GuildExpDungeon || field.type == GuildPvP ||
           field.type == GuildBattleField || field.type == CastleBattle;
}
// Refuses a character whose level, or whose guild, is not high enough for the dungeon.
static void needLevel(const Player& player, const FieldData& field) {
    const uint64_t id = player.team->Id();
    const auto membership = guilds.seenBy(player).membershipOf(id);
    UnlockParamType lacks{};
    const bool isReached =
        ContentsUnlockTable::checkState(*player.team, membership.get(), rowOf(field), lacks);
    require(isReached, lacks == UnlockParamType::HasGuild ? "guild.none" : "dungeon.toolow");
    const auto* const chaos = dynamic_cast<const ChaosDungeonData*>(&field);
    require(!chaos || player.team->level() >= chaos->limitLevel, "dungeon.toolow");
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(field.id);
    const int32_t needed = info ? info->reqGuildLevel : 0;
    if (!isForGuilds(field)) return require(player.team->level() >= needed, "dungeon.toolow");
    require(GuildLife::need(player).Level >= needed, "guild.toolow");
    require(!GuildLife::mustWaitToTakePart(player), "guild.newcomer");
}

// Whether he lies dead in a battle that is not over. Then he may not go to another battle, where he would be
// on his feet at once.
static bool hasFallen(const Player& player) {
    const Monster* const unit = player.unit();
    return unit && unit->IsDead() && player.battle->course && !player.battle->course->isOver();
}

void Tickets::need(const Player& player, const FieldData& field) {
    require(!hasFallen(player), "travel.dead");
    require(!ClosedContents::isClosed(player, field), "contents.closed");
    needLevel(player, field);
    require(isOpen(field), "dungeon.closed");
    require(has(*player.team, field), "dungeon.noticket");
}
bool Tickets::has(const TeamInfo& team, const FieldData& field) {
    return kindOf(field) == TicketType::None ||
           team.GetTicketRemain(field.GetContentType(), TimeUtil::getGameDay()) > 0;
}

namespace {

// What the character has paid for a battle that is not decided yet.
struct Entry {
    ContentType content = ContentType::None;
    int32_t day = 0;              // the game day on which it was
    int32_t free = 0, bought = 0; // how many tickets of the day, and how many bought ones
    ItemType thing = ItemType::None;
    uint64_t run = 0; // that of the server (Stakes::run), with which the battle ends; 0 for nothing paid
    void sync(ISynchronizer& s) {
        s.syncenum("content", content);
        s.sync("day", day);
        s.sync("free", free);
        s.sync("bought", bought);
        s.syncenum("thing", thing);
        s.sync("run", run);
    }
};
const CharacterState<Entry> entries("entry");

// The battle for which the character has paid last. It is not saved, as it ends with the server. It must not
// be a part of Entry either: seconds after a connection is lost only what is saved of an Entry is left.
struct PaidBattle {
    uint32_t since = 0;      // USec at which he has paid
    bool isLost = false;     // he did not get his entry back, and has to be told
    bool hasArrived = false; // somewhere since then
    uint64_t id = 0;         // the battle in which he has arrived last, or that his thing has opened
    std::string field;       // where that one is, and in which room
    uint64_t room = 0;
};
const CharacterState<PaidBattle> paidBattles("paidbattle");

} // namespace

void Tickets::use(Player& player, const FieldData& field) {
    if (kindOf(field) != TicketType::Entrance) return;
    const ContentType content = field.GetContentType();
    const int32_t today = TimeUtil::getGameDay();
    const auto known = player.team->FindTicket(content);
    TicketSchema before = known ? *known : TicketSchema(0, content, today);
    before.ResetIfDayChanged(today);
    NetMsg::TicketUsedNotify notify;
    notify.ticket = player.team->UseSimpleTicket(content, today, 1);
    entries.of(player) = {content,
                          today,
                          before.remainFree - notify.ticket->remainFree,
                          before.remainPaid - notify.ticket->remainPaid,
                          ItemType::None,
                          Stakes::run(player.server)};
    paidBattles.of(player) = {TimeUtil::GetCurrentUSec()};
    if (player.battle) arrive(player);
    player.pushLater(notify);
}
void Tickets::arrive(const Player& player) {
    PaidBattle& paid = paidBattles.of(player);
    paid.id = player.battle->simulation.id();
    paid.hasArrived = true;
}

void Tickets::useAway(GameServer& server, uint64_t teamId, const FieldData& field) {
    const auto team = server.accounts.character(teamId);
    if (!team || kindOf(field) != TicketType::Entrance) return;
    NetMsg::TicketUsedNotify notify;
    notify.ticket = team->UseSimpleTicket(field.GetContentType(), TimeUtil::getGameDay(), 1);
    if (Player* const player = server.findPlayer(teamId)) player->push(notify); // he is back, elsewhere
}

// The battle that his thing has opened, while it goes on; null for none.
static FieldBattle* openedBy(const Player& player) {
    const PaidBattle& paid = paidBattles.of(player);
    GameServer& server = player.server;
    const FieldBattle* const battle = server.findBattle(paid.field, paid.room);
    const bool isIt = battle && battle->simulation.id() == paid.id && Tickets::isOpener(player);
    return isIt ? &server.battle(paid.field, paid.room) : nullptr;
}

void Tickets::useThing(Player& player, ItemType ticket) {
    player.team->inventory.removeMaterial(static_cast<int32_t>(ticket), 1);
    Entry& entry = entries.of(player);
    entry.thing = ticket;
    entry.run = Stakes::run(player.server);
    PaidBattle& paid = paidBattles.of(player);
    paid.field = player.fieldId;
    paid.room = player.room;
    paid.id = player.server.battle(paid.field, paid.room).simulation.id();
}

void Tickets::spendThing(GameServer& server, uint64_t teamId, const FieldBattle& battle) {
    if (!server.accounts.isThere(teamId)) return;
    if (paidBattles.of(server, teamId).id == battle.simulation.id())
        entries.of(server, teamId).thing = ItemType::None;
}

void Tickets::settle(const Player& player) {
    Entry& entry = entries.of(player);
    if (entry.run == Stakes::run(player.server)) entry = {};
}
void Tickets::settle(GameServer& server, uint64_t teamId, const FieldBattle& battle) {
    if (paidBattles.of(server, teamId).id == battle.simulation.id()) entries.of(server, teamId) = {};
}

bool Tickets::isOpener(const Player& player) {
    return entries.of(player).thing != ItemType::None;
}

bool Tickets::hasOpenedForOthers(const Player& player) {
    const FieldBattle* const his = openedBy(player);
    if (!his) return false;
    const PaidBattle& paid = paidBattles.of(player);
    return std::ranges::any_of(player.server.playersOf(paid.field, paid.room), [&](const Player* each) {
        return each != &player && (!each->battle || each->battle == his);
    });
}

static void giveBackThing(const Player& player) {
    const ItemType thing = std::exchange(entries.of(player).thing, ItemType::None);
    if (thing != ItemType::None) player.team->inventory.addMaterial(static_cast<int32_t>(thing), 1);
}

static bool putBack(const Player& player) {
    Entry& entry = entries.of(player);
    if (entry.run == 0) return false;
    if (const auto ticket = player.team->FindTicket(entry.content)) {
        if (ticket->changedDay == entry.day) ticket->remainFree += entry.free;
        ticket->remainPaid += entry.bought;
    }
    giveBackThing(player);
    entry = {};
    if (!player.battle) Strikes::forgetBattle(player); // else the others would still win him a reward
    return true;
}

// Whether his entry comes back since his story waits for a victory there: three defeats would end it for the
// day. It does ten times in a game day, as what falls in there would be free for ever.
static bool takesStoryEntry(const Player& player) {
    constexpr int32_t aDay = 10;
    const Entry& entry = entries.of(player);
    return entry.free + entry.bought > 0 && BattleDeeds::isAwaited(player, entry.content) &&
           rewardsOfDay.of(player).take("story entry", aDay);
}

static bool giveBack(const Player& player) {
    Entry& entry = entries.of(player);
    const bool hasLostLine = entry.run == Stakes::run(player.server);
    if (hasLostLine && !rewardsOfDay.of(player).take("lost entry", 1)) {
        if (takesStoryEntry(player)) {
            entry.thing = ItemType::None; // as after a defeat
        } else {
            entry = {};
            paidBattles.of(player).isLost = true;
        }
    }
    return putBack(player);
}

// Whether he has paid a moment ago: a slow phone needs that long to get there.
static bool hasJustPaid(const Player& player) {
    constexpr uint32_t patience = 90; // seconds
    return TimeUtil::GetCurrentUSec() < paidBattles.of(player).since + patience;
}

void Tickets::comeBack(const Player& player) {
    FieldBattle* const his = openedBy(player);
    if (WaysBack::isOpen(player)) {
        if (!his) giveBackThing(player); // a friend has opened another one there, with his own thing
        Entry& entry = entries.of(player);
        if (entry.run != 0) entry.run = Stakes::run(player.server); // his battle has outlived a standstill
        return;
    }
    if (hasOpenedForOthers(player)) return void(entries.of(player) = {}); // his part comes by mail
    if (his) his->course->abandoned();
    const bool wasOnHisWay =
        !paidBattles.of(player).hasArrived && hasJustPaid(player); // he has seen nothing of it
    if ((wasOnHisWay ? putBack : giveBack)(player))
        WaysBack::close(player); // else he would be led there without having paid, once his friends are there
}

void Tickets::tellLost(Player& player) {
    if (std::exchange(paidBattles.of(player).isLost, false)) player.push(*refusal(nullptr, "entry.lost"));
}

void Tickets::turnBack(Player& player, bool always) {
    const ContentType content = entries.of(player).content;
    (always || hasJustPaid(player) ? putBack : giveBack)(player);
    NetMsg::TicketUsedNotify notify;
    notify.ticket = player.team->FindTicket(content);
    if (notify.ticket) player.push(notify);
}

void Tickets::changeWay(Player& player) {
    if (player.battle || paidBattles.of(player).hasArrived || !hasJustPaid(player)) return;
    if (hasOpenedForOthers(player)) return; // his part comes by mail
    if (FieldBattle* const his = openedBy(player)) his->course->abandoned();
    turnBack(player, true);
}

void Tickets::comeTooLate(Player& late) {
    turnBack(late);
    tellOfDungeon(late, late.fieldId, "over");
    late.goHome();
}

void Tickets::letTryAgain(Player& player) {
    if (!takesStoryEntry(player)) return;
    entries.of(player).thing = ItemType::None; // only the entry comes back
    turnBack(player, true);
}

void Tickets::openForStory(Player& player) {
    const int32_t today = TimeUtil::getGameDay();
    for (const auto& ticket : player.team->tickets) {
        const ContentType content = ticket->contentType();
        const bool isEntry = Data::LoadedTable<ContentsUnlockTable>().IsEntranceTicketType(content);
        if (!isEntry || ticket->getRemain(today) > 0 || !BattleDeeds::isAwaited(player, content)) continue;
        ++ticket->remainFree; // of today, as he has used it up today
        NetMsg::TicketUsedNotify notify;
        notify.ticket = ticket;
        player.push(notify);
    }
}

// --- Places ---

// Whether he keeps a place without using it: after so many seconds he has not arrived, or does nothing
// there.
static bool holdsPlace(const Player& player, uint32_t patience) {
    if (TimeUtil::GetCurrentUSec() < waysIn.of(player).setOutAt + patience) return false;
    if (!player.battle) return true;
    // The others fight by his ticket.
    return !Tickets::isOpener(player) && Strikes::isIdle(player, static_cast<float>(patience));
}
static void leadOut(Player& idler) {
    const bool isThere = idler.battle;
    const std::string field = idler.fieldId;
    idler.goHome();
    if (isThere) tellOfDungeon(idler, field, "idle");
}

bool Tickets::findPlace(const Player& player, const FieldData& field, uint64_t room, int32_t places) {
    auto others = player.server.playersOf(field.id, room);
    std::erase(others, &player);
    if (std::ssize(others) < places) return true;
    const auto found =
        std::ranges::find_if(others, [](const Player* each) { return holdsPlace(*each, 120); });
    if (found == others.end()) return false;
    Player& idler = **found;
    if (!idler.battle && !isOpener(idler)) turnBack(idler); // else his part comes by mail
    leadOut(idler);
    return true;
}
void Tickets::makeRoom(std::vector<Player*> there, std::ptrdiff_t waiting) {
    if (waiting <= 0) return;
    std::erase_if(there, [](const Player* each) { return !holdsPlace(*each, 300); }); // things grow again
    for (Player* const idler : there | std::views::take(waiting)) leadOut(*idler);
}
void Tickets::needPlace(const Player& player, const FieldData& field, uint64_t room, int32_t places) {
    require(findPlace(player, field, room, places), "guilddungeon.full");
}

} // namespace game
