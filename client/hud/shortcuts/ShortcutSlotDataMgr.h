#pragma once

#include <cstdint>
#include <functional>

#include "client/app/modules/ModuleBase.h"
#include "core/generic/Enum.h"
#include "core/generic/Event.h"
#include "data/items/ItemType.h"
#include "data/skills/ShortcutSlotIdx.h"

namespace game {

class MonsterPresetData;

// What is in a quick slot.
class ShortCutDataUnit {
public:
    int32_t targetId = 0; // type of an item or a skill, 0 for none
    bool autoUse = false;

    virtual ~ShortCutDataUnit() = default;
    virtual int32_t Count() const = 0; // how many the hero has of it
};

// The quick slots of the hero: what is in them, and its use. Without the module they are empty.
class ShortcutSlotDataMgr : public ModuleBase<ShortcutSlotDataMgr> {
public:
    GAME_NESTED_ENUM(UseResult, Success, UseFail, NotEnough, Cooltime, ReqLevel, BattleType)

    // The slots or what is in them have changed: listen to it while you show them.
    inline static Event<> onShortcutChanged;
    static void refreshSlotUI() { onShortcutChanged(); } // the character has more or less of something

    // A hero enters: with the slots of a ready-made character, or none for the player's own.
    static void init(const MonsterPresetData* /*preset*/) {}

    static ShortCutDataUnit* getDataUnit(ShortcutSlotIdx) { return nullptr; } // none for an empty slot
    static bool IsSlotAutoUse(ShortcutSlotIdx slot) {
        const ShortCutDataUnit* const unit = getDataUnit(slot);
        return unit && unit->autoUse;
    }

    // --- Changes, which the server hears of ---
    static void setSlot(ShortcutSlotIdx, int32_t /*targetId*/) {}
    static void removeSlotBySlotNum(ShortcutSlotIdx, bool /*refresh*/) {}
    static void removeSkillSlotsByReset() {} // it has done so itself
    static void setSlotAutoUse(ShortcutSlotIdx, bool /*autoUse*/) {}

    // --- Skills: a preset below 0 is the active one ---
    static uint8_t SkillPresetNumber() { return 0; }
    static void ChangeSkillPreset(std::function<void()> /*callback*/) {}
    static bool IsSkillAutoEnabled(int32_t /*skillType*/, int32_t /*skillpresetnum*/) { return false; }
    static void SetSkillAutoEnabled(int32_t /*skillType*/, bool /*on*/, int32_t /*skillpresetnum*/) {}
    static bool IsSkillRegistered(int32_t /*skillType*/, int32_t /*skillpresetnum*/) { return false; }
    // Buttons have the numbers of the first preset.
    static ShortcutSlotIdx GetSlotDataIndex(ShortcutSlotIdx button, int32_t /*skillpresetnum*/) {
        return button;
    }

    // --- Use. With buffCheck one whose effect still runs is kept, else the player is asked ---
    static UseResult useSlotItem(ShortcutSlotIdx, bool /*buffCheck*/, bool /*showToast*/, int32_t /*count*/) {
        return UseResult::UseFail;
    }
    static UseResult useSlotItem(ItemType itemType, std::function<void()> useSuccess, bool buffCheck,
                                 bool showToast, int32_t count);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
};

} // namespace game
