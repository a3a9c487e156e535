#pragma once

namespace game {

class NetMsgBase;

// What players may ask for while the server cannot save: to look, to meet and to play. Nobody loses by it
// when it is forgotten, and nobody is told that he has something which may be gone tomorrow.
bool goesWithoutSaving(const NetMsgBase& request);

} // namespace game
