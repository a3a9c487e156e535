/*
 * Shows the goods of the guild store and opens a confirmation for the one chosen. The castle store
 * is the same page with other goods: it overrides goods() alone and shares the panel, the lock
 * check and sell().
 */
#include "client/guild/store/GuildStoreWidget.h"

#include "client/guild/window/GuildWindow.h"
#include "client/store/StoreLockManager.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GuildStoreWidget, GuildPage, storePanel)
AUTHORED(GuildCastleStoreWidget, GuildStoreWidget)

StoreHelper::Entries GuildStoreWidget::goods() const {
    // Needs a guild for its level, which DoInvalidate checks before it calls goods().
    return Data::LoadedTable<StoreTable>().findGuildStore(guild()->Level());
}
StoreHelper::Entries GuildCastleStoreWidget::goods() const {
    return Data::LoadedTable<StoreTable>().findGuildCastleStore();
}

void GuildStoreWidget::DoInvalidate() {
    if (guild())
        storePanel->Set(StoreLockManager::checkLocked(goods()),
                        [this](const StoreData& entry) { sell(entry); });
}

void GuildStoreWidget::sell(const StoreData& entry) {
    StoreConfirmWindow::Show(entry, GuildWindow::instance());
}

} // namespace game
