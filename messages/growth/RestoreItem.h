#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"

namespace game::NetMsg {

// Repairs an item, at the price of a stone or of other items.

class RestoreItemByStone : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    bool useSub = false; // the second of the two stones that can do it

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.sync("useSub", useSub);
    }
};

class RestoreItemByStone::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;
    ItemType removedType = ItemType::None; // the stone that was spent
    int32_t removedCount = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.syncenum("removedType", removedType);
        s.sync("removedCount", removedCount);
    }
};

class RestoreItemByItems : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    List<uint64_t> materialItemIds;

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.sync("materialItemIds", materialItemIds);
    }
};

class RestoreItemByItems::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;
    List<uint64_t> materialItemIds;

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.sync("materialItemIds", materialItemIds);
    }
};

} // namespace game::NetMsg
