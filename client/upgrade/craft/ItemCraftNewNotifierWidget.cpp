/*
 * Announces a recipe: Show switches the object on and fills it, and a tap switches it off.
 */
#include "client/upgrade/craft/ItemCraftNewNotifierWidget.h"

#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/craft/CraftData.h"

namespace game {

AUTHORED(ItemCraftNewNotifierWidget, Component, itemIcon, tmp_name, table)

void ItemCraftNewNotifierWidget::onCreate() {
    onClick(object(), [this] { object()->setActive(false); });
}

void ItemCraftNewNotifierWidget::Show(const CraftData& recipe) {
    object()->setActive(true);
    table.SetState(recipe.job);
    itemIcon->Set(recipe.id, true);
    // The icon must not keep the tap for itself, since the tap is to close the notice.
    itemIcon->clickable = false;
    GUIHelper::setText(tmp_name, ItemDescTool::BuildName(recipe.id, true));
}

} // namespace game
