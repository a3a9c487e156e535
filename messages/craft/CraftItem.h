/*
 * Declares three ways of crafting, each a request with a nested Result: by item type and count, by
 * a numbered recipe applied to chosen items, and by a text recipe applied to materials. Each
 * Result is only declared inside its request and defined after it. The results report what was
 * taken away as well as what was gained, in fields that differ from one way to the next.
 */
#pragma once

#include "data/characters/JobType.h"
#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Asks for one kind of item; a second kind takes a second request, since there is a single
// itemType for the whole count.
class CraftItem : public NetMsgBase {
public:
    class Result;

    ItemType itemType = ItemType::None; // what to make
    int32_t count = 0;                  // how often

    void doSync(ISynchronizer& s) override {
        s.syncenum("itemType", itemType);
        s.sync("count", count);
    }
};

class CraftItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<MaterialSchema>> removed; // what was spent
    List<std::shared_ptr<ItemSchema>> addedItems;
    // A single record, null when no material was added, whereas addedItems can hold several.
    std::shared_ptr<MaterialSchema> addedMaterial;
    std::shared_ptr<RewardInfo> reward;
    JobType job = JobType::None;
    int32_t exp = 0;          // of the job
    int32_t succeedCount = 0; // of the crafts

    void doSync(ISynchronizer& s) override {
        s.sync("removed", removed);
        s.sync("addedItems", addedItems);
        s.sync("addedMaterial", addedMaterial);
        s.sync("reward", reward);
        s.syncenum("job", job);
        s.sync("exp", exp);
        s.sync("succeedCount", succeedCount);
    }
};

// Pairs an item's old uid with its new one, so the reader can match outcomes to items without
// relying on the order of a list. For example, orguid 7 with newuid 0 says that item 7 failed.
class SpecialCraftResultUidUnit : public ISyncObjectNullable {
public:
    uint64_t orguid = 0; // an item that was sent
    uint64_t newuid = 0; // what it has become, 0 when that failed

    void sync(ISynchronizer& s) override {
        s.sync("orguid", orguid);
        s.sync("newuid", newuid);
    }
};

// Makes items of others.
class SpecialCraftItem : public NetMsgBase {
public:
    class Result;

    int32_t craftId = 0;        // the recipe
    List<uint64_t> resItemUIds; // the items

    void doSync(ISynchronizer& s) override {
        s.sync("craftId", craftId);
        s.sync("resItemUIds", resItemUIds);
    }
};

// The outcome is told twice over: the lists of records and uids say what was gained and lost, and
// resultUids says which sent item led to which new one.
class SpecialCraftItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<MaterialSchema>> removed;
    List<std::shared_ptr<ItemSchema>> rewardItems;
    // Uids alone, while removed and rewardItems carry whole records.
    List<uint64_t> deleteItems;
    List<std::shared_ptr<SpecialCraftResultUidUnit>> resultUids;

    void doSync(ISynchronizer& s) override {
        s.sync("removed", removed);
        // The names passed for this list and the next are singular, unlike the members. Renaming a
        // member leaves them as they are; changing a string would also concern whatever reads the
        // data by that name.
        s.sync("rewardItem", rewardItems);
        s.sync("deleteItem", deleteItems);
        s.sync("resultUids", resultUids);
    }
};

// Makes one thing of several materials.
class CombineItem : public NetMsgBase {
public:
    class Result;

    // A text, unlike the numeric craftId of SpecialCraftItem, so the two kinds of recipe id cannot
    // be exchanged.
    Text combineId; // the recipe
    List<std::shared_ptr<MaterialSchema>> materials;
    bool useBoost = false;

    void doSync(ISynchronizer& s) override {
        s.sync("combindId", combineId);
        s.sync("materials", materials);
        s.sync("useBoost", useBoost);
    }
};

// Has no list of added items or materials as CraftItem::Result does: the gain is found in reward.
class CombineItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<MaterialSchema>> removed; // what was spent
    std::shared_ptr<RewardInfo> reward;
    JobType job = JobType::None;
    int32_t exp = 0; // of the job

    void doSync(ISynchronizer& s) override {
        s.sync("removed", removed);
        s.sync("reward", reward);
        s.syncenum("job", job);
        s.sync("exp", exp);
    }
};

} // namespace game::NetMsg
