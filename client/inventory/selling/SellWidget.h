#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "records/team/items/ItemMaterialList.h"

namespace game {

// A cart: the things that the player has picked, and what they will bring. The list of his bag beside it
// shows what is left over: `filterItem` and `filterMaterial`.
class SellWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;
    Ref<Button> Btn_Clear;
    Ref<Label> tmp_sellTotalGold, tmp_sellTotalTopaz;
    Ref<Label> tmp_sellCount;        // may be absent
    std::function<void()> onClicked; // something was taken out by a tap
    std::function<bool()> onClose;   // false: it stays open

    void addItem(const std::shared_ptr<ItemSchema>& item); // one that nobody buys only gives a toast
    // Of the bag's stack, or of a copy of it.
    void addMaterial(const std::shared_ptr<MaterialSchema>& mat, int32_t number);
    void Clear();

    bool filterItem(const ItemSchema& item) const;
    // How many of a stack of `number` can still be picked. Where the stack has shrunk meanwhile, so does what
    // is in the cart.
    int32_t filterMaterial(const MaterialSchema& mat, int32_t number);
    const ItemMaterialList& GetItemList() const { return list_; }

    void Show(bool show) override; // it begins empty
    bool Close() override;
    void DoInvalidate() override;
    int32_t count() const override { return list_.Count(); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override;
    COMPONENT

private:
    void remove(const ItemMaterialList::Element& tapped);

    ItemMaterialList list_;
};

} // namespace game
