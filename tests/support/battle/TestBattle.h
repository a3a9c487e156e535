#pragma once

#include <string_view>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/ids/Uid.h"
#include "data/field/FieldData.h"

namespace game {

// A battle in an empty field, as a server has it. Make it after the TestRegistry or SampleData: of the tables
// that units need it adds those that are missing, with the values that the code gives them.
class TestBattle {
public:
    explicit TestBattle(BattleType type = BattleType::None);
    // In that field, which must outlive the battle.
    explicit TestBattle(const FieldData& ground, int32_t seed = 0);

    FieldData field; // the empty one
    BattleWorld world;

    // A new unit that is in the world. The kind is a Uid::EntityIdFlag: Uid::PC for players.
    Monster& add(uint8_t kind = Uid::AI, std::string_view race = "", int32_t level = 1, int32_t teamFlag = 0);
};

} // namespace game
