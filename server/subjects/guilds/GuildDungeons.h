#pragma once

#include <cstdint>
#include <memory>

#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildRaidSchema.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {

// What a guild opens on fields of its own, with its sky-light: raids against a boss whose health all members
// share, and dungeons for its experience. Each is held in the battle room of its id, and ends with its time
// or its boss, also while nobody is there.
namespace GuildDungeons {

constexpr auto mayOpen = GuildMemberType::Elder;

// Takes the guild's sky-light, and refuses where it may not open the field now. The raid replaces the last
// one there.
std::shared_ptr<GuildRaidSchema> openRaid(Player& player, const FieldData& field);
std::shared_ptr<GuildExpDungeonSchema> openExpDungeon(Player& player, const FieldData& field);

void countHit(GameServer& server, Guild& guild, uint64_t raidId, uint64_t teamId, float damage);
// Call it when somebody comes to a guild's dungeon: one to which nobody came brings nothing.
void countVisit(GameServer& server, uint64_t dungeonId);
// Call it when a member takes what his place in a raid has brought.
void countReward(GameServer& server, GuildRaidParticipant& participant);

// Call it when the server has sent all home: what is open lasts the whole time again, from now or in so many
// seconds.
void beginAgain(GameServer& server, double seconds = 0);

void mailLeftRewards(GameServer& server, const Guild& guild); // when the guild ends

// Ends a raid: tells each member, and gives him his rewards. Does nothing the second time.
void end(GameServer& server, Guild& guild, GuildRaidSchema& raid);
void end(GameServer& server, Guild& guild, GuildExpDungeonSchema& dungeon);

} // namespace GuildDungeons

// What members do for their guild.
namespace GuildMerits {

void add(GameServer& server, Guild& guild, const std::vector<uint64_t>& members, int32_t points);
void addActivity(Guild& guild, int32_t points);
// Counts a battle by any name, such as the ids of both guilds. False when that has counted `most` times
// today. Otherwise a person with two guilds could win against himself all day.
bool countBattle(GameServer& server, const std::string& battle, int32_t most);

} // namespace GuildMerits
} // namespace game
