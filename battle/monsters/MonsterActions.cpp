#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"

// What a unit is doing. Its actions are not written yet: it stands where it is.
namespace game {

bool Monster::isIdle(bool) const {
    return !IsDead();
}

bool Monster::updateActions(float) {
    return false;
}

void Monster::stopAll() {
    skillMgr->StopAll();
    cmds_.clear();
}

void Monster::stopMove(const Vector3& pos) {
    setPos(pos);
}

void Monster::rideOn(const Text&) {}

void Monster::unselectSkill() {}

void Monster::stopOperateAction() {}

} // namespace game
