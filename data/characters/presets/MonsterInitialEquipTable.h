#pragma once

#include "data/characters/presets/MonsterInitialItemTable.h"

namespace game {

class MonsterInitialEquipData : public MonsterInitialItemData {};

// The equipment with which new characters start.
class MonsterInitialEquipTable : public MonsterInitialItemTable<MonsterInitialEquipData> {};

} // namespace game
