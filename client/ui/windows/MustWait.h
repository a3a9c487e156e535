#pragma once

#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ask.h"

namespace game {

// Whether `ask` would not send a request of that class, as an earlier one has no answer yet. The player reads
// so. For who closes his window with the request, or has just been told yes, as if it was done:
//
//     if (mustWait<CompetitionCreate>()) return;
//     ask(this, request);
//     Close();
template <class Message>
bool mustWait() {
    if (internal::underWay<Message>.expired()) return false;
    if (!CustomRaycaster::IsLocked()) Toast::ShowMsg(Toast::Key("waitsforanswer"));
    return true;
}

} // namespace game
