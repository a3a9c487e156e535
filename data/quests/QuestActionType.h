#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a player does for a step of a quest. Several steps may ask for the same.
GAME_ENUM(QuestActionType, None, StartQuest, ReceiveReward, VisitNpc, HuntMonster, GoToDungeon, ClearDungeon,
          Dialog, Resource, Fishing, Follow, ClearArea, HuntMonsterParty, HuntMonsterItemParty,
          CharacterLevelUp = 100, EquipLevelUp, EquipStrengthen, EquipPromote, BuyCostume, CollectItem,
          CraftItem, GeneralDungeon, ExpDungeon, InfTowerDungeon, DailyDungeon, DatingDungeon, ArenaWin,
          Arena, GuildBattleWin, GuildBattle, SkillLevelUp, JobLevelUp, ChaosDungeon, ShowDownSingle,
          BossDungeon, PetLevelUp, PetStrengthen, RegisterLicense, MasteryLevelUp, ItemIdentify,
          VehicleLevelUp, ItemRegrade)

} // namespace game
