#pragma once

#include "data/growth/ItemStrengthenResult.h"
#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"

namespace game::NetMsg {

class StrengthenItem : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    ItemType stone = ItemType::None;
    ItemType durabledownGuardType = ItemType::None; // spent to protect the item, or None

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.syncenum("stone", stone);
        s.syncenum("durabledownGuardType", durabledownGuardType);
    }
};

class StrengthenItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<ItemSchema> item; // there also when it was destroyed
    ItemStrengthenResult result = ItemStrengthenResult::Success;

    void doSync(ISynchronizer& s) override {
        s.sync("item", item);
        s.syncenum("result", result);
    }
};

class StrengthenItemMulti : public NetMsgBase {
public:
    class ResultElem;
    class Result;

    int32_t targetStrengthen = 0; // the level that all shall reach
    List<uint64_t> itemIds;
    ItemType stone = ItemType::None;
    ItemType durabledownGuardType = ItemType::None; // spent to protect the items, or None

    void doSync(ISynchronizer& s) override {
        s.sync("targetStrengthen", targetStrengthen);
        s.sync("itemIds", itemIds);
        s.syncenum("stone", stone);
        s.syncenum("durabledownGuardType", durabledownGuardType);
    }
};

class StrengthenItemMulti::ResultElem : public ISyncObjectNullable {
public:
    uint64_t itemId = 0;
    std::shared_ptr<ItemSchema> item;
    ItemStrengthenResult result = ItemStrengthenResult::Success;

    void sync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.sync("item", item);
        s.syncenum("result", result);
    }
};

class StrengthenItemMulti::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t stoneCount = 0;                    // stones spent
    List<std::shared_ptr<ResultElem>> results; // one for each item

    void doSync(ISynchronizer& s) override {
        s.sync("stoneCount", stoneCount);
        s.sync("results", results);
    }
};

} // namespace game::NetMsg
