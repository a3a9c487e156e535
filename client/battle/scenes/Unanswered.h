#pragma once

#include "client/net/GameRequest.h"
#include "client/ui/toasts/ToastKey.h"

namespace game {

// Tells the player that a request had no answer, once he is back if he has lost the line. It is for what
// leaves him and what he pays: the server may have done it, and he would do it twice.
void tellUnanswered(ToastKey text);

// The same for requests that are without an answer for good only when the line was lost:
//
//     ask(this, request, sent, tellsIfLost(Toast::Key("sendmail.unanswered")));
ErrorCallback tellsIfLost(ToastKey text);

} // namespace game
