#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Ref.h"

namespace game {

class BattleParam;
class BattleSimulation;
class BattleWorld;
class FieldData;
class Monster;

// The battle that the player sees. What is static answers at any time: with null, 0 or an empty text when
// there is none.
class WorldProxy : public Object {
public:
    // The battle outlives it.
    WorldProxy(uint64_t myTeamId, BattleSimulation& simul) : myTeamId(myTeamId), simul_(simul) {
        instance_ = this;
    }
    static WorldProxy* instance() { return instance_; }

    const uint64_t myTeamId;
    BattleWorld& world() const;

    static Monster* heroMonster(); // also none while the player has no unit there
    static const BattleParam* battleParam();
    static const FieldData* getFieldData();
    static std::string getFieldId();
    static uint64_t getBattleStateId();

private:
    BattleSimulation& simul_;
    inline static Ref<WorldProxy> instance_;
};

} // namespace game
