#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"

namespace game::NetMsg {

// Hands the growth of one item over to another.
class InheritItem : public NetMsgBase {
public:
    class Result;

    uint64_t srcItemUid = 0;
    uint64_t targetItemUid = 0;
    bool useBoost = false;
    ItemType boostItemType = ItemType::None; // None without a boost

    void doSync(ISynchronizer& s) override {
        s.sync("srcItemUid", srcItemUid);
        s.sync("targetItemUid", targetItemUid);
        s.sync("useMaterial", useBoost);
        s.syncenum("boostItemType", boostItemType);
    }
};

class InheritItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t srcItemRemoved = 0; // the item that is gone
    std::shared_ptr<ItemSchema> targetItem;

    void doSync(ISynchronizer& s) override {
        s.sync("srcItemRemoved", srcItemRemoved);
        s.sync("targetItem", targetItem);
    }
};

} // namespace game::NetMsg
