#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Stones that a character collects. Each has an ability at several levels: abilityIdx is the level, from 0.

class BrekStoneComplete : public NetMsgBase {
public:
    class Result;

    int32_t brekStoneId = 0;
    bool useGuard = false; // spend a guard stone to protect the attempt

    void doSync(ISynchronizer& s) override {
        s.sync("brekstoneId", brekStoneId);
        s.sync("useGuard", useGuard);
    }
};

class BrekStoneComplete::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t brekStoneId = 0;
    int32_t abilityIdx = 0;                      // that it has reached
    uint32_t endTime = 0;                        // USec; of an ability that ends
    ItemType removedGuardStone = ItemType::None; // None when none was spent
    int32_t removeGuardCount = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("brekstoneId", brekStoneId);
        s.sync("value", abilityIdx);
        s.sync("endTime", endTime);
        s.syncenum("removedGuardStone", removedGuardStone);
        s.sync("removeGuardCount", removeGuardCount);
    }
};

// Completes all stones at one level.
class AllBrekStoneComplete : public NetMsgBase {
public:
    class CompleteData;
    class Result;

    int32_t abilityIdx = 0; // -1 when the chosen level was the last

    void doSync(ISynchronizer& s) override { s.sync("abilityIdx", abilityIdx); }
};

class AllBrekStoneComplete::CompleteData : public ISyncObjectNullable {
public:
    int32_t brekStoneId = 0;
    int32_t abilityIdx = 0; // that it has reached
    uint32_t endTime = 0;   // USec; of an ability that ends

    void sync(ISynchronizer& s) override {
        s.sync("brekstoneId", brekStoneId);
        s.sync("value", abilityIdx);
        s.sync("endTime", endTime);
    }
};

class AllBrekStoneComplete::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<CompleteData>> datas;
    bool isRemove = false; // the stones leave the collection

    void doSync(ISynchronizer& s) override {
        s.sync("datas", datas);
        s.sync("isRemove", isRemove);
    }
};

} // namespace game::NetMsg
