#pragma once

#include "client/ui/toasts/ToastKey.h"

namespace game {

// For a toast without which all goes on as well. Texts, which operators write, may lack it: then it is none.
//
//     Toast::ShowMsg(hint("push.nothing"));
ToastKey hint(ToastKey key);
ToastKey hint(std::string key); // of "toasts"

} // namespace game
