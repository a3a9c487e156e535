#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/filter/ItemFilterRules.h"
#include "client/ui/tabs/TabMenu.h"
#include "client/ui/windows/DelayedUILoader.h"
#include "data/locks/ContentLockType.h"

namespace game {

class ItemFilterOptionWidget;

// The way to a filter, in the window that needs one. It is lit while the filter takes anything. The template
// says what it is for, the window what then happens:
//
//     filterTab->containAction = [this] { feed(filterTab->GetItemList(mine().inventory.items)); };
class ItemFilterTab : public TabMenu {
public:
    ItemFilter::WidgetType widgetType = ItemFilter::WidgetType::InventorySell;
    ContentLockType lock = ContentLockType::None;

    std::function<void()> containAction; // the filter closes before it

    // What is taken of a list by what is saved now, in its order.
    template <class Thing>
    std::vector<std::shared_ptr<Thing>> GetItemList(const std::vector<std::shared_ptr<Thing>>& things) const {
        const ItemFilter filter = ItemFilter::saved(widgetType);
        return ItemFilterRules(widgetType, filter).of(things);
    }

    void OnClick() override;
    void onEnable() override;
    COMPONENT

private:
    void showState();

    DelayedUILoader<ItemFilterOptionWidget> filterWidget_{[this] { return object(); },
                                                          "Ui/Widgets/ItemFilterOptionWidget"};
};

} // namespace game
