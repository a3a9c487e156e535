/*
 * Connects the menu's two buttons when it is created: Btn_Resume hides the menu's own object, and
 * Btn_Exit calls Exit.
 */
#include "client/modes/BattleGameMenuWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleGameMenuWidget, Component, Btn_Resume, Btn_Exit)

void BattleGameMenuWidget::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Resume, [this] { Resume(); });
    GUIHelper::AddButtonHandler(Btn_Exit, [this] { Exit(); });
}

} // namespace game
