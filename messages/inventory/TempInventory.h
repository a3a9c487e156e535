#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// The temporary inventory takes what has no room elsewhere, for some time.

class MoveInventoryFromTemp : public NetMsgBase {
public:
    class Result;

    List<uint64_t> items;

    void doSync(ISynchronizer& s) override { s.sync("items", items); }
};

class MoveInventoryFromTemp::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<uint64_t> items;    // those that have moved
    List<uint64_t> expireds; // those whose time was over: they are gone

    void doSync(ISynchronizer& s) override {
        s.sync("items", items);
        s.sync("expireds", expireds);
    }
};

// The client has found items whose time is over.
class TempItemExpired : public NetMsgBase {
public:
    class Result;

    List<uint64_t> itemId; // their ids

    void doSync(ISynchronizer& s) override { s.sync("itemId", itemId); }
};

class TempItemExpired::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Something that was the character's for a time is gone.
class PeriodExpireInfoNotify : public NetMsgResult {
public:
    int32_t expireType = 0; // 0 an item, 1 a pet, 2 a vehicle
    uint64_t expiredId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("expireType", expireType);
        s.sync("expiredId", expiredId);
    }
};

} // namespace game::NetMsg
