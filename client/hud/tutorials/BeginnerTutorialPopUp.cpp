/*
 * Shows a pop-up with texts and a reward for one tutorial subject and, if the player agrees,
 * starts the tutorial that leads there. A table ties a subject to its text key, a tab and perhaps
 * a menu button; Show uses the key, and OnOpenBeginnerTutorial registers tab and button as steps 1
 * and 2. These steps may run after the pop-up has closed, so they hold a table entry and nothing
 * of the pop-up itself.
 */
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/tabs/TabMenu.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(BeginnerTutorialPopUp, PopUpBase, txt_title, txt_information, grid, btnNoTutorial, btnOpenTutorial)

namespace {

struct Subject {
    TutorialInfoType type;
    const char* key;                   // of its texts
    // Pointers to members, so that the table needs no window to exist; selectTab and pressButton
    // look the window up when they run.
    Ref<TabMenu> MainMenuWindow::*tab; // that leads to where it is of use
    Ref<Button> MenuWindow::*button;   // the same, in the menu of the tab; none where the tab is enough
};
constexpr Subject subjects[] = {
    {TutorialInfoType::Info_E_Skill, "skillpoint", &MainMenuWindow::tabMainMenu, &MenuWindow::Btn_Skill},
    {TutorialInfoType::Info_E_Strengthen, "strengthen", &MainMenuWindow::tabInventory, nullptr},
    {TutorialInfoType::Info_E_Vehicle, "vehicle", &MainMenuWindow::tabMainMenu, &MenuWindow::Btn_Vehicle},
    {TutorialInfoType::Info_E_Pet, "pet", &MainMenuWindow::tabMainMenu, &MenuWindow::Btn_Pet}};

const Subject* subjectOf(TutorialInfoType type) {
    const auto* const found = std::ranges::find(subjects, type, &Subject::type);
    // Null for a type without an entry; Show then leaves title and text as they were, and no steps
    // are registered.
    return found == std::end(subjects) ? nullptr : found;
}

MainMenuWindow* mainMenu() {
    return WindowManager::get<MainMenuWindow>(false);
}
void selectTab(const Subject& subject) {
    const Ref<TabMenu> tab = mainMenu() ? mainMenu()->*subject.tab : nullptr;
    // A tab that is already selected is left alone, as its callback would otherwise run again.
    if (tab && tab->object()->active() && !tab->selected() && tab->callback) tab->callback(*tab);
}
void pressButton(const Subject& subject) {
    // The menu may not be made yet, in which case the press does nothing.
    const MenuWindow* const menu = mainMenu() ? mainMenu()->mainMenu.made() : nullptr;
    if (menu && menu->*subject.button) (menu->*subject.button)->clicked();
}

} // namespace

void BeginnerTutorialPopUp::onCreate() {
    GUIHelper::AddButtonHandler(btnNoTutorial, [this] { DoClose(); });
    GUIHelper::AddButtonHandler(btnOpenTutorial, [this] { OnOpenBeginnerTutorial(); });
}

void BeginnerTutorialPopUp::Show(TutorialInfoType type, const RewardInfo* reward) {
    tutorialInfoType_ = type;
    const TeamInfo* const team = Session::getTeamInfo();
    if (const Subject* const subject = subjectOf(type)) {
        constexpr const char* category = "BeginnerTutorialPopUp";
        const std::string key = subject->key;
        txt_title->setText(LocalStringMgr::getString(category, "txt_title." + key));
        // Both numbers go to the text whatever the subject, skill points first and mastery points
        // second; without a team they are 0.
        txt_information->setText(LocalStringMgr::getFormat(
            category, "txt_information." + key,
            {team ? team->getSkillPoint() : 0, team ? team->getMasteryPoint() : 0}));
    }
    RewardWidget::Set(reward, grid, RewardWidget::GridOption::All, true);
    DoShow();
}

// Begins a tutorial that leads to the subject step by step: each tap opens the next menu.
void BeginnerTutorialPopUp::OnOpenBeginnerTutorial() {
    const Subject* const subject = subjectOf(tutorialInfoType_);
    if (mainMenu()) TutorialMgr::ForceShowTutorial(mainMenu()->object(), tutorialInfoType_);
    if (subject) {
        TutorialMgr::registerLinkAction(subject->type, 1, [subject] { selectTab(*subject); });
        // Info_E_Strengthen has no button and ends with step 1, at the inventory tab; Info_E_Pet
        // goes on to step 2, which presses Btn_Pet.
        if (subject->button) {
            TutorialMgr::registerLinkAction(subject->type, 2, [subject] { pressButton(*subject); });
        }
    }
    DoClose();
}

} // namespace game
