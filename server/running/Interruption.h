#pragma once

namespace game {

// Lets the operators end a server in order: by the keyboard, by the system's request, or by closing its
// terminal, unless it was started with nohup. It also outlives the program that reads its log.
namespace Interruption {

void await(); // from now on
bool hasCome();

} // namespace Interruption
} // namespace game
