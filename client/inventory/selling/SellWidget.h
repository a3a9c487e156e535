#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "records/team/items/ItemMaterialList.h"

namespace game {

// A cart: the things that the player has picked, what they will bring, and their sale. The list of his bag
// beside it shows what is left over: `filterItem` and `filterMaterial`.
class SellWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;
    Ref<Button> Btn_Sell; // may be absent: a cart that only holds things
    Ref<Button> Btn_Clear;
    Ref<Label> tmp_sellTotalGold, tmp_sellTotalTopaz;
    Ref<Label> tmp_sellCount;     // may be absent
    std::string sellTo;           // who buys: "inventory", "costume" or an npc; to nobody it is thrown away
    std::function<void()> onSell; // all of it is sold
    std::function<void()> onClicked; // something was taken out by a tap
    std::function<bool()> onClose;   // false: it stays open

    // What nobody buys only gives a toast.
    void addItem(const std::shared_ptr<ItemSchema>& item);
    // Adds so many pieces of a stack in the bag, or of a copy of that stack.
    void addMaterial(const std::shared_ptr<MaterialSchema>& mat, int32_t number);
    // Adds everything that can be sold and that the player has not locked. Stacks are added as a whole.
    void addAll(const std::vector<std::shared_ptr<ItemSchema>>& items,
                const std::vector<std::shared_ptr<MaterialSchema>>& mats = {});
    void Clear();

    bool filterItem(const ItemSchema& item) const;
    // How many of a stack of `number` can still be picked. Where the stack has shrunk meanwhile, so does what
    // is in the cart.
    int32_t filterMaterial(const MaterialSchema& mat, int32_t number);
    const ItemMaterialList& GetItemList() const { return list_; }
    // Sells all that is in it now, once the player has confirmed what is precious.
    void OnSell();

    void Show(bool show) override; // it begins empty
    bool Close() override;
    void DoInvalidate() override;
    int32_t count() const override { return list_.Count(); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override;
    COMPONENT

private:
    void put(const std::shared_ptr<MaterialSchema>& mat, int32_t number);
    void OnIconClicked(const ItemMaterialList::Element& tapped);
    void takeOut(const ItemMaterialList::Element& sold);
    void leaveOutWhatIsGone();
    void sellNextPage();

    ItemMaterialList list_;
    std::shared_ptr<ItemMaterialList> sale_; // what of it the player has agreed to sell, until he closes it
};

} // namespace game
