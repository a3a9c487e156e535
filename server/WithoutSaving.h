#pragma once

namespace game {

class NetMsgBase;

// What players may ask for while the server cannot save: to look, to meet and to play. None of these replies
// promises anything that lasts. All others are refused.
bool goesWithoutSaving(const NetMsgBase& request);

} // namespace game
