#pragma once

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/picking/ItemSelectWidget.h"
#include "records/team/items/ItemSchema.h"

namespace game {

// Equipment of which the player does not know yet how good it is. What he taps is shown beside the list, and
// can be identified there.
class ItemIdentifyWindow : public WidgetWindow, public ItemSelectWidget::Handler<ItemSchema> {
public:
    Ref<ItemSelectWidget> itemSelect;
    Ref<SceneObject> detailWindowPivot; // where details open

    ItemDetailWindow* detailWindow() { return detailWindow_.Get(true); }

    int32_t filter(const ItemSchema& item) override { return item.unidentified(); }
    void onSelected(const std::shared_ptr<ItemSchema>& item) override;

    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    DelayedUILoader<ItemDetailWindow> detailWindow_{[this] { return detailWindowPivot.get(); },
                                                    "Ui/Windows/ItemDetailWindow"};
};

} // namespace game
