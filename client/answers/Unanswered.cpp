/*
 * Shows a toast about a lost answer once FieldBattleSceneParam::untilBack has ended. The loss of
 * the connection starts the usual text if a press was still unanswered; tellUnanswered starts a
 * caller's own text, and isTold makes the usual one give way to it.
 */
#include "client/answers/Unanswered.h"

#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/net/GameClient.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"

namespace game {

static Routine tellWhenBack(ToastKey text) {
    co_await FieldBattleSceneParam::untilBack();
    Toast::ShowMsg(hint(text));
}

static bool isTold = false; // by a text of its own

static Routine tellUsual() {
    co_await FieldBattleSceneParam::untilBack();
    // Looked at after the wait, so that a text of its own that was asked for meanwhile still
    // counts.
    const bool readsMore = isTold || Toast::isShown(); // as that he has lost his battle
    if (!readsMore) Toast::ShowMsg(hint("unanswered"));
}

// The variable is there for its initializer, which adds the listener when the program starts.
[[maybe_unused]] static const int hearsOfLostLines = GameClient::connectionLost.add([] {
    auto* const windows = WindowManager::instance();
    // Without windows the press is not taken, as the second test is then skipped.
    if (!windows || !CustomRaycaster::takeUnansweredPress()) return;
    isTold = false;
    windows->startForLife(tellUsual());
});

void tellUnanswered(ToastKey text) {
    isTold = true;
    if (auto* const windows = WindowManager::instance()) windows->startForLife(tellWhenBack(std::move(text)));
}

ErrorCallback tellsIfLost(ToastKey text) {
    return [text = std::move(text)](const ReqError& error) {
        if (isLineLost() && error.errType == ReqError::Type::TimeOut) tellUnanswered(text);
    };
}

} // namespace game
