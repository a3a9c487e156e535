#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/ItemDestroyedSchema.h"
#include "records/team/pets/PetDestroyedSchema.h"
#include "records/team/pets/VehicleDestroyedSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// What an event brings back of the things that a character has destroyed.
GAME_ENUM(BringBackSubType, None, Item, Pet, Vehicle)

// One page of the destroyed things of a kind.
class BringBackListKey : public ISyncObjectNullable {
public:
    BringBackListKey() = default;
    BringBackListKey(uint64_t eventId, BringBackSubType type, int32_t searchClass, int32_t pageNum)
        : eventId(eventId), type(type), searchClass(searchClass), pageNum(pageNum) {}

    uint64_t eventId = 0;
    BringBackSubType type = BringBackSubType::None;
    int32_t searchClass = 0; // a class of items
    int32_t pageNum = 0;     // from 0

    void sync(ISynchronizer& s) override {
        s.sync("eventId", eventId);
        s.syncenum("type", type);
        s.sync("searchClass", searchClass);
        s.sync("pageNum", pageNum);
    }
};

class BringBackList : public ISyncObjectNullable {
public:
    std::shared_ptr<BringBackListKey> listKey;
    List<std::shared_ptr<ItemDestroyedSchema>> items; // only the list of the kind is filled
    List<std::shared_ptr<PetDestroyedSchema>> pets;
    List<std::shared_ptr<VehicleDestroyedSchema>> vehicles;

    void sync(ISynchronizer& s) override {
        s.sync("listKey", listKey);
        s.sync("items", items);
        s.sync("pets", pets);
        s.sync("vehicles", vehicles);
    }
};

class BringBack_GetList : public NetMsgBase {
public:
    class Result;

    std::shared_ptr<BringBackListKey> listKey;

    void doSync(ISynchronizer& s) override { s.sync("listKey", listKey); }
};

class BringBack_GetList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<BringBackList> list;

    void doSync(ISynchronizer& s) override { s.sync("list", list); }
};

class BringBack_Execute : public NetMsgBase {
public:
    class Result;

    std::shared_ptr<BringBackListKey> listKey;
    uint64_t uid = 0; // of the item, pet or vehicle

    void doSync(ISynchronizer& s) override {
        s.sync("listKey", listKey);
        s.sync("uid", uid);
    }
};

class BringBack_Execute::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t usedCount = 0; // how often the character has done it in this event
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override {
        s.sync("usedCount", usedCount);
        s.sync("reward", reward);
    }
};

} // namespace game::NetMsg
