#pragma once

#include <memory>

#include "battle/states/IMonsterStateSource.h"

namespace game {

class ItemSkillData;
class SkillAbnormalStateOpData;
class SkillData;
class SkillOperation;

// What sources of states have in common, with the answers of those that have nothing special to say.
class MonsterStateSource : public IMonsterStateSource {
public:
    const List<SkillBuffUnit>& units() const override { return units_; }
    void addUnit(const SkillBuffUnit& unit) override { units_.edit().push_back(unit); }

    bool isAbnormal() const override { return false; }
    uint64_t caster() const override { return 0; }
    MonsterStateEventType eventType() const override { return MonsterStateEventType::None; }
    bool isPermanent() const override { return false; }
    bool isStatic() const override { return false; }
    bool removeOnDeath() const override { return false; }
    bool removeOnPkDeath() const override { return false; }
    MonsterStateType onBeAttackedStateType() const override { return MonsterStateType::None; }
    float onBeAttackedStateDuration() const override { return 0; }
    int32_t itemSkillId() const override { return 0; }
    bool showPlus() const override { return false; }
    bool showBufText() const override { return true; }
    EffectId effStateId() const override;
    EffectId effShieldHitId() const override;

protected:
    List<SkillBuffUnit> units_; // a copy: the state may get more of them
};

// The use of an item. Without its row the state does nothing.
class MonsterStateSourceItemSkill : public MonsterStateSource {
public:
    explicit MonsterStateSourceItemSkill(const ItemSkillData* data = nullptr);

    StateSourceType sourceType() const override { return StateSourceType::ItemSkill; }
    MonsterStateType stateType() const override { return MonsterStateType::None; }
    bool isGood() const override { return true; }
    bool isPermanent() const override;
    bool removeOnPkDeath() const override;
    int32_t itemSkillId() const override;
    int32_t itemSkillBuffType() const override;
    std::string nameCategory() const override { return "itemskillnames"; }
    std::string nameKey() const override;
    TexturePath icon() const override;
    EffectId effStateId() const override;
    void sync(ISynchronizer& s) override;

private:
    const ItemSkillData* data_; // never null
};

// An operation of a skill. Without its row the state has no type and does nothing.
class MonsterStateSourceSkill : public MonsterStateSource {
public:
    MonsterStateSourceSkill();
    MonsterStateSourceSkill(std::shared_ptr<const SkillData> skillData, const SkillOperation* oper,
                            uint64_t caster);

    const SkillData* skillData() const { return skillData_.get(); } // null for none
    int32_t eventCount() const;
    bool isPreCalc() const { return false; } // what it changes is worked out by the unit that has it

    StateSourceType sourceType() const override { return StateSourceType::Skill; }
    MonsterStateType stateType() const override;
    bool isGood() const override;
    bool isAbnormal() const override;
    uint64_t caster() const override { return casterUid_; }
    MonsterStateEventType eventType() const override;
    bool isStatic() const override;
    bool removeOnDeath() const override { return true; }
    MonsterStateType onBeAttackedStateType() const override;
    float onBeAttackedStateDuration() const override;
    int32_t itemSkillBuffType() const override { return -2; }
    std::string nameCategory() const override { return "skillnames"; }
    std::string nameKey() const override;
    TexturePath icon() const override;
    bool showBufText() const override { return !isStatic(); }
    EffectId effStateId() const override;
    EffectId effShieldHitId() const override;
    void sync(ISynchronizer& s) override;

private:
    void findAbnormal();
    EffectId effect(const char* key) const;

    uint64_t casterUid_ = 0;
    std::shared_ptr<const SkillData> skillData_;
    const SkillOperation* skillOperation_;
    const SkillAbnormalStateOpData* abnormal_ = nullptr; // never null once it is made
};

// The server, by the type of the state alone.
class MonsterStateSourceLegacy : public MonsterStateSource {
public:
    MonsterStateSourceLegacy() = default;
    MonsterStateSourceLegacy(MonsterStateType type, bool isGood, const List<SkillBuffUnit>& units);

    StateSourceType sourceType() const override { return StateSourceType::Legacy; }
    MonsterStateType stateType() const override { return stateType_; }
    bool isGood() const override { return isGood_; }
    bool isStatic() const override { return true; }
    bool removeOnDeath() const override;
    int32_t itemSkillBuffType() const override { return -3; }
    std::string nameCategory() const override { return "test"; }
    std::string nameKey() const override;
    TexturePath icon() const override;
    void sync(ISynchronizer& s) override;

private:
    MonsterStateType stateType_ = MonsterStateType::None;
    bool isGood_ = false;
};

} // namespace game
