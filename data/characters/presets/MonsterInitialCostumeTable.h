#pragma once

#include "data/characters/presets/MonsterInitialItemTable.h"

namespace game {

class MonsterInitialCostumeData : public MonsterInitialItemData {};

// The costumes of which new characters may choose.
class MonsterInitialCostumeTable : public MonsterInitialItemTable<MonsterInitialCostumeData> {
public:
    // Whether a new character may wear these. Where there is a choice, one must be made.
    bool Check(const RaceType& raceType, const List<ItemType>& itemTypes) const;
};

} // namespace game
