/*
 * Marks changes of a skill's level with particle effects, in two steps. change compares the levels
 * and raises flags; play later lowers each raised flag and restarts the effect that belongs to it.
 * The effects are copies that make creates for the icon. Where a sample or its particles are
 * missing, the flag is still lowered but nothing is seen.
 */
#include "client/widgets/skills/LevelEffects.h"

#include "engine/templates/Templates.h"

namespace game {

static Particles* copyOf(const SceneObject* sample, SceneObject& icon) {
    if (!sample) return nullptr;
    SceneObject* const copy = Templates::copy(*sample, &icon);
    copy->setActive(true);
    SceneObject* const particles = copy->find("Ptcls");
    if (!particles) return nullptr;
    // The copy itself is on, but its particles stay off until playAnew turns them on.
    particles->setActive(false);
    return particles->get<Particles>();
}

void LevelEffects::make(const SceneObject* levelUp, const SceneObject* reset, SceneObject& icon) {
    if (!fx_ui_skill_lvup) fx_ui_skill_lvup = copyOf(levelUp, icon);
    if (!fx_ui_skill_reset) fx_ui_skill_reset = copyOf(reset, icon);
}

void LevelEffects::change(int32_t before, int32_t now) {
    if (before < now) isSkillLevelUp = true;
    // From 5 to 0 raises this flag alone; from 5 to 3 raises neither.
    if (now == 0 && before > 0) isSkillReset = true;
}

void LevelEffects::PlayEffectSkillLevelUp() {
    isSkillLevelUp = false;
    playAnew(fx_ui_skill_lvup);
}
void LevelEffects::PlayEffectSkillReset() {
    isSkillReset = false;
    playAnew(fx_ui_skill_reset);
}

void LevelEffects::playAnew(Particles* effect) {
    if (!effect) return;
    effect->object()->setActive(false); // what else is below it begins anew, too
    effect->object()->setActive(true);
    effect->stop();
    effect->setTime(0);
    effect->play();
}

} // namespace game
