/*
 * Runs the life of a state on a unit, from its origin to its end. Each init wraps the origin in a
 * source and hands it to start; from then on the source answers what the state is, while the state
 * itself keeps what changes, such as time, event count and shield. updateTime and updateEvent
 * report the end by returning false, and the caller has to act on it. sync rebuilds the same parts
 * when reading, where the source must exist before anything asks for the type.
 */
#include "battle/states/MonsterState.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterStateSource.h"
#include "battle/states/PotionAbsoluteValue.h"
#include "battle/world/BattleWorld.h"
#include "core/assets/AssetPath.h"
#include "core/effects/EffectId.h"
#include "core/ids/Uid.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/states/MonsterStateTable.h"
#include "sync/ISynchronizer.h"

namespace game {

void MonsterState::init(uint64_t uid, const ItemSkillData* itemSkillData, float seconds) {
    start(uid, std::make_shared<MonsterStateSourceItemSkill>(itemSkillData), seconds);
}

void MonsterState::init(uint64_t uid, std::shared_ptr<const SkillData> skillData, const SkillOperation* oper,
                        float seconds, std::shared_ptr<MonsterShield> ownShield, uint64_t caster) {
    const auto from = std::make_shared<MonsterStateSourceSkill>(std::move(skillData), oper, caster);
    start(uid, from, seconds);
    // This and the shield are set after start, which clears both.
    eventCount = from->eventCount();
    shield = std::move(ownShield);
}

void MonsterState::init(uint64_t uid, MonsterStateType type, bool isGood, const List<SkillBuffUnit>& units,
                        float seconds, std::shared_ptr<MonsterShield> ownShield) {
    start(uid, std::make_shared<MonsterStateSourceLegacy>(type, isGood, units), seconds);
    shield = std::move(ownShield);
}

void MonsterState::start(uint64_t uid, std::shared_ptr<IMonsterStateSource> from, float seconds) {
    id = uid;
    totalTime = keepTime = seconds;
    eventCount = 0;
    shield = nullptr;
    potionAbsolute = nullptr;
    source = std::move(from);
    // Needs the new source, since the type that picks the row comes from it.
    findData();
}

void MonsterState::findData() {
    const MonsterStateTable* const table = Data::GetTable<MonsterStateTable>();
    // Without a table or a row the three stop questions below all answer no.
    data = table ? table->Get(getType()) : nullptr;
}

bool MonsterState::stopAttack() const {
    return data && data->stopAttack;
}

bool MonsterState::stopSkill() const {
    return data && data->stopSkill;
}

bool MonsterState::stopMove() const {
    return data && data->stopMove;
}

bool MonsterState::isSkillOf(const RaceType& raceType, int32_t skillType) const {
    if (sourceType() != StateSourceType::Skill) return false;
    // The cast relies on the check above: only a MonsterStateSourceSkill may call itself a Skill
    // source.
    const SkillData* const skill = static_cast<const MonsterStateSourceSkill&>(*source).skillData();
    return skill && skill->skillType == skillType && skill->raceType == raceType;
}

TexturePath MonsterState::icon() const {
    return source->icon();
}

TexturePath MonsterState::Icon() const {
    return icon();
}

EffectId MonsterState::effStateId() const {
    return source->effStateId();
}

EffectId MonsterState::effShieldHitId() const {
    return source->effShieldHitId();
}

// --- Its end ---

bool MonsterState::updateTime(float deltaTime) {
    // A used-up shield ends the state even with time left or without a limit.
    if (shield && shield->hp <= 0) return false;
    if (keepTime <= 0) return true; // without limit, or over in a client that waits for the server
    // With 0.05 left and a step of 0.1 this ends at -0.05 and returns false. Another call would
    // stop at the check above and return true, so the first false must not be missed.
    keepTime -= deltaTime;
    return keepTime > 0;
}

bool MonsterState::updateEvent(MonsterStateEventType eventType, Monster* invoker) {
    if (shield && shield->hp <= 0) return false;
    // The answer to an attack is independent of the event count below, and a hit that it answers
    // may also be one that is counted.
    if (eventType == MonsterStateEventType::OnBeAttacked &&
        source->onBeAttackedStateType() != MonsterStateType::None) {
        executeBeAttackedState(invoker, source->onBeAttackedStateType(), source->onBeAttackedStateDuration());
    }
    if (eventType != source->eventType() || eventCount <= 0) return true;
    // A count of 2 outlives the first matching event and ends with the second.
    return --eventCount > 0;
}

void MonsterState::executeBeAttackedState(Monster* target, MonsterStateType stateType, float duration) {
    // The new state is a bad one without units or shield, under an id of its own. A null or dead
    // target gets nothing.
    if (target && !target->IsDead() && target->world.isServer)
        target->addLegacyState(Uid::genUnique(), stateType, false, {}, duration, nullptr);
}

float MonsterState::checkRemainValue(float srcVal) {
    if (!potionAbsolute) return 0;
    // With 30 remaining, a request for 50 gets 30, and the next one gets 0.
    const float given = std::min(srcVal, potionAbsolute->checkRemain);
    potionAbsolute->checkRemain -= given;
    return given;
}

bool MonsterState::CheckToBeRemoved(RemoveStateReason reason) const {
    using enum RemoveStateReason;
    // A kill that reports PkDeath alone asks only removeOnPkDeath. With several reasons set, one
    // that applies is enough.
    return ((reason & PkDeath) && removeOnPkDeath()) ||
           ((reason & (Death | Revive | BattleEnd)) && removeOnDeath());
}

// --- The wire ---

void MonsterState::sync(ISynchronizer& s) {
    // A reader may have no source yet to ask for its type, so Legacy just fills the variable until
    // the real value is read.
    StateSourceType from = s.reading() ? StateSourceType::Legacy : sourceType();
    s.syncenum("sourceType", from);
    if (s.reading()) {
        shield = nullptr;
        potionAbsolute = nullptr;
        if (from == StateSourceType::ItemSkill) {
            source = std::make_shared<MonsterStateSourceItemSkill>();
        } else if (from == StateSourceType::Skill) {
            source = std::make_shared<MonsterStateSourceSkill>();
        } else {
            source = std::make_shared<MonsterStateSourceLegacy>();
        }
    }
    // The type had to go first: the reader needs an object of the right class before it can read
    // the source's own fields.
    source->sync(s);
    s.sync("m_id", id);
    s.sync("m_keepTime", keepTime);
    s.sync("m_totalTime", totalTime);
    s.sync("m_eventCount", eventCount);
    s.sync("m_shield", shield);
    s.sync("m_PotionAbsolute", potionAbsolute);
    // Only now is the type known, as it came with the source.
    if (s.reading()) findData();
}

void PotionAbsoluteValue::sync(ISynchronizer& s) {
    s.sync("checkRemain", checkRemain);
}

} // namespace game
