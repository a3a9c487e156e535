#include "client/modes/BattleMenu.h"

#include "client/battle/view/WorldProxy.h"
#include "client/hud/MainUI.h"
#include "client/modes/worldboss/WorldBossWindow.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldTable.h"

namespace game {

AUTHORED(BattleMenu, WidgetWindow)

bool BattleMenu::isInField() {
    const WorldProxy* const world = WorldProxy::instance();
    const bool isField = world && world->fieldData().isField();
    if (!isField) Toast::ShowMsg(Toast::Key("battlemenu.onlyinfield"));
    return isField;
}

void BattleMenu::show(BattleWindow& window, const std::string& fieldId) {
    MainMenuWindow* const menu = MainUI::instance ? MainUI::instance->mainMenuWindow() : nullptr;
    if (!menu) return;
    menu->ShowBattleWindow(window);
    menu->CloseToggleMenu();
    if (const FieldData* const field = Data::FieldTable()->Get(fieldId)) window.SelectField(*field);
}

bool BattleMenu::Open(BattleType type, const std::string& fieldId) {
    switch (type) {
        case BattleType::WorldBoss:
            return Open<WorldBossWindow>(fieldId);
        default:
            return false;
    }
}

bool BattleMenu::Open(ContentType content, const std::string& fieldId) {
    if (content == ContentType::Battle_WorldBoss) return Open<WorldBossWindow>(fieldId);
    if (isInField()) Toast::ShowMsg(Toast::Key("contents.locked.develop"));
    return false;
}

} // namespace game
