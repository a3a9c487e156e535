#pragma once

#include <functional>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/items/ItemType.h"

namespace game {

// Lets the player choose one of several materials, such as the stone that an upgrade uses up. It shows how
// many he has of each.
//
//     stoneGrid->Init(stones, this); // in the window's Show; it is a MaterialSelectGrid::Handler
//     request.stone = stoneGrid->GetSelected();
//
// In DoInvalidate the window refreshes it, too: a choice of which nothing is left ends then, without a word.
class MaterialSelectGrid : public WidgetBase {
public:
    class Handler {
    public:
        virtual ~Handler() = default;
        virtual void onChanged() = 0; // another choice, or none
    };

    Ref<SmartGrid> listGrid;
    Ref<ItemIconWidget> selectedIcon; // repeats the choice; may be absent

    // Nothing is chosen then. A tap on what the player lacks leads to where he gets it.
    void Init(std::vector<ItemType> types, ProviderSlot<Handler> handler,
              std::function<void(ItemType)> gotoshop = {});

    ItemType GetSelected() const { return selected_; } // None for nothing
    // Chooses a material as the player does, wherever the list stands. What is not there or used up leaves
    // nothing chosen.
    void setSelectItem(ItemType type);
    // None when it is not in sight.
    ItemIconWidget* iconOf(ItemType type) const;

    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    void RefreshCounts();
    void showCell(ItemIconWidget& icon, std::size_t place);
    int32_t countOf(ItemType type) const; // 0 also for what is not offered
    void choose(ItemType type);

    std::vector<ItemType> types_;
    std::vector<int32_t> counts_; // of each
    ProviderSlot<Handler> handler_;
    std::function<void(ItemType)> gotoshop_;
    ItemType selected_ = ItemType::None;
};

} // namespace game
