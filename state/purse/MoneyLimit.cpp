/*
 * Settles what an offer costs in a platform's store and whether a player may still spend that much
 * in the running game month. check first lets beginMonth clear the sum of a past month, so it may
 * change the record that it is given. It adds no purchase to the sum itself.
 */
#include "state/purse/MoneyLimit.h"

#include "core/settings/BuildSetting.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"

namespace game {

int32_t MoneyLimit::priceOf(const StoreData& offer, Platform platform, std::string_view subtype) {
    const StoreMarketDataUnit* const unit = Data::LoadedTable<StoreTable_Market>().findById(offer.id);
    const int32_t price = unit ? unit->getMarketPrice(platform, subtype) : 0;
    // A market price of 0 counts as none. Then iOS takes priceInfo2 unless that is 0 too, and all
    // other cases end at priceInfo.
    if (price != 0) return price;
    const bool isApple = platform == Platform::iOS;
    return isApple && offer.priceInfo2.price != 0 ? offer.priceInfo2.price : offer.priceInfo.price;
}

void MoneyLimit::beginMonth(JpTradeInfoSchema& spent) {
    if (TimeUtil::calcGameMonth(spent.prevUpdateTime) == TimeUtil::getGameMonth()) return;
    spent.accumulatedCash = 0;
    spent.prevUpdateTime = TimeUtil::GetCurrentUSec();
}

MoneyLimit::Answer MoneyLimit::check(Maybe<JpTradeInfoSchema>& spent, int32_t price) {
    if (BuildSetting::runtimeStage() != BuildStage::MAPLE) return Answer::Allowed;
    if (spent.absent()) return Answer::AgeWanted;
    beginMonth(spent.edit());
    const GameParameters& rules = *Data::GameParameters();
    int64_t limit = 0;
    switch (OpenJPPurchaseInfoAgeType{spent->selectAgeType}) {
        case OpenJPPurchaseInfoAgeType::None:
            return Answer::AgeWanted;
        case OpenJPPurchaseInfoAgeType::Age15Under:
            limit = rules.JpFundLimit_15Under;
            break;
        case OpenJPPurchaseInfoAgeType::Age19Under:
            limit = rules.JpFundLimit_19Under;
            break;
        default:
            return Answer::Allowed;
    }
    // Reaching the limit exactly is allowed. With a limit of 5000 and 4000 spent, a price of 1000
    // passes and 1001 is Over.
    return spent->accumulatedCash + price > limit ? Answer::Over : Answer::Allowed;
}

} // namespace game
