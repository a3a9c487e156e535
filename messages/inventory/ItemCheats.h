#pragma once

#include "core/settings/Platform.h"
#include "data/items/ItemType.h"
#include "data/items/options/OptionSlotNum.h"
#include "data/rewards/RewardType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/craft/CraftItem.h"
#include "records/collections/CollectionInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// For manager accounts only.

class CheatItem : public NetMsgBase {
public:
    class Result;

    ItemType type = ItemType::None;
    int32_t count = 0;
    int32_t itemFlag = 0; // ItemFlag bits
    uint8_t strengthen = 0;
    uint8_t tier = 0;
    OptionSlotNum optionSlotNum = OptionSlotNum::Num1;
    uint8_t invenCheck = 0; // the client leaves it 0
    int32_t option0 = 0;    // the option in each slot, 0 for none
    int32_t option1 = 0;
    int32_t option2 = 0;
    int32_t option3 = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("count", count);
        s.sync("itemFlag", itemFlag);
        s.sync("strengthen", strengthen);
        s.sync("tier", tier);
        s.syncenum("optionSlotNum", optionSlotNum);
        s.sync("invenCheck", invenCheck);
        s.sync("option0", option0);
        s.sync("option1", option1);
        s.sync("option2", option2);
        s.sync("option3", option3);
    }
};

class CheatItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

class CheatItemList : public NetMsgBase {
public:
    class Result;

    List<std::shared_ptr<CheatItem>> cheatItemList = std::vector<std::shared_ptr<CheatItem>>();
    uint8_t invenCheck = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("cheatItemList", cheatItemList);
        s.sync("invenCheck", invenCheck);
    }
};

class CheatItemList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward = std::make_shared<RewardInfo>();

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

class CheatPoint : public NetMsgBase {
public:
    class Result;

    RewardType type = RewardType::Exp;
    int64_t count = 0;
    bool replace = false;
    Platform platform = Platform::None;

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("count", count);
        s.sync("replace", replace);
        s.syncenum("platform", platform);
    }
};

class CheatPoint::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;
    int64_t exp = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("reward", reward);
        s.sync("exp", exp);
    }
};

class CheatReward : public NetMsgBase {
public:
    class Result;

    Text rewardId; // a row of the reward tables
    bool apply = false;
    int64_t count = 0;
    std::shared_ptr<RewardInfo> rewardReq;

    void doSync(ISynchronizer& s) override {
        s.sync("rewardId", rewardId);
        s.sync("apply", apply);
        s.sync("count", count);
        s.sync("rewardReq", rewardReq);
    }
};

class CheatReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<RewardInfo>> rewards;

    void doSync(ISynchronizer& s) override { s.sync("rewards", rewards); }
};

// The client does not send it.
class CheatItemLevelUp : public NetMsgBase {
public:
    class Result;

    uint64_t itemId = 0;
    int32_t level = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("itemId", itemId);
        s.sync("level", level);
    }
};

class CheatItemLevelUp::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t newExp = 0;
    int32_t newLevel = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("newExp", newExp);
        s.sync("newLevel", newLevel);
    }
};

class CheatCollection : public NetMsgBase {
public:
    class Result;

    bool add = false; // false to remove them
    List<int32_t> collections;

    void doSync(ISynchronizer& s) override {
        s.sync("add", add);
        s.sync("collections", collections);
    }
};

class CheatCollection::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<CollectionInfo> collectionInfo;

    void doSync(ISynchronizer& s) override { s.sync("collectionInfo", collectionInfo); }
};

// Crafts without the window's effects. The server answers as to CraftItem.
class CheatCraft : public NetMsgBase {
public:
    using Result = CraftItem::Result;

    ItemType itemType = ItemType::None;
    int32_t count = 0;
    bool forceCall = false; // each success calls on the recipe's group

    void doSync(ISynchronizer& s) override {
        s.syncenum("itemType", itemType);
        s.sync("count", count);
        s.sync("forceCall", forceCall);
    }
};

} // namespace game::NetMsg
