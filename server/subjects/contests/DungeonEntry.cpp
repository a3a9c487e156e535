/*
 * Decides who may join a room for a dungeon and whether its members can set out. Joining is a
 * matter of places, blocks and guilds, which hasPlaceFor weighs. Setting out depends on level,
 * season and tickets, which need checks by throwing. whyNot adds where the player is and turns a
 * refusal into its text, empty for none; canGo and canAllGo ask it for one member or the whole
 * room.
 */
#include "server/subjects/contests/DungeonEntry.h"

#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleTable.h"
#include "data/parameters/GameParameters.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/Tickets.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Invitations.h"

namespace game {

using namespace NetMsg;
using Room = DungeonRooms::Room;

const FieldData& DungeonEntry::dungeonOf(const std::string& id) {
    const FieldData* const field = Data::FieldTable()->Get(id);
    // An unknown id and a field of another kind are refused alike, so callers can count on one of
    // these four types.
    require(field && (field->type == BattleType::BossDungeon || field->type == BattleType::ChaosDungeon ||
                      field->type == BattleType::ShowDown_Single || field->type == BattleType::GuildPvP),
            "field.notfound");
    return *field;
}
bool DungeonEntry::isShowDown(const std::string& id) {
    return dungeonOf(id).type == BattleType::ShowDown_Single;
}
static int32_t placesIn(const Room& room) {
    return DungeonEntry::isShowDown(room.dungeonId) ? Data::LoadedTable<ShowDownSingleTable>().PlayerCount
                                                    : Data::LoadedTable<GameParameters>().dungeonMaxMember;
}
bool DungeonEntry::isFull(const Room& room) {
    return std::ssize(room.members) >= placesIn(room);
}

bool DungeonEntry::isForFlag(const Room& room) {
    return dungeonOf(room.dungeonId).type == BattleType::GuildPvP;
}
std::map<uint64_t, int32_t> DungeonEntry::guildsIn(GameServer& server, const Room& room) {
    std::map<uint64_t, int32_t> counts;
    for (const uint64_t member : room.members) {
        // Members without a guild are counted together under 0.
        const auto guild = guilds.seenBy(server).of(member);
        ++counts[guild ? guild->Id() : 0];
    }
    return counts;
}
bool DungeonEntry::hasPlaceFor(const Player& player, const Room& room) {
    const uint64_t teamId = player.team->Id();
    // A place held from this team counts like a member: with 4 places, 3 members and one held,
    // none is left.
    const int32_t held = room.lostLead.holdsPlaceFrom(teamId) ? 1 : 0;
    if (std::ssize(room.members) + held >= placesIn(room)) return false;
    if (room.startsAt != 0 || room.sentAway.contains(teamId)) return false;
    const auto guest = room.guests.find(teamId);
    // The leader may have blocked him before. One who has led it earlier decides for himself alone.
    const bool isInvited = guest != room.guests.end() && guest->second == room.master();
    if (room.isLed() && !isInvited && isBlockedBy(player.server.findPlayer(room.master()), player))
        return false;
    if (!isForFlag(room)) return true;
    const auto guild = guilds.seenBy(player).of(teamId);
    if (!guild) return false;
    auto counts = guildsIn(player.server, room);
    // He is counted in before both tests: of 10 places a guild gets 5, so its sixth member is
    // refused, and so is the first of a third guild.
    return ++counts[guild->Id()] <= placesIn(room) / 2 && counts.size() <= 2;
}

void DungeonEntry::need(const Player& player, const std::string& dungeonId, int32_t difficulty) {
    const FieldData& dungeon = dungeonOf(dungeonId);
    if (const auto* const boss = dynamic_cast<const BossDungeonData*>(&dungeon)) {
        const auto& levels = *boss->limitLevels;
        // The sign is checked first, as a negative number would turn into a huge index. With 3
        // levels, difficulties 0 to 2 pass.
        require(difficulty >= 0 && static_cast<std::size_t>(difficulty) < levels.size(), "field.notfound");
        require(player.team->level() >= levels[static_cast<std::size_t>(difficulty)], "dungeon.toolow");
    }
    require(difficulty == 0 || dungeon.type == BattleType::BossDungeon, "field.notfound");
    if (dungeon.type == BattleType::ShowDown_Single)
        require(ShowDownSeason::now().phase == ShowDownSingleSeasonPhase::InBattle, "dungeon.closed");
    if (dungeon.type == BattleType::GuildPvP)
        require(FlagSeason::now().phase == GuildPvPSeasonPhase::InBattle, "dungeon.closed");
    Tickets::need(player, dungeon);
}

bool DungeonEntry::hasOpened(const Player& leader, const FieldData& dungeon) {
    const auto* const chaos = dynamic_cast<const ChaosDungeonData*>(&dungeon);
    // Only looks whether the leader holds a ticket and takes none. For dungeons of other kinds
    // this is true at once.
    return !chaos || leader.team->inventory.hasMaterial(static_cast<int32_t>(chaos->ticketType), 1);
}

std::string DungeonEntry::whyNot(const Player& player, const Room& room) {
    try {
        require(player.inOpenField() && player.unit(), "travel.onlyfromfield");
        WaysOut::need(player);
        need(player, room.dungeonId, room.difficulty);
        // The ticket of the leader opens the dungeon for the whole room, so hasOpened is not asked
        // for the other members.
        const bool isPaid =
            player.team->Id() != room.master() || hasOpened(player, dungeonOf(room.dungeonId));
        return isPaid ? "" : "dungeon.noticket";
    } catch (const InvalidOperationException& e) {
        // Only this kind of exception becomes an answer; others pass on to the caller.
        return e.what();
    }
}

bool DungeonEntry::canGo(const Player* player, const Room& room) {
    return player && whyNot(*player, room).empty();
}

bool DungeonEntry::canAllGo(GameServer& server, const Room& room) {
    // This stands outside the try of whyNot, so an unknown dungeon throws here instead of giving
    // false.
    if (isForFlag(room) && guildsIn(server, room).size() != 2) return false;
    // One member whom findPlayer does not find holds up the whole room. A room without members
    // passes this line.
    return std::ranges::all_of(room.members,
                               [&](uint64_t member) { return canGo(server.findPlayer(member), room); });
}

} // namespace game
