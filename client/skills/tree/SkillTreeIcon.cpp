/*
 * Draws one skill of the tree at the level it is told. Set takes the level, looks up the skill's
 * data for it and passes on to DoInvalidate, which derives the look from that data alone. Set
 * therefore has to come first: until it has found data, DoInvalidate does nothing and both level
 * checks answer false.
 */
#include "client/skills/tree/SkillTreeIcon.h"

#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/ui/windows/Window.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"

namespace game {

AUTHORED(SkillTreeIcon, WidgetBase, skillType, icon, selected, equiped, border, optional(news))

void SkillTreeIcon::onCreate() {
    icon->callback = [this](const SkillData&) {
        if (onSelectedCallback_) onSelectedCallback_(*this);
    };
}

void SkillTreeIcon::Set(const RaceType& race, int32_t level, OnSelected onSelected,
                        const SceneObject* levelUpEffect, const SceneObject* resetEffect) {
    // Needs the old level and the new one, so it comes before skillLevel_ is overwritten.
    effects_.change(skillLevel_, level);
    skillLevel_ = level;
    onSelectedCallback_ = std::move(onSelected);
    skillData_ = Data::SkillTable()->GetSkillByLevel(race, skillType, static_cast<uint8_t>(level));
    // Without data for this race and level nothing is redrawn, and the icon keeps its former look.
    if (!skillData_) return;
    // Before DoInvalidate, which ends by playing the effects.
    effects_.make(levelUpEffect, resetEffect, *icon->icon->object());
    DoInvalidate();
}

bool SkillTreeIcon::canLevelUp(SkillUpgradeCheckFlag flags) const {
    return skillData_ &&
           Data::SkillTreeTable()->isUpgradable(mine(), *skillData_, flags) == SkillUpgradeCheckFlag::None;
}
bool SkillTreeIcon::isUnlocked() const {
    return canLevelUp(SkillUpgradeCheckFlag::ReqSkill | SkillUpgradeCheckFlag::ReqLevel);
}

const SkillTreeIcon::LevelColors& SkillTreeIcon::getLevelColors(bool unlocked, int32_t level,
                                                                int32_t maxLevel) {
    constexpr float grey = 136 / 255.0f;
    static const LevelColors inactive{{0.4f, 0.4f, 0.4f, 1}, {grey, grey, grey, 1}};
    static const LevelColors zero{{0.4f, 0.4f, 0.4f, 1}, {0.8f, 0.8f, 0.6f, 1}};
    static const LevelColors notzero{{0, 0.6f, 0.8f, 1}, {0.6f, 1, 1, 1}};
    static const LevelColors full{{0, 0.8f, 1, 1}, {1, 1, 1, 1}};
    // The lock outranks the level. With a maximum of 10, an unlocked skill gets zero at 0, notzero
    // at 4 and full at 10; a locked one gets inactive at each of them.
    if (!unlocked) return inactive;
    if (level == 0) return zero;
    return level == maxLevel ? full : notzero;
}

static Color borderColor(bool passive, bool unlocked) {
    if (!unlocked) return {0.5f, 0.5f, 0.5f, 1};
    return passive ? Color{0.6f, 0.8f, 0, 1} : Color{1, 1, 1, 1};
}

void SkillTreeIcon::DoInvalidate() {
    if (!skillData_) return;
    const bool unlocked = isUnlocked();
    const int32_t maxLevel = Data::LoadedTable<SkillLevelValueTable>().getMaxLevel(skillData_);
    icon->Set(skillData_, skillLevel_, true);
    GUIHelper::setGrayScale(icon->icon, !unlocked);
    border->color = borderColor(skillData_->isPassive(), unlocked);
    const LevelColors& colors = getLevelColors(unlocked, skillLevel_, maxLevel);
    if (icon->tmp_level) icon->tmp_level->color = colors.text;
    if (icon->levelBg) icon->levelBg->color = colors.background;
    equiped->setActive(
        ShortcutSlotDataMgr::IsSkillRegistered(skillType, ShortcutSlotDataMgr::skillWindowPresetNumber));
    // Unlike isUnlocked, this asks for every check. The helper is used because the template may
    // lack this object.
    EngineHelper::setActive(news, canLevelUp(SkillUpgradeCheckFlag::All));
    effects_.play();
}

} // namespace game
