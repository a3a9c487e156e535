/*
 * Draws one row of a batch: an icon, one effect at a time over it, and at most one delayed step.
 */
#include "client/upgrade/batches/ItemBatchListItem.h"

#include <utility>

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ItemBatchListItem, Component, icon, successEff, optional(tryEff))

void ItemBatchListItem::Set(const std::shared_ptr<ItemSchema>& item) {
    step_.stop();
    // A step of a derived row may have hidden the icon for the item before.
    icon->object()->setActive(true);
    icon->Set(item, true);
}

void ItemBatchListItem::ClearEffect() {
    EngineHelper::setActive(successEff, false);
    EngineHelper::setActive(tryEff, false);
}

void ItemBatchListItem::play(SceneObject* effect) {
    ClearEffect();
    EngineHelper::setActive(effect, true);
}

void ItemBatchListItem::later(float seconds, std::function<void()> step) {
    step_.stop();
    step_ = start(EngineHelper::delayed(seconds, std::move(step)));
}

} // namespace game
