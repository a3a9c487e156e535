// What the world tells, shown by the views.
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "core/log/Logger.h"
#include "data/skills/operations/SkillOperation.h"
#include "state/rewards/RewardInfo.h"

namespace game {

void WorldProxy::listen() {
    BattleWorldEvents& events = world().events;
    events.addEventCallback(viewOf<IWorldEventCallback>(this));
    events.onMonsterStop.add([this](Monster& monster, const Vector3& pos) { onMonsterStop(monster, pos); });
    events.onMonsterMoveStarted.add([this](Monster& monster) {
        if (isHero(monster.getUid()) && IBattleUI::instance) IBattleUI::instance->onMoveStarted();
    });
    events.onEntityAdded.add([this](Entity& entity, float delay, bool spawned, const SpawnData*,
                                    const Maybe<Vec3>&) { onEntityAdded(entity, delay, spawned); });
    events.onEntityRemoved.add([this](Entity& entity) { onEntityRemoved(entity); });
    events.onSetMainTarget.add(
        [this](Monster& monster, uint64_t targetId) { onSetMainTarget(monster, targetId); });
    events.onSkillDeactivated.add([this](Monster& monster, Skill& skill, int32_t, bool terminated) {
        onSkillDeactivated(monster, skill, terminated);
    });
}

// --- Moves ---

void WorldProxy::onMonsterStop(const Monster& monster, const Vector3& pos) {
    Combatant* const view = findCombatant(monster);
    if (view && !view->isDead()) view->stop(pos);
    if (isHero(monster.getUid()) && IBattleUI::instance) IBattleUI::instance->stopMove();
}
void WorldProxy::onMonsterWarp(MonsterWarpType warpType, Monster& monster, const Vector3& targetPos,
                               float height, float duration, float speed) {
    Combatant* const view = findCombatant(monster);
    if (view && !view->isDead()) view->warp(warpType, targetPos, height, duration, speed);
}

// --- Life ---

// Also of those whom no hit has killed here.
void WorldProxy::onMonsterDie(Monster& monster, const DamageInfo&, Monster*) {
    if (Combatant* const view = findCombatant(monster)) view->dead(nullptr, false, false);
    if (isHero(monster.getUid()) && IBattleUI::instance) IBattleUI::instance->onHeroDied();
}
void WorldProxy::onMonsterStateAdd(Monster& monster, MonsterState& added) {
    Combatant* const view = findCombatant(monster);
    if (view && !view->isDead()) view->addState(added, true);
}
void WorldProxy::onMonsterStateRemove(Monster& monster, const MonsterStates& removeds) {
    if (Combatant* const view = findCombatant(monster)) view->removeState(removeds);
}

// --- Fights ---

void WorldProxy::onSetMainTarget(const Monster& monster, uint64_t targetId) {
    if (isHero(monster.getUid()) && IBattleUI::instance) {
        IBattleUI::instance->setMainTarget(world().findMonster(targetId));
    }
}
void WorldProxy::onSkillDeactivated(const Monster& monster, Skill& skill, bool terminated) {
    Combatant* const view = findCombatant(monster);
    if (!view) return;
    if (isHero(monster.getUid()) && IBattleUI::instance) IBattleUI::instance->onSkillCanceled(skill);
    view->cancelSkill(skill, terminated);
}
void WorldProxy::onExecuteOperationEffectToTarget(Monster& self, Skill& skill, const SkillOperation& oper,
                                                  int32_t, int32_t, Monster& tarMob) {
    Combatant* const view = findCombatant(tarMob);
    if (!view || !view->character() || !oper.damageOp.present() || tarMob.hasShield()) return;
    const Character& body = *view->character();
    if (&self != &tarMob && body.CurSequence() == body.idleSeq) view->lookPos(self.getPos());
    view->SpawnEffect(EffectId(skill.getEffPath(oper), Text("hit")));
}

// --- What the battle controller tells ---

void WorldProxy::onBattleEnd(int32_t, bool) {
    destroyAllProjectile();
}
void WorldProxy::onRewardDrop(const RewardInfo& reward, uint64_t deadId, bool) {
    Combatant* const view = findCombatant(deadId);
    if (view && reward.points->Get(RewardType::Gold) > 0) view->SpawnEffect(EtcEffId::rewardcoin);
}
void WorldProxy::onMonsterLevelUp(const Monster& monster) {
    if (Combatant* const view = findCombatant(monster)) view->SpawnEffect(EtcEffId::levelup);
}

void WorldProxy::onError(Entity& entity, const std::exception& e, std::string_view msg) {
    Logger::Error(format("entityId:{0} {1}: {2}", entity.getUid(), std::string(msg), std::string(e.what())));
}

} // namespace game
