#pragma once

#include "client/net/shortcuts/IShortcutSlotDataSource.h"

namespace game {

class MonsterPresetData;

// The quick slots of a ready-made character. They stay as they are, but for what is used up.
class ShortcutSlotDataSource_Preset : public IShortcutSlotDataSource {
public:
    explicit ShortcutSlotDataSource_Preset(const MonsterPresetData& presetData, uint64_t battle = 0);
    // The slots of a battle, by its id. Whoever comes back into it finds the ones that he had, with what is
    // left.
    static std::shared_ptr<IShortcutSlotDataSource> of(const MonsterPresetData& presetData, uint64_t battle);

    bool isAvailable() const override { return true; }
    int32_t level() const override;
    float battleFatigue() const override { return 0; }
    float resrcFatigue() const override { return 0; }
    float useHpPotionRate() const override { return 0.5f; }
    float useMpPotionRate() const override { return 0.5f; }
    int32_t countMaterial(ItemType itemType) const override;
    void removeMaterial(ItemType itemType, int32_t count) override; // always one
    UseResult UseFatiguePotion(std::function<void()>, const ItemData&) override { return UseResult::UseFail; }
    UseResult UseExpPotion(std::function<void()>, const ItemData&, int32_t) override {
        return UseResult::UseFail;
    }
    uint8_t SkillPresetNumber() const override { return 0; }
    std::pair<bool, UnlockParamType> SkillPresetUnlock() const override;
    void ChangeSkillPreset(uint8_t, const DateTimeOffset&) override {}
    const Slots& GetEnumerable() const override { return shortCutDataUnits_; }
    void Set(ShortcutSlotIdx, int32_t, bool) override {}
    void Remove(ShortcutSlotIdx) override {}
    ShortcutSlotIdx RemoveByTargetId(ShortcutSlotIdx, int32_t) override { return ShortcutSlotIdx::None; }

private:
    class Unit;
    Unit* find(ItemType itemType) const;

    const MonsterPresetData& presetData_;
    const uint64_t battle_;
    Slots shortCutDataUnits_;
};

} // namespace game
