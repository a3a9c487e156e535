// What purchases change in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/offers/SpecialOfferWindow.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/eventshop/EventShopBuyItem.h"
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

// Counts a purchase towards the limits of its entry.
void count(TeamInfo& mine, const StoreData& entry, int32_t amount, uint32_t time) {
    auto& account = Session::instance()->userPurchaseInfo;
    if (!account) account = std::make_shared<UserPurchaseInfo>();
    StoreTable::UpdateRestrict(entry, amount, time, mine, *account, {}, {});
}

// Applies a purchase. The request may be of another class, since testers buy with a command.
void bought(TeamInfo& mine, const NetMsgBase& asked, const BuyItem::Result& reply) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(reply.storeId.get());
    if (!entry || reply.result != BuyItemResultType::Ok) return;
    Session& session = *Session::instance();
    count(mine, *entry, reply.amount, reply.boughtTime);
    for (const StorePriceMaterialElem& paid : reply.priceMaterials) {
        mine.inventory.takeMaterial(static_cast<int32_t>(paid.itemType), paid.reqNum);
    }
    if (reply.mailSentTarget == 0) session.applyReward(reply.reward.get());
    if (const auto* const request = dynamic_cast<const BuyItem*>(&asked)) {
        if (entry->category == StoreCategory::ChangeTeamName) mine.team.teamName = request->nameToChange;
        tell(*entry, *request, reply);
    }
    SpecialOfferWindow::closeOffer(entry->id);
}

void boughtAtEvent(TeamInfo& mine, const EventShop_BuyItem& asked, const EventShop_BuyItem::Result& reply) {
    bought(mine, asked, reply);
}

// A special offer counts as bought once the player has seen it.
void seen(TeamInfo& mine, const SpOfferCancel& asked, const SpOfferCancel::Result&) {
    const auto* const offer = Data::LoadedTable<SpecialOfferPopupTable>().Get(asked.spOfferId.get());
    const StoreData* const entry =
        offer ? Data::LoadedTable<StoreTable>().Get(offer->storeId.get()) : nullptr;
    if (entry) count(mine, *entry, 1, TimeUtil::GetCurrentUSec());
}

const Replies purchases(bought, boughtAtEvent, seen);

} // namespace
} // namespace game
