/*
 * Draws an item's picture over a ground styled by grade, and hands the item to the callback on a
 * tap.
 */
#include "client/inventory/ItemIconWidget.h"

#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/texts/ItemDescTool.h"
#include "core/generic/EnumUtil.h"
#include "data/items/ItemData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ItemIconWidget, Component, icon, optional(selected))

void ItemIconWidget::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        // Before the first Set there is no item, and a tap does nothing.
        if (callback && item_) callback(*item_);
    });
}

void ItemIconWidget::Set(const ItemData& newItem, const RaceType& race) {
    // Only the address is kept, so the data must outlive its use here.
    item_ = &newItem;
    GUIHelper::setSprite(icon, ItemDescTool::getIcon(newItem, race));
    if (auto* const ground = object()->get<Image>()) ground->style = Style("slot-" + toText(newItem.grade));
}

} // namespace game
