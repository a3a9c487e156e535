#pragma once

namespace game {

// How the operators end a server: by the keyboard, the system's request, or a terminal that is closed. It
// then ends in order. One that was started to outlive its terminal, as by nohup, does. Nor does it end with
// whoever reads its log.
namespace Interruption {

void await(); // from now on
bool hasCome();

} // namespace Interruption
} // namespace game
