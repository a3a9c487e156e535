/*
 * Keeps the state of an attack animation: attacking() holds until it has played through once, and
 * stop() only forgets the state, so the animation itself is not halted.
 */
#pragma once

#include "engine/animation/Animation.h"

namespace game {

class Combatant;

// A ghost of a storm.
class GhostStormEffect : public Component {
public:
    Vector3 position() const { return object()->position(); }
    bool attacking() const { return attackani_ && attackani_->playing() && attackani_->normalizedTime() < 1; }
    void attack(const Combatant& target);
    void stop() { attackani_ = nullptr; }
    COMPONENT

private:
    Ref<AnimationState> attackani_;
};

} // namespace game
