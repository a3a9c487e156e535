/*
 * Builds the reply to one purchase request out of the result of another.
 */
#include "messages/store/BuyItem.h"

namespace game::NetMsg {

BuyItem::Result::Result(const NetMsgBase* req, const Result& other) : NetMsgResponse(req) {
    points = other.points;
    storeId = other.storeId;
    result = other.result;
    // Copies only the pointer, so both results share one RewardInfo and a change through either
    // shows in both.
    reward = other.reward;
    boughtTime = other.boughtTime;
    priceMaterials = other.priceMaterials;
}

} // namespace game::NetMsg
