/*
 * Checks the skills of the table, builds them ahead for their levels and picks those with which a
 * character fights. Loading first lets the base index the rows by race, which GetSkills needs, and
 * then drops the copies built before. BuildMonsterSkillInfos only gives numbers and levels; the
 * skills themselves come from GetSkillByLevel.
 */
#include "data/skills/SkillTable.h"

#include <algorithm>
#include <limits>

#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/skills/MonsterSkillInfo.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/team/skills/SkillInfo.h"

namespace game {

namespace {

// Physical and the magic attributes pass; any other is logged under the name of its operation.
void checkAttribute(std::string_view part, AttributeType attrType) {
    if (attrType == AttributeType::Physical || AttributeTypeUtil::isMagic(attrType)) return;
    Logger::Error(format("{0} attr is invalid {1}", part, EnumUtil<AttributeType>::ToString(attrType)));
}

void checkOper(const std::string& name, const SkillOperation* oper) {
    if (!oper) return;
    if (oper->damageOp.present()) checkAttribute(name + ".damageOp", oper->damageOp->attrType);
    if (oper->dotOp.present()) checkAttribute(name + ".dotOp", oper->dotOp->attrType);
}

void checkSkill(const SkillData& skill) {
    const std::string id = skill.GetId();
    if (skill.triggerType == MonsterSkillTriggerType::OnBattleStarted && skill.projectile) {
        Logger::Error(id + " passive skill (OnBattleStarted) can not have a projectile");
    }
    checkOper(id + ".oper0", skill.oper0.get());
    checkOper(id + ".oper1", skill.oper1.get());
    checkOper(id + ".operSelf", skill.operSelf.get());
    // A cooltime of 0 is let through. One of 1 with a postActionDelay of 1.5 is logged, as the
    // skill would be ready before its caster can act.
    if (skill.cooltime > 0 && skill.cooltime < skill.postActionDelay) {
        Logger::Error(format("{0} cooltime is shorter than postActionDelay. postActionDelay:{1} cooltime:{2}",
                             id, skill.postActionDelay, skill.cooltime));
    }
}

} // namespace

void SkillTable::ensureSkillsPrebuilt() const {
    const auto& levels = Data::LoadedTable<SkillLevelValueTable>();
    for (const SkillData* skill : GetAll()) {
        // Levels are kept as uint8_t, so none above 255 can be built.
        const int32_t maxLevel = std::min<int32_t>(levels.getMaxLevel(skill->raceType, skill->skillType),
                                                   std::numeric_limits<uint8_t>::max());
        // The counter is wider than a level: a uint8_t would go from 255 back to 0 and never end
        // the loop at a maxLevel of 255.
        for (int32_t level = 1; level <= maxLevel; ++level) skill->Build(static_cast<uint8_t>(level));
    }
}

void SkillTable::ClearPrebuiltSkills() const {
    for (const SkillData* skill : GetAll()) skill->ClearPrebuiltSkill();
}

// Slot 100 against 101 gives -1, the reverse 1.
int32_t SkillTable::SortShortcut(const ShortcutSchema& x, const ShortcutSchema& y) {
    return x.subId < y.subId ? -1 : x.subId > y.subId;
}

// The plain attacks and passive skills come first, in the table's order, then the slotted ones by
// slot number. No shortcut may be null, since sorting reads through the pointers.
std::vector<MonsterSkillInfo> SkillTable::BuildMonsterSkillInfos(
    const RaceType& raceType, const SkillInfo& skillInfo,
    const List<std::shared_ptr<ShortcutSchema>>& shortcuts, int32_t skillPresetIdx) const {
    std::vector<MonsterSkillInfo> infos;
    const std::vector<const SkillData*>& skills = GetSkills(raceType);
    if (skills.empty()) return infos;

    // Level 0 means not learned, so a slot that names such a skill adds nothing.
    const auto addLearned = [&](int32_t skillType) {
        const uint8_t level = skillInfo.GetSkillLevel(skillType);
        if (level != 0) infos.push_back({skillType, level});
    };
    for (const SkillData* skill : skills) {
        if (skill->isDefault) {
            infos.push_back({skill->skillType, 1});
        } else if (skill->isPassive()) {
            addLearned(skill->skillType);
        }
    }
    // Sorts a copy, as the caller's list must keep its order.
    std::vector<std::shared_ptr<ShortcutSchema>> bySlot = shortcuts;
    std::ranges::sort(bySlot, [](const auto& x, const auto& y) { return SortShortcut(*x, *y) < 0; });
    for (const auto& shortcut : bySlot) {
        // Preset 0 takes the slots from 100 to 150, any other those from 200 to 250, so quick
        // slots and the attack's slot 99 drop out.
        if (ShortcutSlotIdxUtil::IsSkillSlot(ShortcutSlotIdx{shortcut->subId}, skillPresetIdx)) {
            addLearned(shortcut->value);
        }
    }
    return infos;
}

void SkillTable::OnPostLoadData(bool loadFromTable) {
    SkillRowTable::OnPostLoadData(loadFromTable);
    // Copies made from earlier values must not be found again; battles that hold them keep them.
    ClearPrebuiltSkills();
    for (const SkillData* skill : GetAll()) {
        if (skill->projectile && skill->oper1 && skill->oper1->timings.empty()) Logger::Log(skill->GetId());
    }
}

// What checkSkill finds is only logged; the result is the base's alone.
bool SkillTable::CheckTableError() const {
    for (const SkillData* skill : GetAll()) checkSkill(*skill);
    return DataTable::CheckTableError();
}

} // namespace game
