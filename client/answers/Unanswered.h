#pragma once

#include "client/net/GameRequest.h"
#include "client/net/LostLine.h"
#include "client/ui/toasts/ToastKey.h"

namespace game {

// Tells the player that a request had no answer, once he is back if he has lost the line: the server may have
// done it, and he would do it twice. Whoever loses the line while he waits for what he has pressed reads a
// usual text. This is for what he cannot see by himself then, as it has left him.
void tellUnanswered(ToastKey text);

// The same for requests that are without an answer for good only when the line was lost:
//
//     ask(this, request, sent, tellsIfLost(Toast::Key("sendmail.unanswered")));
ErrorCallback tellsIfLost(ToastKey text);

} // namespace game
