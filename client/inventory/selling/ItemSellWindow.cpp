/*
 * Joins a list of the bag with a cart. What is tapped in the list goes into the cart, and the list
 * asks the cart through filter how much is left to pick.
 */
#include "client/inventory/selling/ItemSellWindow.h"

#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(ItemSellWindow, WidgetWindow, sellWidget, itemSelect)

void ItemSellWindow::Show(bool show) {
    if (show) {
        sellWidget->sellTo = getParam<std::string>();
        sellWidget->onSell = [this] { Invalidate(); };
        sellWidget->Show(true);
        itemSelect->SetHandler(itemSelect->Tab_All, this, this, false);
    }
    WidgetWindow::Show(show);
}

void ItemSellWindow::DoInvalidate() {
    sellWidget->DoInvalidate();
    itemSelect->DoInvalidate();
}

void ItemSellWindow::openCart() {
    // Only when it is closed, because showing the cart empties it.
    if (!sellWidget->isActive()) sellWidget->Show(true);
}

int32_t ItemSellWindow::filter(const MaterialSchema& material) {
    // With 4 of a stack of 10 in the open cart, 6 are left; with the cart closed the whole stack
    // is listed.
    return sellWidget->isActive() ? sellWidget->filterMaterial(material, material.num) : material.num;
}

void ItemSellWindow::onSelected(const std::shared_ptr<ItemSchema>& item) {
    openCart();
    sellWidget->addItem(item);
    DoInvalidate();
}
void ItemSellWindow::onSelected(const std::shared_ptr<MaterialSchema>& material) {
    openCart();
    const ItemData* const data = material->data();
    if (!data || data->GetFlag(ItemFlag::NoSell)) // it is listed while the cart is closed
        return Toast::ShowMsg(Toast::Key("invalid_itemflag_nosell"));
    sellWidget->addMaterial(material, material->num);
    DoInvalidate();
}

} // namespace game
