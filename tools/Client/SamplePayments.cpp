/*
 * Puts a simulated store in the place of a real one. The constructor gives the store its callbacks
 * for prices and for asking the player, and chooses the payment system that the client will use.
 * When a purchase is asked about, a window's buttons become the answer. serve then opens a
 * platform server with the store's key and gives the client its address.
 */
#include "tools/Client/SamplePayments.h"

#include "client/store/InAppMgr.h"
#include "client/store/payment/IAPPaymentTestWindow.h"
#include "client/store/payment/IAPSystem_StoreIAP.h"
#include "client/texts/StoreDescTool.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/web/PlatformServer.h"

namespace game {

static void setPrice(OutsideStore::Product& product) {
    const auto* const row = Data::LoadedTable<StoreTable_Market>().findByMarketId(product.storeId);
    // A product without a row in the market table costs 0, in the number and in the text alike.
    product.price = row ? row->price : 0;
    product.currency = "KRW";
    product.priceText = format("₩{0:N0}", row ? row->price : 0);
}

// The window is in the game, which goes on meanwhile.
static void askPlayer(const OutsideStore::Product& product, const SimulatedStore::Answer& answer) {
    if (IAPSystemBase* const system = InAppMgr::GetIAPSystem()) system->processPurchaseEnd();
    const StoreData* const row = Data::LoadedTable<StoreTable>().Get(product.id);
    // Without a row in the store table, the product's id is shown as its name.
    const std::string name = row ? StoreDescTool::BuildName(*row) : product.id;
    const auto cancel = [=] { answer(PaymentAnswer::Canceled); };
    auto* const window = IAPPaymentTestWindow::Show([=] { answer(PaymentAnswer::Paid); }, cancel,
                                                    name + "\n" + product.priceText);
    // Closing the window counts as canceling. If no window could be shown, the answer is given at
    // once, as the store would otherwise get none.
    window ? void(window->onClosed = cancel) : cancel();
}

SamplePayments::SamplePayments(const std::filesystem::path& file) : store_(file) {
    store_.setPrice = setPrice;
    store_.ask = askPlayer;
    IAPSystemBase::marketType = Platform::Android;
    InAppMgr::systemType = &typeOf<IAPSystem_StoreIAP>();
}

void SamplePayments::serve(GameServer& own) const {
    // An address that is already set is kept, so calling this again changes nothing, and nothing
    // is opened before the accounts are.
    if (!IAPSystemBase::ownPlatformServer.empty() || !own.accounts.isOpen()) return;
    auto& platform = platformServer.of(own);
    platform.open(own, store_.key());
    IAPSystemBase::ownPlatformServer = platform.address();
}

} // namespace game
