// What a combatant shows of the states, hits and skills of its unit.
#include "battle/skills/Skill.h"
#include "battle/states/MonsterState.h"
#include "client/battle/control/CombatantHud.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "data/characters/ChrData.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"

namespace game {

int32_t Combatant::SpawnEffect(const EffectId& effId) {
    Character* const body = character();
    return body ? body->effectSpawner.Play(*body, body, starterId(), effId) : -1;
}

// --- States ---

void Combatant::addState(MonsterState&, bool) {
    InvalidateTimeScale();
    setAniMoving(moving());
}
void Combatant::removeState() {
    InvalidateTimeScale();
    setAniMoving(moving());
}

void Combatant::InvalidateTimeScale() {
    const Monster* const monster = monster_;
    if (!monster || !character()) return;
    const float normal = character()->chrData.moveSpeed2;
    const float pace = normal > 0 ? 0.5f + 0.5f * monster->getMoveSpeed() / normal : 1;
    character()->setAniSpeed(monster->getTimeScale() * monster->getActionSpeed(),
                             pace * monster->getTimeScale(), false);
}

// --- Skills ---

void Combatant::onMonsterSkillActivated(Monster& monster, Skill& skill, const SkillTarget& target) {
    const SkillData& data = skill.getData();
    if (target.getMonster(monster.world) != &monster && monster.getMoveSpeed() > 0) {
        lookPos(target.getPos(monster.world));
    }
    if (character() && !data.seq.empty()) character()->StartSequence(data.seq, 31, true, data.postAniDelay);
    if (isUser() && IBattleUI::instance) IBattleUI::instance->onSkillExecuted(skill, target);
}

void Combatant::cancelSkill(const Skill& skill, bool terminated) {
    const Text& seq = skill.getData().seq;
    if (character() && terminated && !seq.empty())
        character()->StopSequence(seq, false, EffectSpawner::Stop::Immeidiate);
}

// --- Hits ---

void Combatant::onTakeDamage(Monster* attacker, const DamageInfo& dmgInfo) {
    if (isUser() && IBattleUI::instance) IBattleUI::instance->onHeroTakeDamage(attacker);
    reserveDead_ |= dmgInfo.targetIsDead;
    if (hud_) hud_->showHitInfo(attacker && worldProxy_->isHero(attacker->teamId()), dmgInfo);
    const Monster* const monster = monster_;
    if (character() && dmgInfo.dmg > 0 && monster && !monster->boss() && !isDead_) {
        character()->StartSequence("damage", 10);
    }
    if (reserveDead_)
        dead(attacker ? worldProxy_->findCombatant(*attacker) : nullptr, false, dmgInfo.isBlowaway);
}

void Combatant::onHeal(float healAmount) {
    if (hud_) hud_->showHeal(healAmount);
}

Vector3 Combatant::getHitEffectPos() const {
    return character() ? character()->hitEffectOffset() : Vector3::zero;
}

void Combatant::onMonsterReviveStart() {
    if (const Monster* const monster = monster_) setPos(monster->getPos());
    SpawnEffect(EtcEffId::revivestart);
}
void Combatant::onMonsterReviveEnd() {
    revive(true);
}

} // namespace game
