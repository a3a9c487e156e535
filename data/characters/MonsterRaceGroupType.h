#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kind of being that a race belongs to. Abilities can work against one group.
GAME_ENUM(MonsterRaceGroupType, None, Human, Animal, Sprite, Devil, Plant, Undead, Elf, DarkElf, Druid,
          Dragon, Intelligent, Ghost, Goblin, Orc, Ogre, Troll, Insect, Lycan, Giant, Dwarf, Monster, ETC)

} // namespace game
