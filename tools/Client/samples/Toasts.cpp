/*
 * Shows a toast directly, without a window class of its own.
 */
#include "client/ui/toasts/Toast.h"
#include "tools/Client/Sample.h"

namespace game {

static const Sample sample("Toast", [] { Toast::ShowMsg("The bag is full"); });

} // namespace game
