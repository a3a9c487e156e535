/*
 * Shows whether the player's character can wear a thing, and on a tap opens the list of classes
 * for it. Show keeps a bare pointer to the row it is given, so that row has to live as long as a
 * tap can come.
 */
#include "client/inventory/details/ItemAvailableClassesWidget.h"

#include "client/inventory/details/ItemAvailableClassesDetailWindow.h"
#include "client/ui/windows/Window.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"

namespace game {

AUTHORED(ItemAvailableClassesWidget, Component, available)

void ItemAvailableClassesWidget::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
    object()->get<ButtonHandler>()->SetAutoRefreshGraphics(false); // its colour says something else
}

void ItemAvailableClassesWidget::Show(const ItemData& itemData) {
    const bool isWorn = itemData.isEquip() || itemData.isCostume();
    itemData_ = isWorn ? &itemData : nullptr;
    if (!EngineHelper::setActive(object(), isWorn)) return;
    // Without team info the answer is no, and the race isn't looked at.
    const bool fits =
        Session::getTeamInfo() && itemData.canApplyByRace(Session::raceType()) == ApplyResult::Success;
    available->setText(textOf("etcmsg", fits ? "equipable" : "unequipable"));
    available->color = fits ? color_available : color_notavailable;
}

void ItemAvailableClassesWidget::OnClick() {
    if (itemData_) ItemAvailableClassesDetailWindow::Show(*object(), *itemData_);
}

} // namespace game
