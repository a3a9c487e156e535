/*
 * Carries three operations on items: identifying them, identifying them again, and drawing new
 * grades. Each request names any number of items by uid and says by what means; each Result gives
 * back the spent materials and the items as whole records. The uids travel one way and full
 * ItemSchema objects the other, so a reader of the answer needs no second request for the new
 * values.
 */
#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game::NetMsg {

// Finds out what items are. removed is what was spent.

class IdentifyItem : public NetMsgBase {
public:
    class Result;

    List<uint64_t> itemUids;
    bool highclass = false; // by the better method

    void doSync(ISynchronizer& s) override {
        // The key is singular although the list can hold several uids, and ReidentifyItem uses
        // "itemUids" for the same kind of list.
        s.sync("itemUid", itemUids);
        s.sync("highclass", highclass);
    }
};

class IdentifyItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<MaterialSchema>> removed;
    List<std::shared_ptr<ItemSchema>> result;

    void doSync(ISynchronizer& s) override {
        s.sync("removed", removed);
        // The key is "result" here but "results" in the other two answers, so code that handles
        // all three cannot rely on one name.
        s.sync("result", result);
    }
};

class ReidentifyItem : public NetMsgBase {
public:
    class Result;

    List<uint64_t> itemUids;
    // Names the stone by its item type, where IdentifyItem has only a yes-or-no choice of method.
    // It starts as None, so the sender has to set it.
    ItemType stoneType = ItemType::None;

    void doSync(ISynchronizer& s) override {
        s.sync("itemUids", itemUids);
        s.syncenum("stoneType", stoneType);
    }
};

class ReidentifyItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<MaterialSchema>> removed;
    List<std::shared_ptr<ItemSchema>> results;

    void doSync(ISynchronizer& s) override {
        s.sync("removed", removed);
        s.sync("results", results);
    }
};

// Draws a new grade for each item.
class RegradeItem : public NetMsgBase {
public:
    class Result;

    List<uint64_t> itemUids;
    ItemType stoneType = ItemType::None;

    void doSync(ISynchronizer& s) override {
        s.sync("itemUids", itemUids);
        s.syncenum("stoneType", stoneType);
    }
};

// Has the same members as ReidentifyItem::Result but is a separate type, so a change to one does
// not reach the other.
class RegradeItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<MaterialSchema>> removed;
    List<std::shared_ptr<ItemSchema>> results;

    void doSync(ISynchronizer& s) override {
        s.sync("removed", removed);
        s.sync("results", results);
    }
};

} // namespace game::NetMsg
