#pragma once

#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/inventory/selling/SellWidget.h"

namespace game {

// Sells things from the bag to somebody in the field. Its param is his id; to nobody they are thrown away.
class ItemSellWindow : public WidgetWindow,
                       public ItemSelectWidget::Handler<ItemSchema>,
                       public ItemSelectWidget::Handler<MaterialSchema> {
public:
    Ref<SellWidget> sellWidget;
    Ref<ItemSelectWidget> itemSelect;

    int32_t filter(const ItemSchema& item) override { return sellWidget->filterItem(item); }
    int32_t filter(const MaterialSchema& material) override;
    void onSelected(const std::shared_ptr<ItemSchema>& item) override;
    void onSelected(const std::shared_ptr<MaterialSchema>& material) override;

    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    void openCart();
};

} // namespace game
