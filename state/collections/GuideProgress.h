#pragma once

#include <cstdint>
#include <string_view>

#include "records/fieldguide/FieldGuideInfo.h"

namespace game {

class FieldGuideData;
class TeamInfo;

// What happens to a character's field guide, at the server and in the client's copy.
namespace GuideProgress {

// The season is in that phase now. What the character did in another one is over.
void begin(TeamInfo& team, const FieldGuideInfo::SeasonInfo& season);
// For developers: as if so many weeks had gone by, or were still to come. It holds until the next begin.
void skip(TeamInfo& team, int32_t weeks);

// Counts a target, a race or item type by name, in this week's entries. False when none ever asks for it.
bool count(TeamInfo& team, FieldGuideType type, std::string_view target, int32_t number);
// How many of a target can count at once, without one entry getting more than it asks for; 0 when none lacks
// any.
int32_t lacking(const TeamInfo& team, FieldGuideType type, std::string_view target);

// Whether the character can take what an entry gives now. For a special one it needs enough of the others.
bool isTakable(const TeamInfo& team, const FieldGuideData& entry);
// Notes that the character has got what an entry gives.
void take(TeamInfo& team, const FieldGuideData& entry);

} // namespace GuideProgress
} // namespace game
