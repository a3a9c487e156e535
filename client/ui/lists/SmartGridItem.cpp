/*
 * Makes a cell a button once and afterwards only swaps its index and callback, so a reused cell
 * answers for its latest element.
 */
#include "client/ui/lists/SmartGridItem.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SmartGridItem, Component)

void SmartGridItem::Set(SceneObject& obj, int32_t idx, Callback callback) {
    auto* item = obj.get<SmartGridItem>();
    if (!item) item = obj.add<SmartGridItem>();
    item->idx_ = idx;
    item->callback_ = std::move(callback);
}

void SmartGridItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        // Calls a copy, since the callback may set this cell anew while it runs.
        if (const Callback callback = callback_) callback(idx_);
    });
}

} // namespace game
