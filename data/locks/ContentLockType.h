#pragma once

#include "core/generic/Enum.h"

namespace game {

// What the operators can lock, or switch, while the game runs.
GAME_ENUM(ContentLockType, None, SystemMsg, DisableAppReview = 4, DisableKillMonsterLog,
          DisableDelayedPointRewardSave, ChatLog, DisableCrystalUnified, GuildDegrade, DisableRefundLock,
          DisableVoidedPurchaseCheck, ThrowExceptionOnNan, HoldDetachOnAnyTransaction,
          HoldDetachOnExchangeTransaction, BroadcastGroupManage = 17, BroadcastGroupSend, MainQuest = 1000,
          DailyQuest = 2000, NpcQuest = 2100, ItemStrengthen = 3000, ItemOption, ItemIdentify, ItemInherit,
          ItemFix, Extract, ItemMultiStrengthen, ItemReidentify, ItemSlotAdds, Encyclopedia,
          DefaultAttackType, ItemStrengthenProtect, ItemRegrade, ItemRestoreByEquipment, ItemRestoreByStone,
          AutoDestroyItem = 3100, PetCombine = 4000, VehicleCombine, PetCombineBoost, VehicleCombineBoost,
          Battle = 5000, Chat = 6000, Collection = 7000, BrekStone = 7500, Crest = 7750, CrestLockSlot,
          Guild = 8000, GuildJoinCooltime, GuildContentsCooltime_Raid, GuildContentsCooltime_GuildExpDungeon,
          GuildContentsCooltime_GuildBattleField, GuildAcquireTax, GuildDistributeTax,
          GuildAcquireCastleBattleReward, Map = 9000, Exchange = 10000, Store = 11000,
          Purchase_PendingCheck = 11100, NpcStore = 12000, Craft = 13000, SpecialCraft, CraftData, RewardData,
          CollectionData, ItemCombine = 14000, ReturnToTown = 15000, Party = 16000, PartyReconnect, Warehouse,
          AutoFeed, FieldGuide, Family, GuildUnion, BattleStatusTime, GlobalChat, Rebuy, TopRankBuff,
          BringBack, Competition = 16100, Competition_Arena, Competition_ShowDownSingle, Competition_Moba,
          Competition_GlobalMoba, Competition_ShowDownSingleBounty, BeginnerTutorial = 16500, DataTutorial,
          AcceptWarpReqOnlyInBS = 17000, FieldBossRandomChannelSpawn, ArenaDisconnectCoolTime,
          KeepWindowsOnLoading, PkDeathPenalty, ShowPlayerLocationOnPKLog, ScreenShot,
          MoveToRecommendedFieldAfterRevive, StartDailyQuestAuto, StartAutoBattleWhenFinishDailyQuest,
          FandomBox, HudNationMark, PKFieldBossNotify, ForcedAppUpdateCheck)

} // namespace game
