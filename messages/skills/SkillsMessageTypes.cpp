/*
 * Registers the messages for using skills, for what happens while they run, and for raising or
 * resetting them, all through the binder that is passed in.
 */
#include "messages/skills/SelectSkill.h"
#include "messages/skills/SkillLevels.h"
#include "messages/skills/SkillRuns.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindSkillsMessages(SerializerBinder& binder) {
    binder.bind<SelectSkill, SelectSkill::Result, SelectSkill::Notify>();
    binder.bind<SkillActivated, SkillDeactivated, SkillOperExecuted, SkillAutoUsingUpdate>();
    // The first message announces a step's projectiles and the second their arrival. Both name the
    // step by timingNum.
    binder.bind<ProjectileCreateNotify, ProjectileExecuted>();
    binder.bind<LevelUpSkill, LevelUpSkill::Result, LevelUpMastery, LevelUpMastery::Result>();
    binder.bind<ResetSkillPoints, ResetSkillPoints::Result>();
}

} // namespace game
