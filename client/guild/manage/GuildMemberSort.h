#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "core/generic/Enum.h"

namespace game {

class Dropdown;
class GuildMemberInfo;
class GuildRecord;

// Who stands in lists of a guild's members, and in which order.
namespace GuildMemberSort {

using Members = std::vector<std::shared_ptr<GuildMemberInfo>>;

// All members, without those who wait to be let in. `withMaster`: where the master's character no longer
// exists, an entry without a name stands in its place, at the start.
Members membersOf(const GuildRecord& guild, bool withMaster);
Members applicantsOf(const GuildRecord& guild);

// The options of the drop-down, by their places.
GAME_ENUM(Type, MemberType, LastLoginTime, Contiribution, JoinDate, Name)
void fillDropdown(Dropdown& dropdown);
void sort(Members& list, int32_t type); // by id for any other number

// Names are in groups by the letters with which they begin, in this order.
GAME_ENUM(LanguageType, Korean, English, Chinese, Thai, Number, Other)
LanguageType GetTextType(std::string_view text);

} // namespace GuildMemberSort
} // namespace game
