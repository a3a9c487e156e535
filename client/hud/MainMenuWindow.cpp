#include "client/hud/MainMenuWindow.h"

#include "client/app/options/ExitConfirmWindow.h"
#include "client/hud/MainUI.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/windows/Window.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(MainMenuWindow, WidgetWindow, hudRoot, chatBaloonRoot, heroControlWidget, mainTargetHud,
         bossTargetHud, dungeonUIPivot, Btn_Option)

void MainMenuWindow::onCreate() {
    HudPartBase* const shown[] = {&minimap,       &questlist,     &targetSelect,     &party,
                                  &chatMini,      &channelWidget, &globalDropStatus, &pkDeathWidget,
                                  &Btn_tempInven, &eventButtons,  &screenShotWidget};
    for (HudPartBase* const each : shown) each->bring();
    bossTargetHud->object()->setActive(false);
    onClick(Btn_Option, [] { MainUI::instance->showOptionWindow(); });
}

// The numbers that rise from units run on behind another window.
static void showNumbers(bool show) {
    SceneObject* const root = IMainUI::instance ? IMainUI::instance->hudTextRoot() : nullptr;
    Canvas* const canvas = root ? root->get<Canvas>() : nullptr;
    if (canvas) canvas->setEnabled(show);
}
void MainMenuWindow::onEnable() {
    showNumbers(true);
}
void MainMenuWindow::onDisable() {
    showNumbers(false);
}

void MainMenuWindow::init(const FieldData&) {}

int32_t MainMenuWindow::ChannelNumber() const {
    return IMainUI::instance->ChannelNumber;
}

// When nothing else is open, the player may want to leave.
bool MainMenuWindow::Close() {
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    auto* const exit = WindowManager::getOverlay<ExitConfirmWindow>(true);
    if (exit) exit->Show(!exit->isActive());
    return false;
}

} // namespace game
