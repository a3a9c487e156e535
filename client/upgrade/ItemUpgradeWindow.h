#pragma once

#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

// A window that works on one item: makes it stronger, mends it. It shows the item; what its button does and
// costs is up to who derives from it.
class ItemUpgradeWindow : public WidgetWindow {
public:
    Ref<ItemIconWidget> icon;
    Ref<Button> btn;
    Ref<Label> tmp_price; // may be absent

    // The player's own item where he has it, so that it is always as it is now.
    const std::shared_ptr<ItemSchema>& mainItem() const { return mainItem_; }
    const ItemData* mainItemData() const; // its row, null for none
    bool isThere() const;                 // he still has it

    virtual void OnBtn() = 0;
    virtual void Clear();
    // Takes the item with that id that the player has, else this one.
    virtual void Set(const std::shared_ptr<ItemSchema>& item, bool invalidate);

    // It lies over the window that has opened it.
    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<ItemSchema> mainItem_;
};

} // namespace game
