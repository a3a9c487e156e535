#pragma once

#include <cstdint>
#include <vector>

namespace game {

class CollectionData;
class CollectionInfo;
class TeamInfo;

// What client and server do alike with a character's collections.
namespace Collecting {

// The things, and so many of the place's stack, leave the character.
void give(TeamInfo& team, const CollectionData& data, int32_t matIdx, const std::vector<uint64_t>& ids,
          int32_t matNum);

// Drops all that has ended by then. Gives the time at which the next one does, 0 for none; both in USec.
uint32_t removeEnded(CollectionInfo& collection, uint32_t now);

} // namespace Collecting
} // namespace game
