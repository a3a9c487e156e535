// What players buy for the game's own money.
#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/store/BuyItem.h"
#include "records/cash/InappPurchaseMgr.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/LiveEvents.h"
#include "server/subjects/Purchases.h"
#include "state/purse/Payment.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/StoreRewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

// What a purchase brings once, whatever its amount.
bool comesOnce(const StoreData& offer) {
    constexpr StoreCategory once[] = {StoreCategory::CraftRecipe, StoreCategory::ContentOpen,
                                      StoreCategory::ChangeTeamName, StoreCategory::SystemSupport};
    // An offer of crystals comes once in whatever category it stands.
    return offer.pointType == RewardType::Crystal || std::ranges::count(once, offer.category) > 0;
}

// Coming once goes before the offer's own limit, and a limit of 0 means that the offer sets none.
// So 50 stays 50, while both 0 and 20,000 give 10,000.
int32_t mostOf(const StoreData& offer) {
    constexpr int32_t most = 10'000; // each is drawn
    return comesOnce(offer) ? 1 : offer.maxAmountPerBuy > 0 ? std::min(offer.maxAmountPerBuy, most) : most;
}

// Takes the price. Real money is the platform's matter.
void pay(TeamInfo& team, const StorePriceInfo& price, int32_t amount, BuyItem::Result& reply) {
    Payment::pay(team, price, amount, reply.points.edit());
    if (price.paymentType != RewardType::Material) return;
    // Each element is a copy, so multiplying does not alter the price in the table. Five pieces
    // for one and an amount of 3 are told as 15.
    for (StorePriceMaterialElem each : price.GetPaymentMaterials()) {
        each.reqNum *= amount;
        reply.priceMaterials.edit().push_back(each);
    }
}

// Refuses first, then makes the reward, looks whether it fits, takes the price, counts the
// purchase and hands the reward over.
void buyItem(Player& player, const BuyItem& request, BuyItem::Result& reply) {
    TeamInfo& team = *player.team;
    UserPurchaseInfo& account = purchases.of(player);
    const StoreData* const offer = Data::StoreTable()->Get(request.storeId.get());
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // The offer is tested before mostOf reads it, and an amount of 0 or less ends here before a
    // price is multiplied by it.
    require(offer && request.amount > 0 && request.targetId == 0, "store.nooffer");
    require(request.amount <= mostOf(*offer), "store.nooffer");
    // Takes the same moment as UpdateRestrict below, so that the check and the count cannot fall
    // on two sides of a day's end.
    require(StoreTable::CheckRestrict(*offer, team, account, {}, true, now, request.amount),
            "store.restricted");
    const StorePriceInfo& price = offer->GetPrice(request.priceIdx);
    require(price.paymentType != RewardType::Cash && price.paymentType != RewardType::None, "store.nooffer");
    // Check tells how many times over the team can pay this price.
    require(price.Check(team) >= request.amount, "store.notenough");
    reply.storeId = request.storeId;
    reply.amount = request.amount;
    reply.boughtTime = now;
    reply.reward = offer->category == StoreCategory::ContentOpen
                       ? LiveEvents::open(player, *offer)
                       : StoreRewardInfoCreator::Create(team, *offer, request.amount, team.platform);
    // The reward has to exist before its room can be judged, and this comes before the payment. A
    // full bag therefore costs nothing.
    const bool hasRoom = team.checkApplyReward(reply.reward.get(), false) == ApplyRewardResult::Success;
    require(hasRoom, "store.noroom");
    pay(team, price, request.amount, reply);
    StoreTable::UpdateRestrict(*offer, request.amount, now, team, account, {}, {});
    player.reward(reply.reward.get());
}

const Answers store(buyItem);

} // namespace
} // namespace game
