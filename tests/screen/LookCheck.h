#pragma once

#include <string>
#include <vector>

namespace game {

// What is wrong with the interface as it is seen now, a line for each fault: texts that are cut, too small to
// read, that run out of their box or are no texts for players; texts or buttons on each other or half under
// something; what lies beyond the screen. What is wholly covered, or scrolled away, is none.
std::vector<std::string> findLookFaults();

} // namespace game
