#pragma once

#include <cstdint>
#include <string>

#include "client/ui/messages/MessageWindow.h"

namespace game {

// Asks whether to do that to another player. The question, a text of "messagewindow", has his name as {0}: he
// was tapped in a list, which may change under a finger.
void askAboutPlayer(const std::string& question, uint64_t teamId, MessageWindowCallback answered);

} // namespace game
