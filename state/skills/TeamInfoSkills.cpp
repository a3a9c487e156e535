// The character's points for skills, its crafts and its quick slots.
#include <algorithm>

#include "data/craft/CraftData.h"
#include "records/team/skills/ShortcutSchema.h"
#include "state/TeamInfo.h"

namespace game {

// One point per level, less those used: level 12 with 9 used leaves 3, and with 15 used it gives 0
// instead of -3.
int32_t TeamInfo::getSkillPoint() const {
    return std::max(level() - skillInfo.GetTotalUsedSkillPoints(), 0);
}

int32_t TeamInfo::getMasteryPoint() const {
    // The division drops the rest, so a point comes at every fifth level: level 14 gives 2, and
    // with 1 used 1 is left.
    return std::max(level() / 5 - skillInfo.GetTotalUsedMasteryPoints(), 0);
}

int32_t TeamInfo::calcGainJobExp(const CraftData& craftData, int32_t count) const {
    // The limit itself still earns: with a limit of 10, job level 10 gets count x exp and level 11
    // gets 0.
    const bool tooGood = team.GetJobLevel(craftData.job) > craftData.limitedJobLevelForExp;
    return tooGood ? 0 : count * craftData.exp;
}

std::shared_ptr<ShortcutSchema> TeamInfo::addShortcutSlot(ShortcutSlotIdx slotIdx, int32_t value,
                                                          bool autouse) {
    // A slot that is taken keeps its row and gets new values, so there is one row per slot. The
    // iterator is renewed from insert, which may invalidate the old one.
    auto row = std::ranges::find_if(shortcuts, [&](const auto& s) { return s->slot() == slotIdx; });
    if (row == shortcuts.end()) {
        row = shortcuts.insert(row, std::make_shared<ShortcutSchema>(Id(), slotIdx));
    }
    (*row)->autouse = autouse;
    (*row)->value = value;
    return *row;
}

void TeamInfo::removeShortcutSlot(ShortcutSlotIdx slotIdx) {
    std::erase_if(shortcuts, [&](const auto& row) { return row->slot() == slotIdx; });
}

std::vector<ShortcutSlotIdx> TeamInfo::removeShortcutSlotsBySkill(int32_t presetnum, int32_t skillId) {
    std::vector<ShortcutSlotIdx> slots;
    for (const auto& row : shortcuts) {
        const ShortcutSlotIdx slot = row->slot();
        if (ShortcutSlotIdxUtil::IsSkillSlot(slot) && row->value == skillId &&
            ShortcutSlotIdxUtil::GetSkillPresetNumber(slot) == presetnum) {
            slots.push_back(slot);
        }
    }
    // The slots are collected first because removeShortcutSlot erases from the list that the loop
    // above walks through.
    for (const ShortcutSlotIdx slot : slots) removeShortcutSlot(slot);
    return slots;
}

} // namespace game
