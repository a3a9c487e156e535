#pragma once

#include <map>

#include "data/rewards/RewardType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Sells things, or throws them away.
class SellItems : public NetMsgBase {
public:
    class Result;

    Text sellTo; // an npc, "inventory" or "costume"; empty to throw them away
    List<uint64_t> items = std::vector<uint64_t>();
    List<std::shared_ptr<MaterialSchema>> mats = std::vector<std::shared_ptr<MaterialSchema>>();

    bool throwAway() const { return sellTo.empty(); }

    void doSync(ISynchronizer& s) override {
        s.sync("sellTo", sellTo);
        s.sync("items", items);
        s.sync("mats", mats);
    }
};

class SellItems::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;

    std::map<RewardType, int64_t> point; // does not travel

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

// The client destroys an unwanted item by itself.
class AutoDestroyItem : public NetMsgBase {
public:
    class Result;

    uint64_t targetItemUId = 0;
    int32_t reqType = 0; // the client sends 1

    void doSync(ISynchronizer& s) override {
        s.sync("targetItemUId", targetItemUId);
        s.sync("reqType", reqType);
    }
};

class AutoDestroyItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t deleteItemUId = 0;

    void doSync(ISynchronizer& s) override { s.sync("deleteItemUId", deleteItemUId); }
};

} // namespace game::NetMsg
