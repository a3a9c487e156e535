/*
 * Numbers the contents that can be locked and tells chapters and battles by their ranges. The
 * helpers rely on the order of the enum: a chapter becomes a content by an offset, and the two
 * tests compare with the first and last name of a block. A name put inside a block falls into its
 * range and shifts the names after it, up to the next one with a number of its own.
 */
#pragma once

#include "core/generic/Enum.h"

namespace game {

// Declared with its underlying type, which lets the function below return it without the full list
// of locks.
enum class ContentLockType : int32_t;

// Everything that has to be unlocked: features, battle modes, skill slots and chapters of the main quest.
GAME_ENUM(ContentType, None, NpcShop = 10, Battle_ExpDungeon = 100, Battle_Arena, Battle_InfTower,
          Battle_DailyDungeon, Battle_BossDungeon, Battle_GuildPvP, Battle_GuildRaid, Battle_ResourceDungeon,
          Battle_NormalDungeon, Battle_DatingDungeon, Battle_Castle, Battle_ChaosDungeon,
          Battle_ShowDownSingle, Battle_WorldBoss, Battle_GuildBattleField, Battle_GuildExpDungeon,
          Battle_GlobalField, Battle_Field, Battle_Moba, Battle_GlobalMoba, Battle_ShowDownSingleBounty,
          Battle_BossDungeon_1 = 150, Battle_BossDungeon_2, Battle_BossDungeon_3, Pet = 200, Craft, Vehicle,
          Guild, Rank, Combine, Identify, Exchange, Storage, AutoFeed, Extract, ItemMultiStrengthen,
          ItemReidentify, ItemRestore, ItemSell, ItemInherit, ItemStrengthen, ItemOption, SpecialCraft,
          AutoDestroyItem, Encyclopedia, Store, PetCombine, VehicleCombine, BrekStone, Crest, ItemRegrade,
          Collection = 300, FatiguePotion, CreateLicense, ExpPotion, DefaultAttackType, SkillSlot_01 = 400,
          SkillSlot_02, SkillSlot_03, SkillSlot_04, SkillSlot_05, SkillSlot_06, SkillSlotPanel2,
          QuestChapter01 = 500, QuestChapter02, QuestChapter03, QuestChapter04, QuestChapter05,
          QuestChapter06, QuestChapter07, QuestChapter08, QuestChapter09, QuestChapter10, QuestChapter11,
          QuestChapter12, QuestChapter13, QuestChapter14, QuestChapter15, QuestChapter16, QuestChapter17,
          QuestChapter18, QuestChapter19, QuestChapter20, QuestChapter21, QuestChapter22, QuestChapter23,
          QuestChapter24, QuestChapter25, QuestChapter26, QuestChapter27, QuestChapter28, QuestChapter29,
          QuestChapter30, Warehouse, FieldGuide, Family, FamilyFarm, FamilyHouse, GuildUnion,
          BattleStatusTime, Battle_FieldBoss, GlobalChat, TopRankBuff, Competition, WorldChat, FieldChat,
          Whisper)

namespace ContentTypeUtil {

// Chapters count from 1.
constexpr ContentType GetContentTypeByQuestChapter(int32_t chapter) {
    // The chapter has to lie within 1 to 30: 1 gives 500 and 30 gives 529, while 31 would give
    // 530, the number of Warehouse.
    return ContentType{static_cast<int32_t>(ContentType::QuestChapter01) + chapter - 1};
}

constexpr bool isQuestType(ContentType type) {
    return type >= ContentType::QuestChapter01 && type <= ContentType::QuestChapter30;
}
constexpr bool isBattleType(ContentType type) {
    // Runs from 100 to 152, the free numbers between 120 and 150 included. Battle_FieldBoss stands
    // behind the chapters and gives false.
    return type >= ContentType::Battle_ExpDungeon && type <= ContentType::Battle_BossDungeon_3;
}

// The lock with which the operators close a content: the one of the same name, or None.
ContentLockType ConvertToContentLockType(ContentType type);

} // namespace ContentTypeUtil

} // namespace game
