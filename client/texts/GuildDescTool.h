#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/generic/Enum.h"
#include "records/guild/GuildSchema.h"

namespace game {

class GuildNewsSchema;
class Image;
enum class GuildNewsType : int32_t;

GAME_ENUM(GuildSkillType, CastleWall, GoldBox, Catapult, Barricade)

// What players read of guilds.
namespace GuildDescTool {

std::string buildMemberType(GuildSchema::MemberType type);
std::string buildJoinType(GuildSchema::JoinType type);
std::string buildNewsMsg(const GuildNewsSchema& news);                   // a line of the guild's news
std::string buildUnionType(GuildNewsType type, std::string_view strArg); // the same about unions with a guild
// The keys of these texts.
std::string buildSkillName(GuildSkillType skillType);
std::string buildSkillDesc(GuildSkillType skillType);
float activityOf(const GuildSchema& info);         // today, of what counts as full: from 0 to 1
bool SetGuildMark(Image* image, uint64_t markIdx); // one of the game's own; false when there is none

} // namespace GuildDescTool
} // namespace game
