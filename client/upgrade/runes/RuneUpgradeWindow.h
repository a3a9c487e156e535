#pragma once

#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/upgrade/ItemUpgradeWindow.h"

namespace game {

// Shows a rune. Nothing can be done with it yet, and nobody opens it.
class RuneUpgradeWindow : public ItemUpgradeWindow, public ItemSelectWidget::Handler<ItemSchema> {
public:
    int32_t filter(const ItemSchema&) override { return 0; }
    void onSelected(const std::shared_ptr<ItemSchema>&) override {}
    void OnBtn() override {}

    // Its param is the rune.
    void Show(bool show) override;
    COMPONENT
};

} // namespace game
