/*
 * Shows a skill's picture and passes taps on to the callback with the skill that is set at that
 * moment.
 */
#include "client/skills/SkillIconWidget.h"

#include "client/skills/SkillDescWindow.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/skills/SkillData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SkillIconWidget, Component, icon)

void SkillIconWidget::onCreate() {
    // Both members are read at the tap, so they may be set or changed after onCreate.
    const auto tapped = [this] {
        if (callback && skill_) callback(*skill_);
    };
    GUIHelper::AddLongButtonAndAddListener(object(), tapped, {}, SkillDescWindow::Hide);
}

void SkillIconWidget::Set(const SkillData* newSkill) {
    skill_ = newSkill;
    icon->object()->setActive(skill_);
    if (skill_) GUIHelper::setSprite(icon, skill_->skillicon);
}

} // namespace game
