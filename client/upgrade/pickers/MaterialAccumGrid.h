#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ISchema;

// Lets the player add up things until they are enough, such as what a pet eats: a tap takes one from the
// list. The widget around it counts what they bring.
//
//     selectGrid->Init(this, [this] { selectGrid->SetListUpdate(itemsLeft(), unitsLeft()); });
class MaterialAccumGrid : public WidgetBase {
public:
    using Things = std::vector<std::shared_ptr<ISchema>>; // each an ItemSchema or a MaterialSchema

    class Handler {
    public:
        virtual ~Handler() = default;
        // Counts what they bring. False when nothing more may be added.
        virtual bool OnAccum(const Things& accumList) = 0;
        virtual void AccumFinish() = 0; // something was added
    };

    Ref<SmartGrid> listGrid;
    Things accumList;      // what was taken, in that order; the handler may change it
    bool isMaxExp = false; // the last tap was refused

    // Nothing is taken then. The list is built anew at each refresh, without what was taken.
    void Init(ProviderSlot<Handler> handler, std::function<void()> buildList);
    // Lists these things. `pieces` has a MaterialSchema for each piece of a stack.
    void SetListUpdate(std::vector<std::shared_ptr<ItemSchema>> items,
                       std::vector<std::shared_ptr<MaterialSchema>> pieces);
    const std::vector<std::shared_ptr<ItemSchema>>& items() const { return items_; } // what is left
    const std::vector<std::shared_ptr<MaterialSchema>>& pieces() const { return pieces_; }
    void ResetAccum();
    // Whether it is among what was taken now.
    bool AddAccum(const std::shared_ptr<ISchema>& thing);
    void MaxExpCheck(bool mayAdd) { isMaxExp = !mayAdd; }

    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    int32_t count() const { return static_cast<int32_t>(pieces_.size() + items_.size()); }
    void showCell(SceneObject& cell, int32_t place, bool force);
    void OnListItemClicked(const ItemIconWidget& icon);

    ProviderSlot<Handler> handler_;
    std::function<void()> buildList_;
    std::vector<std::shared_ptr<ItemSchema>> items_;
    std::vector<std::shared_ptr<MaterialSchema>> pieces_;
};

} // namespace game
