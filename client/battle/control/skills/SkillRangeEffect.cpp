/*
 * Draws a circle with the given reach and then sets it aiming.
 */
#include "client/battle/control/skills/SkillRangeEffect.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SkillRangeEffect, SkillTargetingEffect)

void SkillRangeEffect::init(float dist) {
    createCircle(dist);
    show();
}

} // namespace game
