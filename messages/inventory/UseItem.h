#pragma once

#include "data/characters/levels/GainExpInfo.h"
#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

class UseItem : public NetMsgBase {
public:
    class Result;

    ItemType itemType = ItemType::None;
    int32_t count = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("itemType", itemType);
        s.sync("count", count);
    }
};

// Also comes to clients that did not ask.
class UseItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t monsterUid = 0; // who has used it
    uint64_t stateUid = 0;   // the state that it gave him, 0 for none
    ItemType itemType = ItemType::None;
    bool ignoreResult = false; // the fighter stays as he is
    float hp = 0;              // his, after it
    float mp = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("stateUid", stateUid);
        s.syncenum("itemType", itemType);
        s.sync("ignoreResult", ignoreResult);
        s.sync("hp", hp);
        s.sync("mp", mp);
    }
};

class UseTempObject : public NetMsgBase {
public:
    class Result;

    ItemType itemType = ItemType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("itemType", itemType); }
};

class UseTempObject::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    ItemType itemType = ItemType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("itemType", itemType); }
};

// The client does not send it.
class ConsumeExp : public NetMsgBase {
public:
    class Result;

    ItemType type = ItemType::None;
    int32_t num = 0;

    void doSync(ISynchronizer& s) override {
        s.syncenum("type", type);
        s.sync("num", num);
    }
};

class ConsumeExp::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Maybe<GainExpInfo> expInfo;

    void doSync(ISynchronizer& s) override { s.sync("expInfo", expInfo); }
};

} // namespace game::NetMsg
