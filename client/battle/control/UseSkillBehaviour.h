#pragma once

#include "battle/skills/SkillTarget.h"
#include "client/battle/control/HeroBehaviour.h"
#include "core/containers/Maybe.h"

namespace game {

class Skill;

// The hero uses one skill, and walks up to its target first. Each use sets it anew.
class UseSkillBehaviour : public HeroBehaviour {
public:
    void Set(int32_t skillRunId, const Skill& skill, const SkillTarget& target);
    void Clear() { skillRunId_ = 0; }
    bool IsActive() const { return skillRunId_ != 0; }
    int32_t skillType() const { return skillType_; }

    bool autoAttack() const override { return false; }
    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

protected:
    virtual Vector3 place(const Monster& unit) const; // from which it acts
    virtual bool mayWalk(const Monster& unit) const;
    virtual bool isAboutToDie(Monster& unit) const; // the target, by a blow that is on its way to it

private:
    Status approach(Monster& unit, SkillUseHandler& useHandler, float maxDist);
    bool isTargetMoved(const Monster& unit) const; // since the unit was sent there

    int32_t skillRunId_ = 0; // 0 for none
    int32_t skillType_ = 0;  // a skill goes with the description of its unit
    SkillTarget target_;
    Maybe<Vector3> lastTargetPosOfPath_;
};

// His pet uses a skill.
class UseSkillBehaviourPet final : public UseSkillBehaviour {
public:
    Status action(Monster& pet, SkillUseHandler& useHandler, bool isIdle) override;

protected:
    Vector3 place(const Monster& pet) const override;
    bool mayWalk(const Monster& pet) const override;
    bool isAboutToDie(Monster&) const override { return false; }
};

} // namespace game
