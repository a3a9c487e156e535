#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class OpenBox : public NetMsgBase {
public:
    class Result;

    class ItemBox : public ISyncObjectNullable {
    public:
        int32_t boxId = 0;
        int32_t count = 0;

        void sync(ISynchronizer& s) override {
            s.sync("boxId", boxId);
            s.sync("count", count);
        }
    };

    List<std::shared_ptr<ItemBox>> itemBoxList;

    void doSync(ISynchronizer& s) override { s.sync("itemBoxList", itemBoxList); }
};

class OpenBox::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;
    List<std::shared_ptr<ItemBox>> openItemBoxList; // those that were opened

    void doSync(ISynchronizer& s) override {
        s.sync("reward", reward);
        s.sync("openItemBoxList", openItemBoxList);
    }
};

// Opens a box whose contents go to another character by mail.
class OpenSendMailBox : public NetMsgBase {
public:
    class Result;

    ItemType itemType = ItemType::None;
    uint64_t receiverId = 0; // the character

    void doSync(ISynchronizer& s) override {
        s.syncenum("itemType", itemType);
        s.sync("receiverId", receiverId);
    }
};

class OpenSendMailBox::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;
    bool canSendMore = true;

    void doSync(ISynchronizer& s) override {
        s.sync("reward", reward);
        s.sync("canSendMore", canSendMore);
    }
};

} // namespace game::NetMsg
