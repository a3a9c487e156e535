#pragma once

#include "client/net/shortcuts/IShortcutSlotDataSource.h"

namespace game {

class TeamInfo;

// The player's own quick slots, as the server sent them with his character, and what he has done since.
class ShortcutSlotDataSource_TeamInfo : public IShortcutSlotDataSource,
                                        public std::enable_shared_from_this<ShortcutSlotDataSource_TeamInfo> {
public:
    explicit ShortcutSlotDataSource_TeamInfo(std::shared_ptr<TeamInfo> teamInfo); // which may be none

    // Reads the slots from the character again. Call it after those of a ready-made character were shown: the
    // player's own may have changed in the meantime, for example because he has forgotten all skills.
    void read();

    TeamInfo* GetTeamInfo() const { return teamInfo_.get(); }

    bool isAvailable() const override { return teamInfo_ != nullptr; }
    int32_t level() const override;
    float battleFatigue() const override;
    float resrcFatigue() const override;
    float useHpPotionRate() const override;
    float useMpPotionRate() const override;
    int32_t countMaterial(ItemType itemType) const override;
    void removeMaterial(ItemType itemType, int32_t count) override;
    UseResult UseFatiguePotion(std::function<void()> useSuccess, const ItemData& itemData) override;
    UseResult UseExpPotion(std::function<void()> useSuccess, const ItemData& itemData,
                           int32_t count) override;
    uint8_t SkillPresetNumber() const override;
    std::pair<bool, UnlockParamType> SkillPresetUnlock() const override;
    void ChangeSkillPreset(uint8_t value, const DateTimeOffset& skillPresetChangeTime) override;
    const Slots& GetEnumerable() const override { return shortCutDataUnits_; }
    void Set(ShortcutSlotIdx slot, int32_t targetId, bool autouse) override;
    void Remove(ShortcutSlotIdx slot) override { shortCutDataUnits_.remove(slot); }
    ShortcutSlotIdx RemoveByTargetId(ShortcutSlotIdx slot, int32_t targetId) override;

private:
    std::shared_ptr<ShortCutDataUnit> newUnit(int32_t targetId, bool autouse) const;
    void use(ItemType itemType, int32_t count, std::function<void()> useSuccess);

    std::shared_ptr<TeamInfo> teamInfo_;
    Slots shortCutDataUnits_;
};

} // namespace game
