#include "client/guild/store/GuildStoreWidget.h"

#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GuildStoreWidget, GuildPage, rows<StoreListItem>(grid))
AUTHORED(GuildCastleStoreWidget, GuildStoreWidget)

std::vector<const StoreData*> GuildStoreWidget::goods() const {
    return Data::LoadedTable<StoreTable>().findGuildStore(guild()->Level());
}
std::vector<const StoreData*> GuildCastleStoreWidget::goods() const {
    return Data::LoadedTable<StoreTable>().findGuildCastleStore();
}

void GuildStoreWidget::DoInvalidate() {
    if (!guild()) return;
    grid->SetData<StoreListItem>(StoreLockManager::checkLocked(goods()),
                                 [this](const StoreData*, StoreListItem& cell) {
                                     cell.callback = [this](const StoreData& entry) { sell(entry); };
                                 });
}

void GuildStoreWidget::sell(const StoreData& entry) {
    const auto buy = [self = Ref(this), &entry](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        NetMsg::BuyItem request;
        request.storeId = entry.id;
        request.amount = 1;
        ask(self, request, [](const NetMsg::BuyItem::Result& reply) { StoreHelper::onBuyResult(reply); });
    };
    MessageWindow::ShowPriceYesNo(entry.GetPrice(0), "guild.buy", buy, {textOf("storenames", entry.id)});
}

} // namespace game
