#include "client/widgets/guards/StandaloneQuitHandler.h"

#include "client/app/options/ExitConfirmWindow.h"
#include "client/platform/AppHelper.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/windows/WindowManager.h"

namespace game {

AUTHORED(StandaloneQuitHandler, Component)

void StandaloneQuitHandler::onCreate() {
    AppHelper::isApplicationQuit = false;
    Application::mayQuit = mayQuit;
}
void StandaloneQuitHandler::onDestroy() {
    AppHelper::isApplicationQuit = true;
    Application::mayQuit = nullptr;
}

bool StandaloneQuitHandler::mayQuit() {
    if (AppHelper::isApplicationQuit) return true;
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    auto* const question = WindowManager::getOverlay<ExitConfirmWindow>(true);
    if (!question) return true; // nobody could answer
    // The question is open but cannot be reached, because a loading screen covers it or everything is locked.
    // Then a second request ends the game.
    if (question->object()->activeSelf() && !Pointer::reaches(*question->object())) return true;
    question->Show(true);
    return false;
}

} // namespace game
