#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/effects/CameraShake.h"
#include "core/values/Amount.h"
#include "core/values/Vec3.h"
#include "data/combat/BrainTriggerType.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/skills/MonsterSkillApplyType.h"
#include "data/skills/MonsterSkillRangeType.h"
#include "data/skills/MonsterSkillTargetFilterType.h"
#include "data/skills/MonsterSkillTargetType.h"
#include "data/skills/MonsterSkillTriggerType.h"
#include "data/skills/MonsterWarpTargetType.h"
#include "data/skills/PrebuiltSkills.h"
#include "data/skills/SkillRow.h"

namespace game {

class EffectPath;
class Monster;
class SkillOperation;
class SkillProjectileFireData;
struct Vector3;

// A skill of one race: a row of SkillTable, which has its values without a level, or what Build makes of the
// row for a level. Battles and windows work with built ones.
class SkillData : public CSVTableDataMultiLine, public SkillRow {
public:
    bool isDefault = false;      // the race's plain attack, which needs no learning
    bool isDefaultSkill = false; // new characters have it
    Text seq;                    // the sequence that the caster's model plays
    TexturePath skillicon;
    float useChance = 0;  // from 0 to 1: of a reaction, to come about when it is triggered
    float actionTime = 0; // no code here reads it
    // Seconds from its use on. A faster caster acts and moves sooner.
    float postActionDelay = 0;         // until it can act again
    float postAniDelay = 0;            // until the animation of walking may follow seq
    float postMoveDelay = 0;           // until it can move; without a postActionDelay at once
    float preDelay = 0;                // no code here reads it
    float cooltime = 0;                // seconds
    Amount mana;                       // a rate is one of the caster's maximum
    int32_t maxUseCount = 0;           // in a battle, 0 for any number
    int32_t maxUseCountResetDelay = 0; // no code here reads it
    Maybe<CameraShake> initCameraShake;

    MonsterSkillTargetType targetType{};
    Maybe<Vec3> targetPivotPos;
    MonsterSkillRangeType rangeType{};
    MonsterWarpTargetType rangePivot{}; // the centre of the area: the target, or else the caster
    List<Vec3> rangePivotPosList;       // see getRangePivotPos
    MonsterSkillApplyType applyType{};
    float maxDist = 0;         // how far it reaches
    float applyAreaWidth = 0;  // of a box; the radius of a circle or arc
    float applyAreaHeight = 0; // the length of a box; the angle of an arc, in degrees
    int32_t maxNumTargets = 0; // see GetMaxTargetNum
    MonsterSkillTargetFilterType filter{};

    MonsterSkillTriggerType triggerType{};
    List<float> triggerSubInfo;      // the numbers that the trigger needs
    BrainTriggerType brainTrigger{}; // no cell has it, nor its argument
    float brainTriggerArg = 0;

    std::shared_ptr<SkillProjectileFireData> projectile;
    std::shared_ptr<SkillOperation> oper0;
    std::shared_ptr<SkillOperation> oper1;
    std::shared_ptr<SkillOperation> operSelf; // on the caster

    SkillData() = default;

    // The row for a level: a copy with the values that SkillLevelValueTable has for it. It is made once and
    // then shared by all. Level 0 counts as 1.
    const SkillData* Build(uint8_t skillLevel) const;
    // The copies that Build keeps. One that is replaced or cleared lives on for those who hold it.
    const SkillData* FindPrebuiltSkill(uint8_t skillLevel) const { return prebuilts_.find(skillLevel); }
    void SetPrebuiltSkill(uint8_t skillLevel, std::shared_ptr<const SkillData> skillData) const {
        prebuilts_.set(skillLevel, std::move(skillData));
    }
    void ClearPrebuiltSkill() const { prebuilts_.clear(); }
    // A copy that shares nothing with this one, for the caller to change.
    std::shared_ptr<SkillData> Clone() const;
    // The same skill, with the same operations, for another price.
    std::shared_ptr<const SkillData> withMana(const Amount& mana) const;
    // The row of a table as one that is held, for those who hold copies of rows too.
    static std::shared_ptr<const SkillData> hold(const SkillData* row) {
        return {std::shared_ptr<void>(), row}; // not counted: tables keep their rows
    }

    bool isPassive() const { return triggerType > MonsterSkillTriggerType::OnCC; }
    uint8_t getSkillLevel() const { return skillLevel_; } // 0 in a row of the table
    void setSkillLevel(uint8_t level) { skillLevel_ = level; }
    bool IsTargetable() const { return rangeType != MonsterSkillRangeType::SingleTarget; }
    bool IsDamageSkill() const;
    bool IsHeal() const;
    bool hasProjectile() const;
    // Whether the server tells whom it hits. Only a built skill knows this of its projectile.
    bool EffectNeedTargetListFromServer() const;
    // What the unit pays for a use. Without a unit a rate costs nothing.
    float getRequireMana(const Monster* hero) const;
    // Where the area lies off its centre. Indices beyond the offsets begin again with the first one.
    Vector3 getRangePivotPos(int32_t idx) const;
    // From 1 to 20.
    int32_t GetMaxTargetNum() const;

    // Its operations by number: 0, 1 and any other one for operSelf. Null for none.
    const SkillOperation* getOper(int32_t operNum) const;
    uint8_t getOperNum(const SkillOperation* oper) const;
    std::string_view getOperNumStr(const SkillOperation* oper) const; // "0", "1" or "Self"
    // The effect of one of its operations.
    EffectPath getEffPath(const SkillOperation& oper) const;

    // The first line has oper0. Each further one has a marker for its operation: 1 for oper1, 99 for
    // operSelf.
    bool cells(CSVCells& c) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;
    void sync(ISynchronizer& s) override;

private:
    SkillData(const SkillData&) = default;

    // The cells of one of its operations.
    void operation(CSVCells& c, std::shared_ptr<SkillOperation>& oper, std::string_view name);

    uint8_t skillLevel_ = 0;
    mutable PrebuiltSkills prebuilts_;
};

} // namespace game
