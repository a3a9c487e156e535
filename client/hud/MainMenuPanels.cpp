#include "client/hud/MainMenuWindow.h"
#include "client/hud/MainUI.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/TempInventoryWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

// --- Menus ---

void MainMenuWindow::onTabChange(TabMenu& tab) {
    HudPartBase& menu = &tab == tabMainMenu ? static_cast<HudPartBase&>(mainMenu) : battleMenu;
    tab.setSelected(ShowToggleMenu(*menu.as<WidgetWindow>()));
}

// Closes the window. Each call may only close one of its inner pages, so it takes some.
static bool closes(WidgetWindow* window) {
    for (int tries = 0; window && tries < 10; ++tries) {
        window->Close(); // its answer may be that of the page
        if (!window->isActive()) return true;
    }
    return !window;
}

bool MainMenuWindow::ShowToggleMenu(WidgetWindow& menu) {
    const bool wasOpen = toggleMenu_ == &menu;
    if (toggleMenu_) toggleMenu_->Show(false);
    toggleMenu_ = nullptr;
    if (!wasOpen) {
        if (!closes(WindowManager::get<CharacterWindow>(false))) return false;
        toggleMenu_ = &menu;
        menu.Show(true);
    }
    InvalidateMenuBtns();
    return toggleMenu_;
}

bool MainMenuWindow::CloseToggleMenu() {
    const bool wasOpen = toggleMenu_ && toggleMenu_->isActive();
    if (toggleMenu_) toggleMenu_->Show(false);
    toggleMenu_ = nullptr;
    for (TabMenu* const each : {tabMainMenu.get(), tabBattleMenu.get(), tabSocial.get(), tabUnion.get()}) {
        if (each) each->setSelected(false);
    }
    InvalidateMenuBtns();
    return wasOpen;
}

// Shows the button for the temporary bag while anything waits in there.
void MainMenuWindow::InvalidateMenuBtns() {
    TempInventoryButton* const button = Btn_tempInven.made();
    if (!button) return;
    const TeamInfo* const team = Session::getTeamInfo();
    const bool waits = team && team->tempInventory.Count() > 0;
    waits ? button->Show([this] { OnShowTempInventory(); }) : button->Hide();
}
void MainMenuWindow::OnShowTempInventory() {
    CloseToggleMenu();
    auto* const bag = WindowManager::open<CharacterWindow>();
    if (!bag->tempInventoryWidget->isActive()) bag->OnShowTempInventory(); // it may be as he has left it
}

// --- Windows of battles ---

// Puts a window of a battle where its template wants it, within the room that the menu leaves free.
void MainMenuWindow::place(WidgetWindow& wnd) {
    wnd.object()->setParent(battleWindowPivot, false);
}

void MainMenuWindow::ShowBattleWindow(WidgetWindow& wnd) {
    if (waitingRoom_ && waitingRoom_->isActive()) {
        Toast::ShowMsg(Toast::Key("dungeonwaitingroom_opened"));
        return wnd.Show(false);
    }
    CloseBattleWindow(true);
    MainUI::instance->SetChatWindowActive(false);
    battleWindow_ = &wnd;
    wnd.Show(true);
    place(wnd);
}
bool MainMenuWindow::CloseBattleWindow(bool forced) {
    MainUI::instance->SetChatWindowActive(true);
    if (!battleWindow_) return false;
    const bool wasOpen = battleWindow_->isActive();
    if (forced) battleWindow_->Show(false);
    if (forced || battleWindow_->Close()) battleWindow_ = nullptr;
    return wasOpen;
}

void MainMenuWindow::ShowDungeonWaitingRoom(WidgetWindow& wnd) {
    CloseToggleMenu(); // it would lie over the room of one who was invited
    if (battleWindow_) battleWindow_->Show(false);
    waitingRoom_ = &wnd;
    wnd.Show(true);
    place(wnd);
}
bool MainMenuWindow::CloseDungeonWaitingRoom(bool force) {
    if (!waitingRoom_) return false;
    const bool wasOpen = waitingRoom_->isActive();
    if (force) {
        waitingRoom_->Show(false);
    } else {
        waitingRoom_->Close();
    }
    waitingRoom_ = nullptr;
    if (wasOpen && battleWindow_) battleWindow_->Show(true);
    return wasOpen;
}

} // namespace game
