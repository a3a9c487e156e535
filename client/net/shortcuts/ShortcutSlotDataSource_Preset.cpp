/*
 * Serves fixed quick slots from preset data: the constructor turns each row into a unit that
 * carries its own count, and using something lowers that count. There is no bag and no request to
 * the server here. The state of a battle survives only as long as this source is the one that
 * ShortcutSlotDataMgr holds, because that is where the factory method looks for it.
 */
#include "client/net/shortcuts/ShortcutSlotDataSource_Preset.h"

#include "data/characters/presets/MonsterPresetData.h"
#include "data/quests/ContentsUnlockTable.h"

namespace game {

class ShortcutSlotDataSource_Preset::Unit : public ShortCutDataUnit {
public:
    int32_t count = 0;
    int32_t Count() const override { return count; }
};

// Keeps a reference to presetData, which therefore has to outlive this object.
ShortcutSlotDataSource_Preset::ShortcutSlotDataSource_Preset(const MonsterPresetData& presetData,
                                                             uint64_t battle)
    : presetData_(presetData), battle_(battle) {
    for (const MonsterShortcutPreset& row : presetData.shorcuts) {
        const auto unit = std::make_shared<Unit>();
        unit->targetId = static_cast<int32_t>(row.itemType);
        unit->count = row.count;
        // If two rows name the same slot, the later one stays.
        shortCutDataUnits_[row.slot] = unit;
    }
}

std::shared_ptr<IShortcutSlotDataSource> ShortcutSlotDataSource_Preset::of(
    const MonsterPresetData& presetData, uint64_t battle) {
    const auto& last = ShortcutSlotDataMgr::source();
    const auto* const lent = dynamic_cast<const ShortcutSlotDataSource_Preset*>(last.get());
    // The preset must be the very same object, not just an equal one. Another battle id gives
    // fresh counts.
    if (lent && &lent->presetData_ == &presetData && lent->battle_ == battle) return last;
    return std::make_shared<ShortcutSlotDataSource_Preset>(presetData, battle);
}

int32_t ShortcutSlotDataSource_Preset::level() const {
    return presetData_.level;
}
std::pair<bool, UnlockParamType> ShortcutSlotDataSource_Preset::SkillPresetUnlock() const {
    return {true, UnlockParamType::Maintenance};
}

ShortcutSlotDataSource_Preset::Unit* ShortcutSlotDataSource_Preset::find(ItemType itemType) const {
    for (const auto& [slot, unit] : shortCutDataUnits_) {
        // The cast holds because the constructor alone fills the dictionary, and only with Unit.
        if (unit->targetId == static_cast<int32_t>(itemType)) return static_cast<Unit*>(unit.get());
    }
    return nullptr;
}
int32_t ShortcutSlotDataSource_Preset::countMaterial(ItemType itemType) const {
    const Unit* const unit = find(itemType);
    return unit ? unit->count : 0;
}
void ShortcutSlotDataSource_Preset::removeMaterial(ItemType itemType, int32_t) {
    Unit* const unit = find(itemType);
    // Stops at 0, so a late answer cannot make the count negative.
    if (unit && unit->count > 0) --unit->count;
}

} // namespace game
