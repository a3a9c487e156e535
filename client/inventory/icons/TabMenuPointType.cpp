/*
 * Gives a points tab the picture of its reward type, and turns a tap on the tab into a call that
 * names that type.
 */
#include "client/inventory/icons/TabMenuPointType.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TabMenuPointType, TabMenu, icon)

void TabMenuPointType::Set(RewardType pointType, bool isSelected,
                           std::function<void(RewardType)> onClickPointType) {
    GUIHelper::setSprite(icon, ItemIconWidget::GetPointIconByRewardType(pointType, true));
    icon->setNativeSize();
    setSelected(isSelected);
    callback = [pointType, chosen = std::move(onClickPointType)](TabMenu&) {
        // An empty function is allowed: a tap then does nothing.
        if (chosen) chosen(pointType);
    };
}

} // namespace game
