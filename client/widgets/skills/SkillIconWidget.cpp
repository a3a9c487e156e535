/*
 * Draws the icon of a skill with its level and passes taps on to callback. Set remembers the
 * skill, and the other methods work from what it left behind: a different skill, or a flag raised
 * by PlayEffectSkillEquipReady, makes it replay the equip effect.
 */
#include "client/widgets/skills/SkillIconWidget.h"

#include <string>
#include <utility>

#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/skills/LevelEffects.h"
#include "client/widgets/skills/SkillDescWindow.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SkillIconWidget, Component, icon, optional(tmp_level), optional(levelBg), optional(remove),
         optional(chosen), optional(fx_ui_skill_equip), receiveEvent)

void SkillIconWidget::onCreate() {
    if (!receiveEvent) return;
    const auto tapped = [this] {
        // Both are read at the time of the tap, so they may be set after onCreate, and an icon
        // without a skill ignores taps.
        if (callback && skill_) callback(*skill_);
    };
    GUIHelper::AddLongButtonAndAddListener(object(), tapped, {}, SkillDescWindow::Hide);
}

void SkillIconWidget::Set(const SkillData* newSkill, int32_t level, bool showMaxLevel) {
    // exchange stores the new skill and yields the old one. They are compared by address, so
    // setting the same row again does not count as another skill.
    const bool isAnother = std::exchange(skill_, newSkill) != newSkill;
    icon->object()->setActive(skill_);
    // A raised equip flag outlasts an empty Set and waits for the next one that brings a skill.
    if (!skill_) return;
    EngineHelper::setActive(remove, false);
    if (isAnother) GUIHelper::setSprite(icon, skill_->skillicon);
    if (isAnother || isPlayEffectSkillEquipReady_) PlayEffectSkillEquip();
    if (!tmp_level) return;
    if (showMaxLevel) {
        const int32_t maxLevel = Data::LoadedTable<SkillLevelValueTable>().getMaxLevel(skill_);
        tmp_level->setText(std::to_string(level) + "/" + std::to_string(maxLevel));
    } else {
        GUIHelper::setInt(tmp_level, level, true);
    }
}

void SkillIconWidget::PlayEffectSkillEquip() {
    isPlayEffectSkillEquipReady_ = false;
    LevelEffects::playAnew(fx_ui_skill_equip);
}

void SkillIconWidget::shake(bool on) {
    // A repeated call must not get through: a second start would store a place in the middle of
    // the shaking as the one to return to.
    if (on == static_cast<bool>(shaking_)) return;
    if (on) {
        initLocalPos_ = object()->localPosition();
        shaking_ = Tween::shake(object(), 5, 1, {.endless = true});
    } else {
        shaking_->stop();
        object()->setLocalPosition(initLocalPos_);
    }
}

} // namespace game
