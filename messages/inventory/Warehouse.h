/*
 * Messages that list a warehouse, move items or materials into or out of it, and send an item to
 * another character. Every request declares its Result as a nested class that is defined after it.
 * The replies to the two kinds of move repeat the direction and the id, so they can be applied
 * without looking up the request.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game::NetMsg {

class LoadWarehouse : public NetMsgBase {
public:
    class Result;
};

class LoadWarehouse::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Both lists hold shared pointers: a copy of this Result shares the records instead of
    // duplicating them.
    List<std::shared_ptr<ItemSchema>> items;
    List<std::shared_ptr<MaterialSchema>> mats;

    void doSync(ISynchronizer& s) override {
        s.sync("items", items);
        s.sync("mats", mats);
    }
};

// Moves one item.
class WarehouseItem : public NetMsgBase {
public:
    class Result;

    int32_t actionType = 0; // 0 into the warehouse, 1 out of it
    uint64_t item_id = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("actionType", actionType);
        s.sync("item_id", item_id);
    }
};

class WarehouseItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t actionType = 0;
    uint64_t item_id = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("actionType", actionType);
        s.sync("item_id", item_id);
    }
};

// Moves some of a material.
class WarehouseMaterial : public NetMsgBase {
public:
    class Result;

    int32_t actionType = 0; // 0 into the warehouse, 1 out of it
    // Only 32 bits wide, as it names a kind, while WarehouseItem::item_id has 64 bits and names a
    // single item.
    int32_t item_id = 0;    // the kind of material
    int32_t count = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("actionType", actionType);
        s.sync("item_id", item_id);
        s.sync("count", count);
    }
};

class WarehouseMaterial::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t actionType = 0;
    int32_t item_id = 0;
    // Both counts are totals after the move, not differences: with 30 carried and 10 stored,
    // putting 5 in gives 25 and 15.
    int32_t inven_count = 0; // what there is now
    int32_t warehouse_count = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("actionType", actionType);
        s.sync("item_id", item_id);
        s.sync("inven_count", inven_count);
        s.sync("warehouse_count", warehouse_count);
    }
};

// Gives a sealed item to another character.
class WarehouseSendItem : public NetMsgBase {
public:
    // Stands in the request, where the nested Result can use it without a prefix.
    GAME_NESTED_ENUM(eResultState, Error, Ok, Full)
    class Result;

    uint64_t charNid = 0; // his team id
    uint64_t itemId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("charNid", charNid);
        s.sync("itemId", itemId);
    }
};

class WarehouseSendItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Starts as Error, so a reply that nobody has filled in does not pass for a success.
    eResultState resultState = eResultState::Error; // Full: the other has no room

    void doSync(ISynchronizer& s) override { s.syncenum("resultState", resultState); }
};

} // namespace game::NetMsg
