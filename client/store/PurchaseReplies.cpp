// What purchases change in the player's character.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/store/BuyItem.h"
#include "records/cash/UserPurchaseInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void bought(TeamInfo& mine, const NetMsgBase&, const BuyItem::Result& reply) {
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
}

const Replies purchases(bought);

} // namespace
} // namespace game
