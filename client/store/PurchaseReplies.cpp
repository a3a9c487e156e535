// What purchases change in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/store/BuyItem.h"
#include "records/cash/UserPurchaseInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void tell(const StoreData& entry, const BuyItem& asked, const BuyItem::Result& reply) {
    const auto takesSkyLight = [](const StorePriceInfo& price) {
        return price.paymentType == RewardType::SkyLight;
    };
    PelandroMgr::EventCheck_BuyItemEnd(entry, asked.priceIdx, reply.boughtTime,
                                       takesSkyLight(entry.priceInfo) || takesSkyLight(entry.priceInfo2),
                                       asked.amount);
    AdModuleMgr::eventStoreBuy(entry.id);
}

// Testers ask in another way.
void bought(TeamInfo& mine, const NetMsgBase& asked, const BuyItem::Result& reply) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(reply.storeId.get());
    if (!entry || reply.result != BuyItemResultType::Ok) return;
    Session& session = *Session::instance();
    if (!session.userPurchaseInfo) session.userPurchaseInfo = std::make_shared<UserPurchaseInfo>();
    StoreTable::UpdateRestrict(*entry, reply.amount, reply.boughtTime, mine, *session.userPurchaseInfo, {},
                               {});
    for (const StorePriceMaterialElem& paid : reply.priceMaterials) {
        mine.inventory.takeMaterial(static_cast<int32_t>(paid.itemType), paid.reqNum);
    }
    if (reply.mailSentTarget == 0) session.applyReward(reply.reward.get());
    if (const auto* const request = dynamic_cast<const BuyItem*>(&asked)) tell(*entry, *request, reply);
}

const Replies purchases(bought);

} // namespace
} // namespace game
