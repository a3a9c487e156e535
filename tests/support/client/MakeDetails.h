#pragma once

#include "client/inventory/details/ItemDetailWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Templates.h"

namespace game {

// What tells of a thing, by itself: players see it beside their bag.
inline ItemDetailWindow& makeDetails() {
    return *Templates::make<ItemDetailWindow>("Ui/Windows/ItemDetailWindow",
                                              WindowManager::instance()->root->object());
}

} // namespace game
