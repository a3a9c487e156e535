// What purchases change in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/offers/SpecialOfferWindow.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/eventshop/EventShopBuyItem.h"

namespace game {
namespace {

using namespace NetMsg;

// Reports a purchase to two platform services. Price index and amount come from the request, the
// time from the reply; the flag is set if either of the entry's two prices is in SkyLight.
void tell(const StoreData& entry, const BuyItem& asked, const BuyItem::Result& reply) {
    const auto takesSkyLight = [](const StorePriceInfo& price) {
        return price.paymentType == RewardType::SkyLight;
    };
    PelandroMgr::EventCheck_BuyItemEnd(entry, asked.priceIdx, reply.boughtTime,
                                       takesSkyLight(entry.priceInfo) || takesSkyLight(entry.priceInfo2),
                                       asked.amount);
    AdModuleMgr::eventStoreBuy(entry.id);
}

// Applies a purchase. The request may be of another class, since testers buy with a command.
void bought(TeamInfo& mine, const NetMsgBase& asked, const BuyItem::Result& reply) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(reply.storeId.get());
    // Nothing changes for a refused purchase, or for an id that the loaded table lacks.
    if (!entry || reply.result != BuyItemResultType::Ok) return;
    Session& session = *Session::instance();
    StoreHelper::countPurchase(mine, *entry, reply.amount, reply.boughtTime);
    for (const StorePriceMaterialElem& paid : reply.priceMaterials) {
        mine.inventory.takeMaterial(static_cast<int32_t>(paid.itemType), paid.reqNum);
    }
    // Only with target 0 is the reward applied here; for any other value this step is left out.
    if (reply.mailSentTarget == 0) session.applyReward(reply.reward.get());
    // The new name and the price index are read from a BuyItem only. For other requests the count,
    // the materials and the reward above still apply, and the offer is closed too.
    if (const auto* const request = dynamic_cast<const BuyItem*>(&asked)) {
        if (entry->category == StoreCategory::ChangeTeamName) mine.team.teamName = request->nameToChange;
        tell(*entry, *request, reply);
    }
    SpecialOfferWindow::closeOffer(entry->id);
}

void boughtAtEvent(TeamInfo& mine, const EventShop_BuyItem& asked, const EventShop_BuyItem::Result& reply) {
    // The reply can be read as a BuyItem::Result, so an event purchase goes through the same
    // steps.
    bought(mine, asked, reply);
}

const Replies purchases(bought, boughtAtEvent);

} // namespace
} // namespace game
