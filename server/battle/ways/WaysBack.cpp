#include "server/battle/ways/WaysBack.h"

#include <algorithm>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "core/definitions/MonsterTeamFlagType.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/GuildParameters.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildRaidSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/subjects/SharedField.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {

namespace {

struct LostBattle {
    std::string fieldId;
    uint64_t room = 0;
    uint64_t battle = 0; // the one in which he was; 0 for who was on his way, and may begin with any
    int64_t until = 0;   // in ticks
    // The ready-made character and the supplies that he was given for it.
    std::shared_ptr<PresetInfo> preset{};
    std::optional<std::map<ItemType, int32_t>> supplies{};
};
const CharacterState<LostBattle> lostBattles("lostbattle");

BattleType typeOf(const std::string& fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    return field ? field->type : BattleType::None;
}

// Whether it is open, and players come and go there as they like: nobody wins or loses it.
bool isForStays(const std::string& fieldId) {
    const BattleType type = typeOf(fieldId);
    return type == BattleType::ResourceDungeon ||
           (type == BattleType::GlobalField && SharedField::secondsLeft() > 0);
}
// Whether the battle can be fought together. Only then a player who was away can come back into it.
bool isForFriends(const std::string& fieldId) {
    using enum BattleType;
    constexpr BattleType kinds[] = {ExpDungeon,    DailyDungeon, BossDungeon, ChaosDungeon,
                                    NormalDungeon, WorldBoss,    GuildRaid,   GuildExpDungeon,
                                    GuildPvP,      CastleBattle, Moba,        GlobalMoba};
    return std::ranges::count(kinds, typeOf(fieldId)) > 0;
}

int32_t placesIn(const FieldData& field) {
    switch (field.type) {
        case BattleType::GuildRaid:
            return GuildLife::rules().maxGuildRaidMemebers;
        case BattleType::GuildExpDungeon:
            return GuildLife::rules().maxGuildExpDungeonMemebers;
        case BattleType::ExpDungeon:
        case BattleType::DailyDungeon:
        case BattleType::ChaosDungeon:
        case BattleType::NormalDungeon: // others of his party follow there at any time
            return Data::LoadedTable<GameParameters>().party.maxPartyNum;
        case BattleType::CastleBattle: // whole guilds meet there
            return INT32_MAX;
        default:
            return field.maxUserPerInstance();
    }
}
// Whether there is still a place. Others may have taken his.
bool hasPlace(const std::string& fieldId, std::size_t there) {
    return std::cmp_less(there, placesIn(*Data::FieldTable()->Get(fieldId)));
}

// Whether the player's guild has opened that battle: it goes on for him also when he was alone there.
bool isOpenToGuild(const Player& player, uint64_t room) {
    const auto guild = guilds.seenBy(player).of(player.team->Id());
    if (!guild) return false;
    const auto raid = guild->findRaid(room);
    const auto dungeon = guild->findExpDungeon(room);
    return (raid && raid->isActive()) || (dungeon && dungeon->isActive());
}

} // namespace

void WaysBack::keep(const Player& player) {
    LostBattle& lost = lostBattles.of(player);
    lost = {};
    if (player.visit.watches || !(isForFriends(player.fieldId) || isForStays(player.fieldId))) return;
    lost = {player.fieldId,
            player.room,
            player.battle ? player.battle->simulation.id() : 0,
            TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(patience),
            player.visit.preset,
            player.visit.supplies};
}

bool WaysBack::isAwaited(const Player& player) {
    const LostBattle& lost = lostBattles.of(player);
    return player.battle && lost.battle == player.battle->simulation.id() &&
           TimeUtil::NowTicks() < lost.until;
}

bool WaysBack::isExpected(GameServer& server, uint64_t teamId, const std::string& fieldId, uint64_t room) {
    if (!server.accounts.isThere(teamId)) return false; // he has given up his account since
    const LostBattle& lost = lostBattles.of(server, teamId);
    return !server.findPlayer(teamId) && lost.fieldId == fieldId && lost.room == room && lost.battle == 0 &&
           TimeUtil::NowTicks() < lost.until;
}

bool WaysBack::isOpen(const Player& player) {
    const LostBattle& lost = lostBattles.of(player);
    if (TimeUtil::NowTicks() >= lost.until || LeftBehind::has(player)) return false; // he fights elsewhere
    const auto there = player.server.playersOf(lost.fieldId, lost.room);
    const FieldBattle* const battle = player.server.findBattle(lost.fieldId, lost.room);
    // Whether the others are still in the same battle, or it awaits them all. They may have begun a new one
    // with new tickets, or a match in which he has no side: he could attack both, and nobody could attack
    // him.
    const bool isSame = battle && (lost.battle == 0 || lost.battle == battle->simulation.id()) &&
                        battle->course->sideOf(player.team->Id()) != MonsterTeamFlagType::Observer;
    const bool areOnTheirWay = !battle && lost.battle == 0 && // as he was
                               std::ranges::any_of(there, [](const Player* each) { return !each->battle; });
    const bool goesOn =
        isSame || areOnTheirWay || isOpenToGuild(player, lost.room) || isForStays(lost.fieldId);
    return goesOn && hasPlace(lost.fieldId, there.size());
}

void WaysBack::close(const Player& player) {
    lostBattles.of(player) = {};
}

void WaysBack::lead(Player& player) {
    const LostBattle lost = std::exchange(lostBattles.of(player), {});
    player.goTo(lost.fieldId, {}, lost.room);
    player.visit.preset = lost.preset;
    player.visit.supplies = lost.supplies;
}

} // namespace game
