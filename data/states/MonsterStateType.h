#pragma once

#include "core/generic/Enum.h"

namespace game {

// What a state does to a fighter, or which bonus it stands for.
GAME_ENUM(MonsterStateType, NoState = -1, None, Stun, Sleep, Slow, Stone, Frozen, Silence, Berserker = 100,
          Immune, Growth, FlagHolder, GuildPvPRespawn, OnePunch, HolySwordQuest, PartyExpBonus, Return,
          DropBoxMoveSpeed = 150, DropBoxAttackSpeed, DropBoxMaxHp, DropBoxCriticalChance, DropBoxEvadeChance,
          DropBoxPhysicalAttack, DropBoxMagicalAttack, DropBoxPhysicalDefence, DropBoxMagicalDefence,
          PK = 200, Peace, ItemSetBuffStrengthen = 300, ItemSetBuffStrengthen_1, ItemSetBuffStrengthen_2,
          ItemSetBuffStrengthen_3, ItemSetBuffStrengthen_4, ItemSetBuffStrengthen_5, ItemSetBuffStrengthen_6,
          ItemSetBuffStrengthen_7, ItemSetBuffStrengthen_8, ItemSetBuffStrengthen_9, ItemSetBuffStrengthen_10,
          ItemSetBuffStrengthen_11, ItemSetBuffStrengthen_12, ItemSetBuffStrengthen_13,
          ItemSetBuffStrengthen_14, ItemSetBuffStrengthen_15, ItemSetBuffStrengthen_16,
          ItemSetBuffStrengthen_17, ItemSetBuffStrengthen_18, ItemSetBuffStrengthen_19,
          ItemSetBuffStrengthen_20, ItemSetBuffGrade = 350, ItemSetBuffGrade_C, ItemSetBuffGrade_B,
          ItemSetBuffGrade_A, ItemSetBuffGrade_R, ItemSetBuffGrade_RS, ItemSetBuffGrade_U,
          ItemSetBuffTier = 400, ItemSetBuffTier_1, ItemSetBuffTier_2, ItemSetBuffTier_3, ItemSetBuffTier_4,
          ItemSetBuffTier_5, ItemSetBuffTier_6, ItemSetBuffTier_7, ItemSetBuffTier_8, ItemSetBuffTier_9,
          ItemSetBuffTier_10, ItemSetBuffCashAccStr = 450, ItemSetBuffCashAccStr_1, ItemSetBuffCashAccStr_2,
          ItemSetBuffCashAccStr_3, ItemSetBuffCashAccStr_4, ItemSetBuffCashAccStr_5, ItemSetBuffCashAccStr_6,
          ItemSetBuffCashAccStr_7, ItemSetBuffCashAccStr_8, ItemSetBuffCashAccStr_9, ItemSetBuffCashAccStr_10,
          ItemSetBuffCashAccStr_11, ItemSetBuffCashAccStr_12, ItemSetBuffCashAccStr_13,
          ItemSetBuffCashAccStr_14, ItemSetBuffCashAccStr_15, ItemSetBuffCashAccStr_16,
          ItemSetBuffCashAccStr_17, ItemSetBuffCashAccStr_18, ItemSetBuffCashAccStr_19,
          ItemSetBuffCashAccStr_20, TopRankArena = 500, TopRankLevel, TopRankBattlePower, TopRankInfTower,
          TopRankShowDownSingle, TopRankJobLevel, TopRankUnknown, MobaMonsterBuff_1, MobaMonsterBuff_2,
          MobaMonsterBuff_3, MobaMonsterBuff_4, MobaMonsterBuff_5, MobaMonsterBuff_6, MobaMonsterBuff_7,
          MobaMonsterBuff_8, Observer, MobaTurretUpgrade_1, MobaTurretUpgrade_2, MobaTurretUpgrade_3,
          MobaTurretUpgrade_4, DONOTUSEBELOW = 1000000, Bleed, Fire, Cold, Poisoning, Shock, Dark, Charm,
          Seal, Disappear, Sheep, CheatHide)

} // namespace game
