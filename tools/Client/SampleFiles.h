#pragma once

#include <string>

namespace game {

// The client's settings and tables come from its servers and lie in the player's folder: "ServerStatus.json",
// and "tables" with the pack. Where none has come yet, it gets those of the sample game, from the program's
// folder "sampledata". Gives what is wrong with those tables, empty for nothing; they are used all the same.
std::string useSampleFiles();

// All that is downloaded from there. The program itself only has the texts that players read until then.
void useContent(const std::string& address);

} // namespace game
