/*
 * Each of the four tabs has its own page, and subWidgetRefresh tells every page whether its tab is
 * selected. Opening the window and changing the tab both go through it, while DoInvalidate reaches
 * just the pages that are active at that moment.
 */
#include "client/guild/manage/GuildManagerWindow.h"

#include "client/guild/manage/GuildManageApplicantsWidget.h"
#include "client/guild/manage/GuildManageBasicWidget.h"
#include "client/guild/manage/GuildManageMembersWidget.h"
#include "client/guild/manage/GuildManageTaxWidget.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GuildManagerWindow, GuildPage, Tab_Basic, Tab_Members, Tab_Applicants, Tab_Tax, basic, members,
         applicants, tax, answered)

void GuildManagerWindow::onCreate() {
    tabs_.init<TabMenu>({Tab_Basic, Tab_Members, Tab_Applicants, Tab_Tax});
    tabs_.OnTabChanged = [this](TabMenu&) { subWidgetRefresh(); };
}

void GuildManagerWindow::Show(bool show) {
    GuildPage::Show(show);
    if (!show) return;
    tabs_.setSelected(Tab_Basic);
    // Called directly, so the pages are right even if the first tab was already selected and
    // nothing changed.
    subWidgetRefresh();
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_24);
}

void GuildManagerWindow::subWidgetRefresh() {
    const std::pair<WidgetBase*, TabMenu*> pages[] = {
        {basic, Tab_Basic}, {members, Tab_Members}, {applicants, Tab_Applicants}, {tax, Tab_Tax}};
    for (const auto& [page, tab] : pages) page->Show(tab->selected());
    // Hidden on every switch; DoInvalidate shows it again if the applicants' page is closed while
    // its tab is still selected.
    answered->setActive(false);
}

void GuildManagerWindow::DoInvalidate() {
    for (WidgetBase* const page : std::initializer_list<WidgetBase*>{basic, members, applicants, tax}) {
        if (page->isActive()) page->Invalidate();
    }
    answered->setActive(Tab_Applicants->selected() && !applicants->isActive());
}

} // namespace game
