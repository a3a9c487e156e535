/*
 * Shows an icon while there is a hot time and, on a tap, a panel with its rates. A change reported
 * by GlobalDropManager leads to DoInvalidate, which hands the current rates to every label.
 */
#include "client/events/GlobalDropStatusUI.h"

#include "client/news/events/GlobalDropManager.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GlobalDropStatusLabel, WidgetBase, hotTimeType, label)
AUTHORED(GlobalDropStatusUI, WidgetBase, mainIcon, descPanel, labels)

void GlobalDropStatusLabel::SetValue(const HotTimes& values) {
    const float rate = values.of(hotTimeType);
    object()->setActive(rate != 0);
    GUIHelper::setPercent(label, rate, 0);
}

void GlobalDropStatusUI::onCreate() {
    GUIHelper::AddButtonHandler(mainIcon, [this] { descPanel->setActive(!descPanel->activeSelf()); });
    listen(GlobalDropManager::onChanged, [this] { DoInvalidate(); });
    descPanel->setActive(false);
    // Catches up with what changed before the listener was there.
    DoInvalidate();
}

void GlobalDropStatusUI::DoInvalidate() {
    const GlobalDropManager* const drops = GlobalDropManager::Instance;
    const bool isHot = drops && drops->anyHottime();
    mainIcon->object()->setActive(isHot);
    // With the icon hidden no tap could close the panel, so it closes too, and it stays closed
    // when the next hot time begins.
    if (!isHot) descPanel->setActive(false);
    for (GlobalDropStatusLabel* const each : labels) each->SetValue(GlobalDropManager::hotTimes());
}

} // namespace game
