/*
 * Shows a stop button while QuestManager has an active quest, looking again on every frame, and
 * deactivates that quest at a click.
 */
#include "client/hud/quests/QuestAutoUI.h"

#include "client/battle/control/quests/QuestManager.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(QuestAutoUI, Component, Btn_deactivate)

void QuestAutoUI::onCreate() {
    GUIHelper::AddButtonHandler(Btn_deactivate, [] { QuestManager::instance().DeactivateQuest(); });
    onFrame();
}
void QuestAutoUI::onFrame() {
    Btn_deactivate->object()->setActive(QuestManager::instance().activeQuest() != nullptr);
}

} // namespace game
