/*
 * Holds what windows that spend things on a pet have in common: it shows the selection panel along
 * with the window and draws mainPet_, while the deriving class decides in upgradable and OnBtn
 * what the button does.
 */
#include "client/skills/pets/PetUpgradeWindow.h"

#include "client/ui/windows/Window.h"
#include "records/team/pets/PetSchema.h"

namespace game {

AUTHORED(PetUpgradeWindow, WidgetWindow, effLoopPath, effFailPath, effSuccessPath, icon, select, btn,
         tmp_price)

const PetData* PetUpgradeWindow::mainPetData() const {
    return mainPet_ ? mainPet_->data() : nullptr;
}

void PetUpgradeWindow::onCreate() {
    onClick(btn, [this] { OnBtn(); });
}

void PetUpgradeWindow::Show(bool show) {
    select->Show(show);
    SceneObject &beside = *select->object(), &window = *object();
    if (beside.parent() == window.parent()) { // it lies right over the window
        // Moving the panel up from below takes it out first, which lowers the window's index by
        // one. With the window at 4, a panel at 2 goes to 4, as the window slips to 3; a panel at
        // 6 goes to 5.
        beside.setIndex(window.index() + (beside.index() < window.index() ? 0 : 1));
    }
    WidgetWindow::Show(show);
}

void PetUpgradeWindow::DoInvalidate() {
    select->DoInvalidate();
    if (EngineHelper::setActive(icon, mainPet_ != nullptr)) icon->Set(mainPet_, true);
    GUIHelper::SetInteractable(btn, upgradable());
}

} // namespace game
