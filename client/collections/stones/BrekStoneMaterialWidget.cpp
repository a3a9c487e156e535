/*
 * Shows a stone's icon and a mark once the stone has been completed, and can play an effect for a
 * moment.
 */
#include "client/collections/stones/BrekStoneMaterialWidget.h"

#include "client/collections/BrekStoneDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/BrekStoneTable.h"

namespace game {

AUTHORED(BrekStoneMaterialWidget, WidgetBase, icon, completedAll, optional(fxObtain))

void BrekStoneMaterialWidget::Set(const BrekStoneData& data) {
    BrekStoneDescTool::SetIconTex(data, *icon);
    EngineHelper::setActive(completedAll, mine().isBrekStoneCompleted(data.id));
}

void BrekStoneMaterialWidget::setObtained() {
    constexpr float duration = 1.5f;
    EngineHelper::setActive(fxObtain, true);
    if (fxObtain) start(EngineHelper::HideAfter(fxObtain, duration));
}
void BrekStoneMaterialWidget::onDisable() {
    // The widget may be disabled before the effect's time is over; hiding it here keeps it from
    // showing when the widget comes back.
    EngineHelper::setActive(fxObtain, false);
}

} // namespace game
