#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a step of a quest asks for.
GAME_ENUM(QuestTaskType, None, Reward, StartFromNpc, VisitNpc, MoveToPos, HuntMonster, HuntMonsterItem,
          StrengthenItem, GoToDungeon, ClearDungeon, Dialog, Operate, Resource, Follow, ClearArea,
          CharacterLevelUp = 100, EquipLevelUp, EquipStrengthen, EquipPromote, BuyCostume, CollectItem,
          CraftItem, GeneralDungeon, ExpDungeon, InfTowerDungeon, DailyDungeon, DatingDungeon, ArenaWin,
          Arena, GuildBattleWin, GuildBattle, SkillLevelUp, JobLevelUp, ChaosDungeon, ShowDownSingle,
          ItemIdentify, BossDungeon, HuntMonsterParty, HuntMonsterItemParty, WarpToField = 200,
          RegisterLicense)

} // namespace game
