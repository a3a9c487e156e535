#pragma once

namespace game {

// The client's settings and tables come from its servers and lie in the player's folder: "ServerStatus.json",
// and "tables" with the pack. Where none has come yet, it gets those of the sample game, from the program's
// folder "sampledata".
void useSampleFiles();

} // namespace game
