/*
 * Runs purchases whose outcome a developer can decide. DoPurchase pays at once or after a test
 * window; once the store reports the payment, the base class makes a receipt through
 * createReceipt, and ProcessPurchaseNormal either leaves it to the platform server or asks in a
 * second window. A yes there leads through accept to DoConsume, which confirms the purchase at the
 * store.
 */
#include "client/store/payment/IAPSystem_Editor.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/NetMsgExtension.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/store/payment/IAPPaymentTestWindow.h"
#include "client/store/payment/IAPReceiptEditor.h"
#include "client/store/payment/IAPReceiptTestWindow.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "messages/system/ServerCommand.h"

namespace game {

std::vector<IAPSystemBase::Detail> IAPSystem_Editor::createProducts() const {
    std::vector<Detail> all;
    // Rows without a market id are offered too, although DoInitStartIAP does not announce them to
    // the store.
    for (const StoreData* const row : rowsForMoney()) {
        all.push_back(std::make_shared<IAPProductDetailEditor>(*this, *row));
    }
    return all;
}

IAPSystemBase::Receipt IAPSystem_Editor::createReceipt(const OutsideStore::Product& product) const {
    const Purchase purchase = GetLastTryPurchase(product.id);
    // When no purchase of this product was tried, the payload is empty.
    return std::make_shared<IAPReceiptEditor>(GetMarketItemId(product.id), product,
                                              purchase ? purchase->payload.get() : "");
}

void IAPSystem_Editor::UpdateSub() {
    if (!unableAutoRefesh && TimeUtil::GetCurrentUSec() >= refreshAutoNextTime) DoRefresh();
}

void IAPSystem_Editor::DoPurchase(const Detail& detail, const std::string& payload) {
    const std::string id = dynamic_cast<const IAPProductDetailEditor&>(*detail).row().id;
    const auto pay = [id, payload] { OutsideStore::get().buy(id, payload); };
    if (ClientSaveData::IAPEditorDeveloperMode.get()) return pay(); // the store itself asks
    processPurchaseEnd();                                           // the window is in the game
    IAPPaymentTestWindow::Show(pay, [self = Ref(this), id] {
        // Only the id is filled in, since onPaymentFailed and endPaymentOf read nothing else. The
        // false cancels with "inapppurchase.fail" instead of "inapppurchase.usercancel".
        if (self) self->onPaymentFailed({.id = id}, false);
    });
}

void IAPSystem_Editor::DoConsume(const Receipt& receipt, bool useAdEvent) {
    const OutsideStore::Product& product = dynamic_cast<const IAPReceiptEditor&>(*receipt).product();
    OutsideStore::get().confirm(product.id);
    if (!useAdEvent) return;
    AdModuleMgr::eventPurchase(product.storeId, product.currency, toText(product.price),
                               product.transactionId);
}

bool IAPSystem_Editor::ProcessPurchaseNormal(const Receipt& receipt, const Done& onDone) {
    if (!VersionCheckModule::platformServerAddr().empty()) {
        return IAPSystemBase::ProcessPurchaseNormal(receipt, onDone);
    }
    // The window may answer long after this method has returned true. The lambdas therefore copy
    // receipt and onDone, though both are references here, and self tells whether the system still
    // exists. onDone is called either way, so the caller gets its answer.
    const Ref<IAPSystem_Editor> self(this);
    IAPReceiptTestWindow::Show(
        [=] {
            if (self) self->accept(receipt, dynamic_cast<const IAPReceiptEditor&>(*receipt).GetPayload());
            onDone("");
        },
        [=] {
            if (self) self->registerBadTransaction(receipt->GetTransactionId());
            onDone("err.InvalidReceipt");
        },
        [=] {
            // Hands the receipt in again, as onPaid did, so that it can be processed once more.
            if (self) self->completePayment(receipt);
            onDone("err.TryLater");
        });
    return true;
}

// Does what the platform server would do. The store forgets the purchase, or it would bring the goods again.
void IAPSystem_Editor::accept(const Receipt& receipt, const std::string& payload) {
    NetMsg::CheatServerCommand command;
    command.cmd = "purchasetest_setprogress_readytoconfirm";
    command.arg0 = payload;
    NetMsgExtension::Request(command);
    updatePurchaseInfo(payload, ePurchaseProgress::ReadyForConfirm);
    DoConsume(receipt, true);
}

} // namespace game
