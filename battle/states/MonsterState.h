#pragma once

#include <cstdint>
#include <memory>

#include "battle/states/IMonsterStateSource.h"
#include "battle/states/IMonsterStateView.h"
#include "battle/states/RemoveStateReason.h"
#include "data/states/IMutableBuffDebuff.h"
#include "sync/ISyncObject.h"

namespace game {

class ItemSkillData;
class Monster;
class MonsterShield;
class MonsterStateData;
class PotionAbsoluteValue;
class RaceType;
class SkillData;
class SkillOperation;

// One buff, debuff or abnormal state on a unit.
class MonsterState : public ISyncObjectNullable, public IMutableBuffDebuff, public IMonsterStateView {
public:
    uint64_t id = 0;        // given by whoever adds the state
    float totalTime = 0;    // seconds; 0 or less for a state without limit
    float keepTime = 0;     // what is left of them
    int32_t eventCount = 0; // events until it ends; 0 for a state that none ends
    std::shared_ptr<MonsterShield> shield;
    std::shared_ptr<PotionAbsoluteValue> potionAbsolute; // of potions
    std::shared_ptr<IMonsterStateSource> source;         // null until init or a reading
    const MonsterStateData* data = nullptr;              // the row of its type, null for none

    // From an item, from an operation of a skill, and from the server. The skill's row is kept.
    void init(uint64_t uid, const ItemSkillData* itemSkillData, float keepTime);
    void init(uint64_t uid, std::shared_ptr<const SkillData> skillData, const SkillOperation* oper,
              float keepTime, std::shared_ptr<MonsterShield> shield, uint64_t caster);
    void init(uint64_t uid, MonsterStateType type, bool isGood, const List<SkillBuffUnit>& units,
              float keepTime, std::shared_ptr<MonsterShield> shield);

    MonsterStateType getType() const { return source->stateType(); }
    MonsterStateType stateType() const { return getType(); }
    StateSourceType sourceType() const { return source->sourceType(); }
    bool isGood() const { return source->isGood(); }
    bool isAbnormal() const { return source->isAbnormal(); }
    bool isPermanent() const { return source->isPermanent(); }
    bool isStatic() const { return source->isStatic(); }
    bool removeOnDeath() const { return source->removeOnDeath(); }
    bool removeOnPkDeath() const { return source->removeOnPkDeath(); }
    MonsterStateEventType eventType() const { return source->eventType(); }
    uint64_t caster() const { return source->caster(); }
    int32_t itemSkillId() const { return source->itemSkillId(); }
    int32_t itemSkillBuffType() const { return source->itemSkillBuffType(); }
    const List<SkillBuffUnit>& units() const override { return source->units(); }
    std::string nameCategory() const { return source->nameCategory(); }
    std::string nameKey() const { return source->nameKey(); }
    TexturePath icon() const;
    EffectId effStateId() const; // of the state itself, and of a hit on its shield
    EffectId effShieldHitId() const;
    bool showPlus() const { return source->showPlus(); }
    bool showBufText() const { return source->showBufText(); }
    bool stopAttack() const;
    bool stopSkill() const;
    bool stopMove() const;
    bool isSkillOf(const RaceType& raceType, int32_t skillType) const;

    // False once the state has ended.
    bool updateTime(float deltaTime);
    bool updateEvent(MonsterStateEventType eventType, Monster* invoker);

    void SetKeepTime(float remainTime) { keepTime = remainTime; }
    // Before its manager applies what it changes.
    void AddUnit(const SkillBuffUnit& unit) { source->addUnit(unit); }
    // What a potion can still give of that amount, which it then has no longer.
    float checkRemainValue(float srcVal);
    bool CheckToBeRemoved(RemoveStateReason reason) const;
    // Gives the target such a state, in a server process only.
    static void executeBeAttackedState(Monster* target, MonsterStateType stateType, float duration);

    TexturePath Icon() const override;
    bool ShowPlus() const override { return showPlus(); }
    std::string NameCategory() const override { return nameCategory(); }
    std::string NameKey() const override { return nameKey(); }
    bool IsGood() const override { return isGood(); }
    int32_t ItemSkillBuffType() const override { return itemSkillBuffType(); }
    const List<SkillBuffUnit>& Units() const override { return units(); }
    const MonsterShield* Shield() const override { return shield.get(); }
    MonsterStateType StateType() const override { return getType(); }
    float KeepTime() const override { return keepTime; }
    void AppendDesc(std::string&) const override {}

    void sync(ISynchronizer& s) override;

private:
    void start(uint64_t uid, std::shared_ptr<IMonsterStateSource> from, float seconds);
    void findData();
};

} // namespace game
