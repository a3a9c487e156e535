/*
 * Shows a hint about an unanswered request, but only after untilBack has ended. tellsIfLost makes
 * an error callback that leads there for timeouts alone.
 */
#include "client/battle/scenes/Unanswered.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/net/GameClient.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"

namespace game {

static Routine tellWhenBack(ToastKey text) {
    co_await FieldBattleSceneParam::untilBack();
    Toast::ShowMsg(hint(text));
}

void tellUnanswered(ToastKey text) {
    // The window manager runs the wait; without one, nothing is shown.
    if (auto* const windows = WindowManager::instance()) windows->startForLife(tellWhenBack(std::move(text)));
}

ErrorCallback tellsIfLost(ToastKey text) {
    return [text = std::move(text)](const ReqError& error) {
        const GameClient* const client = GameClient::Instance;
        // Asked when the error arrives, not when the callback is made.
        const bool isLost = client && !client->IsConnected(false);
        if (isLost && error.errType == ReqError::Type::TimeOut) tellUnanswered(text);
    };
}

} // namespace game
