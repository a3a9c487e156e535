#pragma once

namespace game {

class ISynchronizer;
class Monster;

// Watches for the condition of one reaction skill, and announces the skill when it holds. It belongs to the
// skill.
class ITrigger {
public:
    virtual ~ITrigger() = default;

    // Called in each frame in which the skill does not cool down, with unscaled seconds.
    virtual void update(Monster& unit, float deltaTime) = 0;
    virtual void sync(ISynchronizer& s) = 0;
};

} // namespace game
