#pragma once

#include <vector>

#include "client/hud/states/CombatantStateHud.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class Monster;

// What changes a unit's abilities, collected to be shown as icons. Each adds its own at the end.
class StateViews : public std::vector<StateView> {
public:
    void add(MonsterStateType type, const List<SkillBuffUnit>& units);
    void addSetBonuses(const Monster& unit); // of the equipment that it wears
    void addFamilyBuffs(const Monster& unit);
    void addStates(const Monster& unit); // those that there is something to see of
};

} // namespace game
