#pragma once

#include "core/generic/Enum.h"

namespace game {

// What achievements, daily missions and events count.
GAME_ENUM(AchievementTaskType, None, RegisterLicense, AttendanceInRow, PlayTimeTotal, PurchaseGainGold,
          UseGold, UseCrystal, UseTopaz, UseArenaPoint, KillMonster = 10, KillNormalDungeonMonster,
          KillFieldBoss, KillPerson, KillMonsterAny, MonsterLevel = 20, MaxSkillLevel = 30, AccumSkillLevel,
          MaxJobLevel, AccumJobLevel, MaxMasteryLevel, AccumMasteryLevel, ItemGet = 40, ItemMaxGrade,
          ItemMaxLevel, ItemMaxStrengthen, ItemLevelUpCount, ItemStrengthenCount, ItemGradeUpCount,
          ItemSellCount, ItemRestoreCount, ItemStrengthenTry, QuestMainChapter, QuestDailyAccum,
          QuestWeeklyAccum, MineAny = 60, Mine, HarvestAny = 70, Harvest, HarvestResourceAny, CraftAny = 80,
          CraftGradeNone, CraftGrade, ExtractAny, ItemIdentifyCount = 90, ItemRegradeCount,
          VehicleAccum = 100, VehicleGetGrade, VehicleCombineTry, VehicleCombineSuccess, VehicleLevelUpCount,
          VehicleMaxLevel, CostumeGet = 110, CostumeSetGet, ArenaCount = 120, ArenaMaxRating, ArenaWin,
          ArenaWinInRow, DateMatchingRate = 130, DateMatchingCount, DateMatchingAsked, GuildCreate = 140,
          GuildJoin, GuildContribution, GuildBattleWin, GuildBattleCount, GuildRaidCount, GuildAttendance,
          PurchaseFirst = 150, PurchaseUseCash, PurchaseOpenBox, PurchaseRealMoney, PurchaseMileage,
          InfTowerMaxLevel = 160, DailyDungeonWin = 170, ExpDungeonWin, BossDungeonWin, InfTowerPlayed,
          DatingDungeonWin, ChaosDungeonWin, WorldBossWin, Attendance = 180, PetGet = 190, PetMaxGrade,
          PetMaxLevel, PetMaxStrengthen, PetLevelUpCount, PetStrengthenCount, PetGradeUpCount, PetGetGrade,
          PetCombineTry, PetCombineSuccess, PetLevelUpFeed, GetPointMileage = 220, DestoryBoss = 300,
          BossDungeon, DestoryRaidMonster = 350, GuildRaid, GuildRaidReward, RareItemGet = 400, ItemAddOption,
          FriendAccept = 500, CostumeWingWaistGet = 600, CostumeFaceGet, CostumeHairGet, CostumeHeadAccGet,
          CostumeMaskGet, CostumeGlassGet, CollectionCostumeObtain, CollectionPetObtain,
          CollectionVehicleObtain, CollectionAnyObtain, BrekStoneComplete = 650, CrestComplete = 675,
          FishGetAny = 700, FishGetGrade, NormalDungeonTime = 800, ChaosDungeon, ResourceDungeonTime,
          ExchangeAccumEarned = 900, ExchangeRegist, ExchangeBuy, ShowDownSingleCount = 1000,
          ShowDownSingleWin, ShowDownSingleBountyCount, ShowDownSingleBountyWin, WorldBossCount = 1100,
          WorldBoss, AchievementCount = 1200, DailyMissionCount, CastleWarCount = 1300, CastleWarWin,
          GuildBattleFieldCount = 1400, GuildBattleFieldHarvest, CombineAny = 1500, LevelMailReward = 1600,
          SpecialQuest = 10001, SpecialCraft, SpecialNewCharGift, SpecialNewAccountGift)

} // namespace game
