#pragma once

#include <cstdint>
#include <vector>

namespace game {

class BrekStoneData;
class CollectionData;
class CollectionInfo;
class TeamInfo;

// What client and server do alike with a character's collections.
namespace Collecting {

// The things, and so many of the place's stack, leave the character.
void give(TeamInfo& team, const CollectionData& data, int32_t matIdx, const std::vector<uint64_t>& ids,
          int32_t matNum);

// The stone has reached that level, and what it took is gone: one of its material, and one keeper where that
// was to guard it. The end is in USec, 0 for none.
void completeStone(TeamInfo& team, const BrekStoneData& stone, int32_t level, uint32_t endTime,
                   bool useGuard);

// Drops all that has ended by then. Gives the time at which the next one does, 0 for none; both in USec.
uint32_t removeEnded(CollectionInfo& collection, uint32_t now);

} // namespace Collecting
} // namespace game
