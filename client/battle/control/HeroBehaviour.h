#pragma once

#include <functional>

#include "battle/skills/SkillTarget.h"
#include "core/generic/Enum.h"

namespace game {

class HeroController;
class Monster;
class Skill;
class SkillUseHandler;

// Something that the hero does by himself, step by step.
class HeroBehaviour {
public:
    GAME_NESTED_ENUM(Status, Processing, Completed, Failed)
    virtual ~HeroBehaviour() = default;

    std::function<void(bool completed)> onFinished;
    bool started() const { return started_; }

    virtual bool autoAttack() const { return true; } // he fights meanwhile
    // Whether he is free for the next step.
    virtual bool checkIdle(const Monster& hero) const;
    virtual void start(Monster& hero, SkillUseHandler& useHandler, HeroController& controller);
    virtual Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) = 0;
    virtual void stop(Monster* hero, SkillUseHandler& useHandler); // the hero may be gone
    // He uses a skill. False ends the behaviour without a word.
    virtual bool OnSkillRun() { return true; }

    Status update(Monster& hero, SkillUseHandler& useHandler) {
        return action(hero, useHandler, checkIdle(hero));
    }

private:
    bool started_ = false;
};

// He walks to a place of the field in which he is.
class MoveToBehaviour final : public HeroBehaviour {
public:
    MoveToBehaviour(const Vector3& pos, float distToTarget, bool searchEnemy)
        : pos_(pos), distToTarget_(distToTarget), searchEnemy_(searchEnemy) {}

    bool autoAttack() const override { return searchEnemy_; }
    bool checkIdle(const Monster& hero) const override;
    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;
    bool OnSkillRun() override { return false; }

private:
    const Vector3 pos_;
    const float distToTarget_;
    const bool searchEnemy_;
};

// He uses one skill, and walks up to its target first.
class UseSkillBehaviour final : public HeroBehaviour {
public:
    void Set(int32_t skillRunId, const Skill& skill, const SkillTarget& target);
    void Clear() { skillRunId_ = 0; }
    bool IsActive() const { return skillRunId_ != 0; }

    bool autoAttack() const override { return false; }
    Status action(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    Status approach(Monster& hero, SkillUseHandler& useHandler, float maxDist);

    int32_t skillRunId_ = 0;
    int32_t skillType_ = 0; // a skill goes with the description of its unit
    SkillTarget target_;
    Maybe<Vector3> lastTargetPosOfPath_;
};

} // namespace game
