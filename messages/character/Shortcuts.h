#pragma once

#include "core/time/DateTimeOffset.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Fills or clears a quick slot.
class ChangeShortcut : public NetMsgBase {
public:
    class Result;

    ShortcutSlotIdx removeSlot = ShortcutSlotIdx::None; // to clear, or where the thing was
    ShortcutSlotIdx addSlot = ShortcutSlotIdx::None;    // none to clear only
    int32_t value = 0;                                  // an item type or a skill
    bool autouse = false;                               // true for skills

    void doSync(ISynchronizer& s) override {
        s.syncenum("removeSlot", removeSlot);
        s.syncenum("slot", addSlot);
        s.sync("value", value);
        s.sync("autouse", autouse);
    }
};

class ChangeShortcut::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Turns the automatic use of one slot on, and that of another off.
class ChangeShortcutAuto : public NetMsgBase {
public:
    class Result;

    ShortcutSlotIdx onslot = ShortcutSlotIdx::None;
    ShortcutSlotIdx offslot = ShortcutSlotIdx::None;

    void doSync(ISynchronizer& s) override {
        s.syncenum("onslot", onslot);
        s.syncenum("offslot", offslot);
    }
};

class ChangeShortcutAuto::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    ShortcutSlotIdx onslot = ShortcutSlotIdx::None;
    ShortcutSlotIdx offslot = ShortcutSlotIdx::None;

    void doSync(ISynchronizer& s) override {
        s.syncenum("onslot", onslot);
        s.syncenum("offslot", offslot);
    }
};

class ChangeSkillPreset : public NetMsgBase {
public:
    class Result;

    uint8_t skillPresetNumber = 0;

    void doSync(ISynchronizer& s) override { s.sync("skillPresetNumber", skillPresetNumber); }
};

class ChangeSkillPreset::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint8_t skillPresetNumber = 0;
    DateTimeOffset skillPresetChangeTime;

    void doSync(ISynchronizer& s) override {
        s.sync("skillPresetNumber", skillPresetNumber);
        s.sync("skillPresetChangeTime", skillPresetChangeTime);
    }
};

} // namespace game::NetMsg
