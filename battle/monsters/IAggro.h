#pragma once

#include "core/generic/Enum.h"

namespace game {

class Monster;

GAME_ENUM(AggroType, None, DamageDealt, DamageTaken, Help, Search, Summoner, Taunt)

// Decides whom a unit is angry with. The host gives it to the units that need one.
class IAggro {
public:
    virtual ~IAggro() = default;

    virtual void AddAggro(Monster& self, Monster* target, AggroType type) = 0;
    virtual void Update(Monster& self, float deltaTime) = 0; // each frame, in unscaled seconds
    virtual void Clear(Monster& self) = 0;
};

// For units without a table: whoever angers them first is their main target until one of both is dead.
class NullAggro : public IAggro {
public:
    static NullAggro Instance;

    void AddAggro(Monster& self, Monster* target, AggroType type) override;
    void Update(Monster&, float) override {}
    void Clear(Monster& self) override;
};

} // namespace game
