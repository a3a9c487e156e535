#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a guide explains. Each device remembers by these names which ones were read.
GAME_ENUM(GameGuideType, None, Collect = 10, Mining, Fishing, ItemStrength, ItemOption, Weapons, Costume,
          Collection, ItemCraft, DailyQuest, Shortcut, Skills, Party, FieldBoss, InfTower, Arena,
          DailyDungeon, ChaosDungeon, WorldBossDungeon, NormalDungeon, ShowDown, ResourceDungeon, Guild,
          GuildRaid, GuildPVP, CastleBattle1, CastleBattle2, GuildStore, Pet, Vehicle)

} // namespace game
