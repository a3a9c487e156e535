#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <utility>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/generic/Enum.h"
#include "core/generic/Event.h"
#include "data/items/ItemType.h"
#include "data/skills/ShortcutSlotIdx.h"

namespace game {

class IShortcutSlotDataSource;
enum class UnlockParamType : int32_t;

// What is in a quick slot.
class ShortCutDataUnit {
public:
    int32_t targetId = 0; // type of an item or a skill, 0 for none
    bool autoUse = false;

    virtual ~ShortCutDataUnit() = default;
    virtual int32_t Count() const = 0; // how many the hero has of it
};

// The quick slots of the hero: what is in them, and its use. Potions and food that the player has left to it
// are used by themselves. Before there was a hero the slots are empty.
class ShortcutSlotDataMgr : public ModuleBase<ShortcutSlotDataMgr> {
public:
    GAME_NESTED_ENUM(UseResult, Success, UseFail, NotEnough, Cooltime, ReqLevel, BattleType)

    // The slots or what is in them have changed: listen to it while you show them.
    inline static Event<> onShortcutChanged;
    static void refreshSlotUI() { onShortcutChanged(); } // the character has more or less of something

    static void init(std::shared_ptr<IShortcutSlotDataSource> source); // a hero enters, with these slots
    static const std::shared_ptr<IShortcutSlotDataSource>& source() { return source_; } // none before that

    static ShortCutDataUnit* getDataUnit(ShortcutSlotIdx slot); // none for an empty slot
    static bool IsSlotAutoUse(ShortcutSlotIdx slot);

    // --- Changes, which the server hears of ---
    // Puts a thing or a skill there, which leaves the slot that it had: a thing is in one, a skill in one of
    // each preset.
    static void setSlot(ShortcutSlotIdx slot, int32_t targetId);
    static void removeSlotBySlotNum(ShortcutSlotIdx slot, bool refresh);
    static void removeSkillSlotsByReset(); // the server has done so itself
    // Once the server agrees. Nothing happens where it makes no sense. Of things that do the same only one is
    // used by itself.
    static void setSlotAutoUse(ShortcutSlotIdx slot, bool autoUse);
    // Where another thing of the group is that is used by itself, or None.
    static ShortcutSlotIdx FindSameShortcutType(int32_t targetId, int32_t shortcutType);

    // --- Skills: a preset below 0 is the one that counts ---
    inline static int32_t skillWindowPresetNumber = 0; // that the window of skills shows
    static uint8_t SkillPresetNumber();
    static std::pair<bool, UnlockParamType> SkillPresetUnlock(); // the second is open, and what decides that
    static void ChangeSkillPreset(std::function<void()> callback); // to the other one
    static bool IsSkillAutoEnabled(int32_t skillType, int32_t skillpresetnum);
    static void SetSkillAutoEnabled(int32_t skillType, bool on, int32_t skillpresetnum);
    static bool IsSkillRegistered(int32_t skillType, int32_t skillpresetnum);
    // Buttons have the numbers of the first preset.
    static ShortcutSlotIdx GetSlotDataIndex(ShortcutSlotIdx button, int32_t skillpresetnum = -1);

    // --- Use. With buffCheck one whose effect still runs is kept, else the player is asked ---
    static UseResult useSlotItem(ShortcutSlotIdx slot, bool buffCheck, bool showToast, int32_t count);
    // useSuccess, which may be none, runs once the server has agreed.
    static UseResult useSlotItem(ItemType itemType, std::function<void()> useSuccess, bool buffCheck,
                                 bool showToast, int32_t count);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { init(nullptr); }
    void onFrame() override { checkAutoUse(); }
    void checkAutoUse(); // ten times a second

private:
    static std::vector<ShortcutSlotIdx> slotsOfSkill(int32_t skillType, int32_t skillpresetnum);

    inline static std::shared_ptr<IShortcutSlotDataSource> source_;
    inline static std::set<ShortcutSlotIdx> switching_; // the server has yet to answer for these
    float autoUseCheckPeriod_ = 0;                      // seconds until the next time
    std::vector<int32_t> checkAlreadyUse_;              // groups of which one was used this time
};

} // namespace game
