#pragma once

#include <cstdint>
#include <vector>

namespace game {

class TeamInfo;

// What happens to a character's crests, at the server and in the client's copy.
namespace CrestBoard {

// New crests for all slots, for which it pays the jewels; the gold is another matter. So many slots were
// locked: theirs are among the new ones. A list of another length fills as many slots as it can.
void place(TeamInfo& team, int32_t lockedCount, const std::vector<int32_t>& crestBuffIds);

} // namespace CrestBoard
} // namespace game
