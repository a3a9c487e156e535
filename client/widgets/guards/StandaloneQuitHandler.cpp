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
    // Who wants it again cannot either: a loading screen lies over the question, or everything is locked.
    if (question->object()->activeSelf() && !Pointer::reaches(*question->object())) return true;
    question->Show(true);
    return false;
}

} // namespace game
