#include "client/inventory/details/ItemAvailableClassesWidget.h"

#include "client/ui/windows/Window.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"

namespace game {

AUTHORED(ItemAvailableClassesWidget, Component, available)

void ItemAvailableClassesWidget::Show(const ItemData& itemData) {
    if (!EngineHelper::setActive(object(), itemData.isEquip() || itemData.isCostume())) return;
    const bool fits = itemData.canApplyByRace(Session::raceType()) == ApplyResult::Success;
    available->setText(textOf("etcmsg", fits ? "equipable" : "unequipable"));
    available->color = fits ? Color{0.8f, 1, 1, 1} : Color{1, 0.2f, 0.4f, 1};
}

} // namespace game
