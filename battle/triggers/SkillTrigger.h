#pragma once

#include <cstddef>

#include "battle/triggers/ITrigger.h"

namespace game {

class Skill;

// What all triggers share. The numbers that a condition needs come from the skill's row.
class SkillTrigger : public ITrigger {
public:
    explicit SkillTrigger(Skill& skill) : skill_(skill) {}
    void update(Monster&, float) override {}
    void sync(ISynchronizer&) override {}

protected:
    Skill& skill() const { return skill_; }
    bool isReady() const;
    float subInfo(std::size_t idx, float defaultValue) const;
    // Tells the world that the condition holds, with the unit that caused it, if any. On is false when it
    // holds no longer.
    void announce(Monster* invoker, bool on = true) const;

private:
    Skill& skill_;
};

} // namespace game
