/*
 * Offers a tutorial together with a reward, and on consent leads the player to its subject in the
 * main menu. Show remembers the type and fills in the texts from the table of subjects.
 * OnOpenBeginnerTutorial uses that type to start the tutorial and to register what its steps do,
 * so Show has to come first.
 */
#include "client/widgets/popups/BeginnerTutorialPopUp.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/hud/MainUI.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/tabs/TabMenu.h"
#include "engine/templates/Authored.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(BeginnerTutorialPopUp, PopUpBase, txt_title, txt_information, grid, btnNoTutorial, btnOpenTutorial)

namespace {

struct Subject {
    TutorialInfoType type;
    const char* key;              // of its texts
    const char *tab, *menuButton; // that lead to it, by their names; some need no button
};
// Info_E_Skill takes two steps, the tab tabMainMenu and then Btn_Skill. Info_E_Strengthen is
// reached by its tab alone, hence the null.
constexpr Subject subjects[] = {{TutorialInfoType::Info_E_Skill, "skillpoint", "tabMainMenu", "Btn_Skill"},
                                {TutorialInfoType::Info_E_Strengthen, "strengthen", "tabInventory", nullptr},
                                {TutorialInfoType::Info_E_Vehicle, "vehicle", "tabMainMenu", "Btn_Vehicle"},
                                {TutorialInfoType::Info_E_Pet, "pet", "tabMainMenu", "Btn_Pet"}};

const Subject* subjectOf(TutorialInfoType type) {
    const auto* const found = std::ranges::find(subjects, type, &Subject::type);
    return found == std::end(subjects) ? nullptr : found;
}

// Null without a main menu, and also for an object that is not active, so a step can't press what
// the player doesn't have before him.
SceneObject* findInMenu(const char* name) {
    const MainMenuWindow* const menu = MainUI::instance ? MainUI::instance->mainMenuWindow() : nullptr;
    SceneObject* const found = menu ? menu->object()->find(name) : nullptr;
    return found && found->active() ? found : nullptr;
}
// Goes through the tab's own callback, as nothing else here switches the page. A tab already
// selected is left alone.
void selectTab(const char* name) {
    SceneObject* const found = findInMenu(name);
    auto* const tab = found ? found->get<TabMenu>() : nullptr;
    if (tab && !tab->selected() && tab->callback) tab->callback(*tab);
}
void pressButton(const char* name) {
    SceneObject* const found = findInMenu(name);
    auto* const button = found ? found->get<Button>() : nullptr;
    if (button) button->clicked();
}

} // namespace

void BeginnerTutorialPopUp::onCreate() {
    GUIHelper::AddButtonHandler(btnNoTutorial, [this] { DoClose(); });
    GUIHelper::AddButtonHandler(btnOpenTutorial, [this] { OnOpenBeginnerTutorial(); });
}

// A type without a subject leaves the texts as they were, but the reward and the window are still
// shown. Every text is given both numbers, skill points first and mastery points second, each 0
// without a character.
void BeginnerTutorialPopUp::Show(TutorialInfoType type, const RewardInfo* reward) {
    tutorialInfoType_ = type;
    const TeamInfo* const team = Session::getTeamInfo();
    if (const Subject* const subject = subjectOf(type)) {
        constexpr const char* category = "BeginnerTutorialPopUp";
        const std::string key = subject->key;
        txt_title->setText(LocalStringMgr::getString(category, "txt_title." + key));
        txt_information->setText(LocalStringMgr::getFormat(
            category, "txt_information." + key,
            {team ? team->getSkillPoint() : 0, team ? team->getMasteryPoint() : 0}));
    }
    RewardWidget::Set(reward, grid, RewardWidget::GridOption::All, true);
    DoShow();
}

// The tutorial points at the way there, and each tap goes a step of it.
void BeginnerTutorialPopUp::OnOpenBeginnerTutorial() {
    const MainMenuWindow* const menu = MainUI::instance ? MainUI::instance->mainMenuWindow() : nullptr;
    const Subject* const subject = subjectOf(tutorialInfoType_);
    if (menu) TutorialMgr::ForceShowTutorial(menu->object(), tutorialInfoType_);
    if (subject) {
        // The actions capture only a pointer into the constant table, not this window, which
        // closes below before they run. Tab and button are looked up at the time of the tap, since
        // the button may become active only once its tab is open.
        TutorialMgr::registerLinkAction(subject->type, 1, [subject] { selectTab(subject->tab); });
        if (subject->menuButton) {
            TutorialMgr::registerLinkAction(subject->type, 2,
                                            [subject] { pressButton(subject->menuButton); });
        }
    }
    DoClose();
}

} // namespace game
