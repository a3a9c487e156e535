/*
 * Shows what can be crafted from a material, either as a grid with a count or as a few fixed icons
 * with the number left over. Both widgets fetch the list anew at each Set() and fill their grid
 * through the same helper.
 */
#include "client/inventory/sources/CraftableGrid.h"

#include "client/inventory/sources/CraftInfoManager.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(CraftableGrid, Component, tmp_count, grid)
AUTHORED(CraftableWidget, Component, craftables, optional(tmp_noShowCount), optional(grid),
         optional(objCraftablesAll))

using OnClick = std::function<void(ItemType crafted)>;

static void fill(SmartGrid& grid, const CraftInfoManager::Craftables& made, const OnClick& onclick) {
    // The callback is copied, so the grid does not depend on the caller's object.
    grid.SetData2<CraftIconWidget>(made, [onclick](const auto& each, CraftIconWidget& icon, bool) {
        icon.Set(each->itemType, each->enable, onclick);
    });
}

void CraftableGrid::Set(ItemType material, const OnClick& onclick) {
    const auto made = CraftInfoManager::GetCraftable(material);
    object()->setActive(!made.empty() && grid);
    if (made.empty() || !grid) return;
    GUIHelper::setText(tmp_count, format("x{0}", made.size()));
    fill(*grid, made, onclick);
}

void CraftableWidget::Set(ItemType material, const OnClick& onclick) {
    const auto made = CraftInfoManager::GetCraftable(material);
    EngineHelper::setActive(objCraftablesAll, false);
    object()->setActive(true);
    for (std::size_t i = 0; i < craftables.size(); ++i) {
        // The result guards made[i], as icons beyond the end of the list are switched off.
        if (EngineHelper::setActive(craftables[i], i < made.size()))
            craftables[i]->Set(made[i]->itemType, made[i]->enable, onclick);
    }
    const bool hasMore = made.size() > craftables.size();
    // The subtraction is unsigned and runs only when there are more: 5 recipes and 3 icons give "X
    // 2".
    if (EngineHelper::setActive(tmp_noShowCount, hasMore))
        tmp_noShowCount->setText(format("X {0}", made.size() - craftables.size()));
    if (grid) fill(*grid, made, onclick);
}
void CraftableWidget::OnClickCraftableAll() {
    if (grid) grid->setPos(0);
}

} // namespace game
