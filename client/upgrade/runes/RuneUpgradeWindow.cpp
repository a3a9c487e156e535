/*
 * Hands the rune from its param to the base window before that is shown.
 */
#include "client/upgrade/runes/RuneUpgradeWindow.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(RuneUpgradeWindow, ItemUpgradeWindow)

void RuneUpgradeWindow::Show(bool show) {
    if (show) Set(getParam<std::shared_ptr<ItemSchema>>(), true);
    ItemUpgradeWindow::Show(show);
}

} // namespace game
