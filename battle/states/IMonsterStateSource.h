#pragma once

#include <cstdint>
#include <string>

#include "battle/states/StateSourceType.h"
#include "data/states/MonsterStateEventType.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class EffectId;
class ISynchronizer;
class TexturePath;

// Where a state comes from, and what that says about it. A source whose row is missing answers all the same.
class IMonsterStateSource {
public:
    virtual ~IMonsterStateSource() = default;

    virtual StateSourceType sourceType() const = 0;
    virtual MonsterStateType stateType() const = 0;
    virtual bool isGood() const = 0;
    virtual bool isAbnormal() const = 0;
    virtual const List<SkillBuffUnit>& units() const = 0;
    virtual void addUnit(const SkillBuffUnit& unit) = 0; // for this state alone
    virtual uint64_t caster() const = 0;                 // 0 for none

    // What ends it, and what it outlives.
    virtual MonsterStateEventType eventType() const = 0;
    virtual bool isPermanent() const = 0;
    virtual bool isStatic() const = 0;
    virtual bool removeOnDeath() const = 0;
    virtual bool removeOnPkDeath() const = 0;

    // What its holder's attackers get.
    virtual MonsterStateType onBeAttackedStateType() const = 0;
    virtual float onBeAttackedStateDuration() const = 0;

    virtual int32_t itemSkillId() const = 0;       // 0 for other sources
    virtual int32_t itemSkillBuffType() const = 0; // a BuffItemSlotType, below 0 for other sources

    // How it is shown.
    virtual std::string nameCategory() const = 0;
    virtual std::string nameKey() const = 0;
    virtual TexturePath icon() const = 0;
    virtual bool showPlus() const = 0;
    virtual bool showBufText() const = 0;
    virtual EffectId effStateId() const = 0;
    virtual EffectId effShieldHitId() const = 0;

    virtual void sync(ISynchronizer& s) = 0;
};

} // namespace game
