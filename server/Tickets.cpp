/*
 * Checks whether a character may enter a field and charges him for it, by the entry or by time.
 * need only checks; use then takes an entry and notes it in the character's state, where giveBack
 * finds it unless settle has cleared it. A stay that is paid by time is noted by beginStay and
 * charged by endStay, while a chore looks whether the time has run out.
 */
#include "server/Tickets.h"

#include "core/definitions/ResourceDungeonDefinition.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/moba/ResourceDungeon.h"
#include "messages/tickets/Tickets.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/ClosedContents.h"
#include "server/subjects/Deeds.h"
#include "server/subjects/RewardsOfDay.h"
#include "server/subjects/guilds/Guilds.h"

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

// Some are there for one day of the week. Who has gathered before midnight still gets in.
static bool isOfToday(const FieldData& field) {
    constexpr int32_t patience = 600; // seconds
    const auto [seconds, today] = TimeUtil::getSecsOfDay();
    const auto isIt = [=](DayOfWeek day) {
        // Adding 7 keeps the difference from falling below 0: with today 0 and the field's day 6
        // it is 1, so the field was yesterday's and still counts for the first 600 seconds.
        const int32_t since = (static_cast<int32_t>(today) - static_cast<int32_t>(day) + 7) % 7;
        return since == 0 || (since == 1 && seconds < patience);
    };
    if (const auto* const daily = dynamic_cast<const DailyDungeonData*>(&field)) return isIt(daily->day);
    const auto* const boss = dynamic_cast<const BossDungeonData*>(&field);
    return !boss || isIt(boss->dayOfWeek);
}
// Parties for a boss gather at any time of his day.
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
// Refuses who has not come so far, or whose guild has not.
static void needLevel(const Player& player, const FieldData& field) {
    const uint64_t id = player.team->Id();
    const auto membership = guilds.of(player).membershipOf(id);
    // checkState tells through this what is missing, so that who lacks a guild gets another answer
    // than who is too low.
    UnlockParamType lacks{};
    const bool isReached =
        ContentsUnlockTable::checkState(*player.team, membership.get(), rowOf(field), lacks);
    require(isReached, lacks == UnlockParamType::HasGuild ? "guild.none" : "dungeon.toolow");
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(field.id);
    // The same column is the guild's level for battles of guilds and the character's own level for
    // all others. Without a row 0 is asked.
    const int32_t needed = info ? info->reqGuildLevel : 0;
    if (!isForGuilds(field)) return require(player.team->level() >= needed, "dungeon.toolow");
    require(GuildLife::need(player).Level >= needed, "guild.toolow");
    require(!GuildLife::isHeldOff(player), "guild.newcomer");
}

void Tickets::need(const Player& player, const FieldData& field) {
    // The first check that fails decides what the player is told; the ticket comes last.
    require(!ClosedContents::isClosed(player, field), "contents.closed");
    needLevel(player, field);
    require(isOpen(field), "dungeon.closed");
    const bool isFree = kindOf(field) == TicketType::None;
    require(isFree || player.team->GetTicketRemain(field.GetContentType(), TimeUtil::getGameDay()) > 0,
            "dungeon.noticket");
}

// --- Entries ---

namespace {

// The entry that was taken last and may still be given back. Its day tells a free one from a
// bought one, and field and room tell where to look for the others.
struct Entry {
    ContentType content = ContentType::None; // none when nothing is open
    int32_t day = 0;                         // the game day of a free one; 0 for a bought one
    ItemType item = ItemType::None;          // that opened it for others
    Text field;
    uint64_t room = 0;
    void sync(ISynchronizer& s) {
        s.syncenum("content", content);
        s.sync("day", day);
        s.syncenum("item", item);
        s.sync("field", field);
        s.sync("room", room);
    }
};
const CharacterState<Entry> entries("entries");

// Others bring something before their end.
bool bringsAllAtItsEnd(const FieldData& field) {
    using enum BattleType;
    return field.type == ExpDungeon || field.type == DailyDungeon || field.type == BossDungeon ||
           field.type == ChaosDungeon;
}

} // namespace

void Tickets::use(Player& player, const FieldData& field) {
    if (kindOf(field) != TicketType::Entrance) return;
    const ContentType content = field.GetContentType();
    const int32_t today = TimeUtil::getGameDay();
    const auto before = player.team->FindTicket(content);
    // Copied before the ticket is used, since the fall of this number shows that a bought entry
    // was taken: from 2 to 1 the entry gets day 0, from 2 to 2 it gets today.
    const int32_t bought = before ? before->remainPaid : 0;
    NetMsg::TicketUsedNotify notify;
    notify.ticket = player.team->UseSimpleTicket(content, today, 1);
    if (bringsAllAtItsEnd(field))
        entries.of(player) = {
            content, notify.ticket->remainPaid < bought ? 0 : today, {}, field.id, player.room};
    player.pushLater(notify);
}

// Call it after use, which writes the whole entry anew and would wipe the item. Without an open
// entry, giveBack does not return the item.
void Tickets::open(Player& player, const ChaosDungeonData& field) {
    player.team->inventory.removeMaterial(static_cast<int32_t>(field.ticketType), 1);
    player.hasPaid = true;
    entries.of(player).item = field.ticketType;
}

void Tickets::settle(GameServer& server, uint64_t teamId) {
    // The lookup in entries refuses an id that has no owner, so a character who is gone is passed
    // over first.
    if (server.accounts.isThere(teamId)) entries.of(server, teamId) = {};
}

void Tickets::giveBack(const Player& player) {
    TeamInfo& team = *player.team;
    // Emptied at once, so a second call gives nothing back. The day's allowance is asked for only
    // when there is an entry, so that an empty one does not use it up.
    const Entry entry = std::exchange(entries.of(player), {});
    if (entry.content == ContentType::None || !rewardsOfDay.of(player).take("lost entry", 1)) return;
    const bool isOpen = !player.server.playersOf(entry.field, entry.room).empty(); // he may follow the others
    if (entry.item != ItemType::None && !isOpen)
        team.inventory.addMaterial(static_cast<int32_t>(entry.item), 1);
    const auto ticket = team.FindTicket(entry.content);
    if (!ticket) return;
    // A bought entry returns on any day. A free one returns only on its own game day, and while
    // the ticket still bears that day: one of day 120 is gone on day 121.
    if (entry.day == 0) ++ticket->remainPaid;
    if (entry.day == TimeUtil::getGameDay() && ticket->changedDay == entry.day) ++ticket->remainFree;
}

// --- Stays ---

namespace {

struct Stay {
    ContentType content = ContentType::None; // none while he is elsewhere
    uint32_t since = 0;                      // USec
    bool isWarned = false;
};
const CharacterState<Stay> stays("stays");

} // namespace

void Tickets::beginStay(Player& player) {
    const FieldData* const field = Data::FieldTable()->Get(player.fieldId);
    // Who only watches, or is in a field that takes no timed ticket, gets None, and then neither
    // watchStay nor endStay does anything for him.
    const bool isPaid = field && !player.watches && kindOf(*field) == TicketType::Time;
    stays.of(player) = {isPaid ? field->GetContentType() : ContentType::None, TimeUtil::GetCurrentUSec()};
}

void Tickets::endStay(Player& player) {
    // Taken out before he pays, so that a second call finds None and does not charge the same time
    // again.
    const Stay stay = std::exchange(stays.of(player), {});
    if (stay.content == ContentType::None) return;
    NetMsg::TicketUsedNotify notify;
    notify.ticket = player.team->UseTimedTicket(stay.content, stay.since, TimeUtil::GetCurrentUSec()).first;
    player.push(notify);
    using enum AchievementTaskType;
    // Whole minutes, rounded down: 150 seconds make a deed of 2, and 59 seconds make none.
    const auto minutes = static_cast<int32_t>((TimeUtil::GetCurrentUSec() - stay.since) / 60);
    const auto task =
        stay.content == ContentType::Battle_ResourceDungeon ? ResourceDungeonTime : NormalDungeonTime;
    if (minutes > 0) Deed{task, {}, minutes}.tell(player);
}

static void watchStay(Player& player) {
    Stay& stay = stays.of(player);
    if (stay.content == ContentType::None) return;
    const auto warning = static_cast<uint32_t>(ResourceDungeonDefinition::ALARM_TIMELEFT_COUNT);
    const bool isResource = stay.content == ContentType::Battle_ResourceDungeon;
    // Whether his time would be used up that many seconds from now; 0 asks about this moment.
    const auto isOver = [&](uint32_t ahead) {
        return player.team->IsOutOfTimedTicket(stay.content, stay.since, TimeUtil::GetCurrentUSec() + ahead);
    };
    const bool isNearlyOver = isOver(warning);
    // The flag falls again once he has bought enough time, so he is warned anew when that runs
    // low.
    const bool wasWarned = std::exchange(stay.isWarned, isNearlyOver); // he may buy more time
    if (isResource && isNearlyOver && !wasWarned) player.push(NetMsg::ResourceDungeon_Alarm_TimeLeft());
    if (!isOver(0)) return;
    if (isResource) player.push(NetMsg::ResourceDungeon_Alarm_KickOut());
    player.goTo(ClosedContents::fieldOrTown(player, *player.team->team.savedFieldId));
    player.pushWaiting();
}
static void watchStays(GameServer& server) {
    for (const auto& [id, player] : server.players) {
        const Course* const course = player->battle ? player->battle->course.get() : nullptr;
        if (course && !course->isOver()) watchStay(*player); // else he reads the result
    }
}
static const Chore stayed(watchStays);

} // namespace game
