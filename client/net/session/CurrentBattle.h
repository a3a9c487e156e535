#pragma once

#include <cstdint>
#include <string>

#include "data/field/BattleType.h"

namespace game {

class BattleParam;
class BattleSimulation;
class FieldData;
class Monster;
class MonsterInfo;

// The battle in which the player is: his field is one, too. Everybody may ask at any time. Without a battle
// all of it is null, 0, false or empty.
class CurrentBattle {
public:
    static Monster* hero(); // his unit; null also while he has none there
    static const MonsterInfo* heroInfo();
    static const FieldData* getFieldData();
    static const BattleParam* param();
    static std::string getFieldId();
    static uint64_t getBattleStateId();
    static BattleType getBattleType();
    static bool isInField();

    // For who shows the battle. The end of an earlier one changes nothing.
    static void begin(BattleSimulation& simulation, uint64_t heroId);
    static void end(const BattleSimulation& simulation);

private:
    inline static BattleSimulation* simulation_ = nullptr;
    inline static uint64_t heroId_ = 0;
};

} // namespace game
