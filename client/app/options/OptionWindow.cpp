/*
 * Sets up the option window's pages and shows the one that belongs to the selected tab. onCreate()
 * makes every page a child window, while the tabs wait for the first Show(), which fills the tab
 * group through makeTabs(). From then on both Show() and a change of tab go through
 * OnTabChanged(), which pairs tabs with pages.
 */
#include "client/app/options/OptionWindow.h"

#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(OptionWindow, WidgetWindow, bg, Tab_Info, Tab_System, Tab_Game, Tab_Nation, Tab_FandomBox, Btn_Close,
         info, system, gamefunc, nation, account, fandom)

void OptionWindow::onCreate() {
    // The qualified call passes by the Close() below, so a tap on the background or the button
    // closes the whole window even while the credits are open.
    GUIHelper::AddButtonHandler(bg, [this] { WidgetWindow::Close(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { WidgetWindow::Close(); });
    const std::initializer_list<WidgetWindow*> pages{info, system, gamefunc, nation, account, fandom};
    for (WidgetWindow* const page : pages) addChildWindow(page);
}

void OptionWindow::makeTabs() {
    std::vector<Ref<TabMenu>> all{Tab_Info, Tab_System, Tab_Game, Tab_Nation};
    const bool hasFandom = BuildSetting::currentSetting().useFandomBox &&
                           !ContentLocks::get().isLock(ContentLockType::FandomBox, true);
    // Decided once, at the first Show(): a lock that changes later neither adds nor removes this
    // tab.
    if (hasFandom) all.push_back(Tab_FandomBox);
    Tab_FandomBox->object()->setActive(hasFandom);
    tabs.init(std::move(all));
    tabs.OnTabChanged = [this](TabMenu& tab) { OnTabChanged(&tab); };
    tabs.setSelected(Tab_Info);
}

void OptionWindow::Show(bool show) {
    if (show) {
        if (tabs.tabs.empty()) makeTabs();
        // The group remembers its selected tab, so opening the window again brings back the page
        // that was shown last.
        OnTabChanged(tabs.selected());
    }
    WidgetWindow::Show(show);
}

bool OptionWindow::Close() {
    CreditsWindow* const credits = info->credits;
    if (!credits || !credits->isActive()) return WidgetWindow::Close();
    // Only the credits close here; the options stay open until Close() is called again.
    credits->onClose();
    return true;
}

void OptionWindow::OnTabChanged(const TabMenu* tab) {
    const std::pair<const TabMenu*, WidgetWindow*> pages[] = {{Tab_Info, info},
                                                              {Tab_System, system},
                                                              {Tab_Game, gamefunc},
                                                              {Tab_Nation, nation},
                                                              {Tab_FandomBox, fandom}};
    for (const auto& [each, page] : pages) {
        if (each == tab) openChildWindow(page);
    }
}

} // namespace game
