#pragma once

#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Window.h"
#include "tests/support/steps/BuyOne.h"

namespace game {

// All that some menus of the store have. A tap buys one. Its test names it:
//
//     AUTHORED(StallWindow, WidgetWindow, rows<StoreListItem>(grid))
class StallWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;

    // Opens a window with tiles from that template in Ui/Widgets/, so many in a row.
    // Templates::removeAddedFiles() ends it.
    static StallWindow* open(std::vector<StoreMenuCategory> menus, const char* tile, int32_t columns) {
        constexpr const char* look = R"(StallWindow: StallWindow, Image
  box width 1000 height 560
  style window
  view: ScrollView, Image
    box left 20 right 20 top 20 bottom 20
    style well
    content grid
    grid: SmartGrid
      box left 8 right 8 top 8 height 0
      spacing 6 6
      fixedColumns {0}
      cellSize {1} 232
      tile: @Ui/Widgets/{2}
)";
        Templates::addFile("Ui/Windows/StallWindow", format(look, columns, 940 / columns - 6, tile));
        return WindowManager::open<StallWindow>(false, std::move(menus));
    }

    void DoInvalidate() override {
        StoreHelper::Entries all;
        for (const StoreMenuCategory menu : getParam<std::vector<StoreMenuCategory>>()) {
            const auto entries = Data::LoadedTable<StoreTable>().findByMenuCategory(menu, "");
            all.insert(all.end(), entries.begin(), entries.end());
        }
        all = StoreHelper::checkIapAble(StoreLockManager::checkLocked(all));
        shown_ = StoreHelper::checkStoreGroup(std::move(all));
        grid->SetData<StoreListItem>(shown_, [this](const StoreData*, StoreListItem& cell) {
            cell.callback = [this](const StoreData& entry) { buy(entry); };
        });
    }
    void buy(const StoreData& entry) {
        ask(this, buyOne(entry.id),
            [](const NetMsg::BuyItem::Result& reply) { StoreHelper::onBuyResult(reply); });
    }

    // Scrolls to the tile of an entry; null when the list does not have it.
    StoreListItem* tile(std::string_view id) const {
        const auto found = std::ranges::find(shown_, id, &StoreData::id);
        if (found == shown_.end()) return nullptr;
        grid->setPos(static_cast<int32_t>(found - shown_.begin()));
        grid->Refresh(false);
        for (SceneObject* each : grid->Objs()) {
            auto* const cell = each->activeSelf() ? each->get<StoreListItem>() : nullptr;
            if (cell && cell->data() == *found) return cell;
        }
        return nullptr;
    }
    COMPONENT

private:
    StoreHelper::Entries shown_;
};

} // namespace game
