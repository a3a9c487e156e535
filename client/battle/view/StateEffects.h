#pragma once

#include <cstdint>
#include <map>
#include <unordered_map>
#include <vector>

#include "core/effects/EffectId.h"

namespace game {

class Combatant;
class MonsterState;
enum class MonsterStateType : int32_t;
enum class ShieldType : int32_t;

// The effects on a combatant that last as long as something that its unit carries: states, shields, and
// damage over time.
class StateEffects {
public:
    explicit StateEffects(Combatant& view) : view_(view) {}

    // Shows the effect of the state, or that of its type if it has none. Does nothing when the state is shown
    // already.
    void addState(const MonsterState& state);
    void removeLostStates(); // of those that the unit no longer carries
    // A shield whose state shows nothing has the look of all shields of its type.
    void updateShieldEffects();
    void onDotChanged();
    // Call it when all effects of the body have ended. From then on each state can be shown again.
    void forget();

private:
    // A state and the number of its effect. The server may describe the unit anew, so the state is known by
    // its values, not by its address.
    struct StateEff {
        uint64_t id;
        MonsterStateType type;
        int32_t eff;
        bool isOf(const MonsterState& state) const;
    };
    bool hasStateEff(const MonsterState& state) const;
    void updateShieldEffect(ShieldType type);

    Combatant& view_;
    std::vector<StateEff> stateEffects_;
    std::map<ShieldType, int32_t> shieldEffects_;
    std::unordered_map<EffectId, int32_t> dotEffs_;
};

} // namespace game
