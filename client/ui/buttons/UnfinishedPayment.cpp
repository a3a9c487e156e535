/*
 * Counts the purchases under way for one store entry and, unless there are none, asks a yes/no
 * question whose Yes leads to the purchases.
 */
#include "client/ui/buttons/UnfinishedPayment.h"

#include "client/net/stores/IMarket.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Ways.h"
#include "records/cash/InappPurchaseMgr.h"

namespace game {

bool askToFinishPayment(std::string_view storeId) {
    if (IMarket::get().purchases().CountPurchasing(storeId, 0) == 0) return false;
    MessageWindow::ShowYesNo("purchase.unfinished", [](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) leadTo({"PurchaseInfoWindow"});
    });
    // True tells that the question was put, not how it was answered.
    return true;
}

} // namespace game
