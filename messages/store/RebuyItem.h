#pragma once

#include "data/rewards/RewardItem.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Draws once more in place of something that was drawn in the store.
class RebuyItem : public NetMsgBase {
public:
    class Result;

    RewardItem::Type type = RewardItem::Type::None;
    uint64_t rebuySourceId = 0; // the id of what was drawn

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("rebuySourceId", rebuySourceId);
    }
};

class RebuyItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    RewardItem::Type type = RewardItem::Type::None;
    uint64_t rebuySourceId = 0;
    std::shared_ptr<RewardInfo> reward;
    int32_t rebuyCount = 0; // how often that was done for the same source

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("rebuySourceId", rebuySourceId);
        s.sync("reward", reward);
        s.sync("rebuyCount", rebuyCount);
    }
};

} // namespace game::NetMsg
