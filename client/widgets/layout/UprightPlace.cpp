/*
 * Swaps an object's rectangle, scale and grid settings when the screen turns, and restores them
 * when it turns back. follow() in the base class notices the turn and calls change(), which saves
 * the flat values on the way to upright.
 */
#include "client/widgets/layout/UprightPlace.h"

#include "client/ui/lists/SmartGrid.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UprightPlace, Component, upright, uprightScale, uprightCells, uprightColumns, uprightPart)

// After a turn of the screen the list has to make its cells anew, with their other size.
void UprightPlace::onFrame() {
    // follow() has to run first: it calls change(), so the grid already has its new cell size when
    // the list is refreshed.
    if (!follow() || uprightCells == Vector2()) return;
    if (auto* const list = object()->get<SmartGrid>()) list->Refresh(true);
}

void UprightPlace::change(bool isUpright) {
    auto* const grid = object()->get<GridLayout>();
    // One swap serves both directions, since turns alternate. While upright, uprightCells holds
    // the flat size.
    if (grid && uprightCells != Vector2()) std::swap(grid->cellSize, uprightCells);
    if (grid && uprightColumns > 0) {
        // Read at each turn, so a number that was set while the screen was flat comes back too.
        if (isUpright) flatColumns_ = grid->fixedColumns;
        grid->fixedColumns = isUpright ? uprightColumns : flatColumns_;
    }
    if (upright.empty()) return;
    const float scale = isUpright ? uprightScale : 1;
    object()->setLocalScale({scale, scale, 1});
    Rect& rect = Rect::of(*object());
    if (isUpright) {
        // Must be saved before place() overwrites the rectangle.
        flat_ = {rect.anchorMin, rect.anchorMax, rect.sizeDelta, rect.pivot, rect.anchoredPosition};
        rect.place(upright);
        if (uprightPart != Vector2())
            rect.setAnchors({rect.anchorMin.x, uprightPart.x}, {rect.anchorMax.x, uprightPart.y});
        return;
    }
    rect.setAnchors(flat_.anchorMin, flat_.anchorMax);
    rect.setSizeDelta(flat_.sizeDelta);
    rect.pivot = flat_.pivot;
    rect.anchoredPosition = flat_.anchoredPosition;
}

} // namespace game
