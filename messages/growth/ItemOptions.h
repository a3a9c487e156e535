#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"

namespace game::NetMsg {

class AddOptionToItem : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    ItemType stone = ItemType::None;

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.syncenum("stone", stone);
    }
};

class AddOptionToItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;
    int32_t newOptionSlot = 0; // the slot that has got it

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.sync("newOptionSlot", newOptionSlot);
    }
};

class DeleteOptionFromItem : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    int32_t slotNum = 0;
    int32_t optionId = 0; // the one that the player sees there

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.sync("slotNum", slotNum);
        s.sync("optionId", optionId);
    }
};

class DeleteOptionFromItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item;

    void doSync(ISynchronizer& s) override { s.sync("item", item); }
};

// Gives one more slot to each item.
class ItemSlotAdds : public NetMsgBase {
public:
    class ResultElem;
    class Result;

    int32_t sloatAddMaterialType = 0; // an ItemType
    List<uint64_t> itemIds;

    void doSync(ISynchronizer& s) override {
        s.sync("sloatAddMaterialType", sloatAddMaterialType);
        s.sync("itemIds", itemIds);
    }
};

class ItemSlotAdds::ResultElem : public ISyncObjectNullable {
public:
    std::shared_ptr<ItemSchema> item;

    void sync(ISynchronizer& s) override { s.sync("item", item); }
};

class ItemSlotAdds::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t slotaddMaterialCount = 0;          // stones that are left
    List<std::shared_ptr<ResultElem>> results; // those that have got one more

    void doSync(ISynchronizer& s) override {
        s.sync("slotaddMaterialCount", slotaddMaterialCount);
        s.sync("results", results);
    }
};

} // namespace game::NetMsg
