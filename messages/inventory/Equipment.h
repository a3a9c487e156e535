#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

class EquipItems : public NetMsgBase {
public:
    class Result;

    List<uint64_t> ids;
    List<int32_t> slots; // an ItemSlotType for each id; absent to let the server choose

    void doSync(ISynchronizer& s) override {
        s.sync("ids", ids);
        s.sync("slots", slots);
    }
};

class EquipItems::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class UnequipItem : public NetMsgBase {
public:
    class Result;

    int32_t slotType = 0; // an ItemSlotType

    void doSync(ISynchronizer& s) override { s.sync("slotType", slotType); }
};

class UnequipItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class LockItem : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;
    bool islocked = false; // the state that it shall have

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("islocked", islocked);
    }
};

class LockItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool islocked = false;

    void doSync(ISynchronizer& s) override { s.sync("islocked", islocked); }
};

class HideCostume : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;
    bool isHide = false; // the state that it shall have

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("isHide", isHide);
    }
};

class HideCostume::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool isHide = false;

    void doSync(ISynchronizer& s) override { s.sync("isHide", isHide); }
};

// Marks an item, or a material.
class FixItem : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;     // 0 for a material
    int32_t matType = 0; // 0 for an item
    bool isFixed = false;

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("matType", matType);
        s.sync("isHide", isFixed);
    }
};

class FixItem::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t id = 0;
    int32_t matType = 0;
    bool isFixed = false;

    void doSync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("matType", matType);
        s.sync("isHide", isFixed);
    }
};

} // namespace game::NetMsg
