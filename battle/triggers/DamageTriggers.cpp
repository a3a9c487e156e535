/*
 * Decides from the damage a unit takes when to announce a skill. Each trigger that listen connects
 * gets every reported hit in onDamage. Counting hits and judging a single strong one happen right
 * there, while the rapid loss is only recorded and then judged in update.
 */
#include "battle/triggers/DamageTriggers.h"

#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "core/math/ToInteger.h"
#include "core/time/GameTime.h"
#include "data/combat/DamageInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

void DamageTrigger::listen(const std::shared_ptr<DamageTrigger>& trigger) {
    // The event holds the trigger weakly, so it does not prolong its life, and a call after its
    // end does nothing.
    const std::weak_ptr<DamageTrigger> listener = trigger;
    trigger->skill().skillMgr().onDamage().add([listener](Monster* attacker, const DamageInfo& dmgInfo) {
        if (const auto held = listener.lock()) held->onDamage(attacker, dmgInfo);
    });
}

bool DamageTrigger::isOwn(const Monster* attacker) const {
    return attacker == &skill().body();
}

// --- Rapid loss ---

void DropHpRapidlyTrigger::onDamage(Monster*, const DamageInfo& dmgInfo) {
    if (!isReady()) return;
    history_.push_back({GameTime::GetGameTick(), toInteger<int32_t>(dmgInfo.realDmg)});
}

void DropHpRapidlyTrigger::update(Monster& unit, float) {
    if (!isReady()) return;
    const int64_t cutoff = GameTime::GetGameTick() - GameTime::secToTicks(duration_);
    std::erase_if(history_, [cutoff](const DmgHistory& entry) { return entry.tick < cutoff; });
    int64_t sum = 0;
    for (const DmgHistory& entry : history_) sum += entry.dmg;
    // With 1000 max HP and a dmgRate_ of 0.3, recent losses of 100 and 150 are too few, and
    // another 100 makes 0.35 and announces. The history is then emptied, so the same losses do not
    // count twice.
    if (static_cast<float>(sum) / unit.getMaxHp() < dmgRate_) return;
    history_.clear();
    announce(&unit);
}

// --- Every nth hit ---

EveryDamageTrigger::EveryDamageTrigger(Skill& skill)
    : DamageTrigger(skill), nth_(toInteger<int32_t>(subInfo(0, 1))) {}

void EveryDamageTrigger::onDamage(Monster* attacker, const DamageInfo& dmgInfo) {
    if (!isReady() || dmgInfo.isDot || isOwn(attacker)) return;
    // With an nth_ of 3, two hits only count and the third announces and starts over.
    if (++count_ < nth_) return;
    announce(attacker);
    count_ = 0;
}

void EveryDamageTrigger::sync(ISynchronizer& s) {
    s.sync("count", count_);
}

// --- A strong hit ---

void StrongDamageTrigger::onDamage(Monster* attacker, const DamageInfo& dmgInfo) {
    if (!attacker || isOwn(attacker) || !isReady()) return;
    const float beforeShields = dmgInfo.dmg + dmgInfo.shieldDmg;
    if (beforeShields >= skill().body().getMaxHp() * hpRateLimit_) announce(attacker);
}

} // namespace game
