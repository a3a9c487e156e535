#pragma once

#include "core/generic/Enum.h"

namespace game {

// An ability of a fighter, or a bonus that stands for several of them.
GAME_ENUM(MonsterAbilityType, None = -1, Strength, Intelligence, Aggressive, Agility, Stamina, AllBase,
          ClassMainBase, ClassAttack, MaxHp = 10, HpRecover, MaxMp, MpRecover, PhysicalAttack, MagicalAttack,
          PhysicalDefense, MagicalDefense, CriticalChance = 20, EvadeChance, MoveSpeed, AttackSpeed,
          PoisonResist, FireResist, IceResist, LightningResist, ResistanceAll, ImmuneToAbnormalState,
          AllDamRate, AllDefResRate, AllDamReflectRate, Tenacity_Stun, Tenacity_Sleep, Tenacity_Dark,
          Tenacity_Slow, Tenacity_Stone, Tenacity_Charm, Tenacity_Frozen, Tenacity_Silence, Tenacity_Bleed,
          Tenacity_Seal, Tenacity_Fire, Tenacity_Cold, Tenacity_Poisoning, Tenacity_Shock, Tenacity_All,
          IncreaseImmune, IncreaseSummonHp, AllPhysicalDamAbsorbRate, AllMagicDamAbsorbRate,
          AllPhysicalDamReflectRate, AllMagicDamReflectRate, PoisonAttack, FireAttack, IceAttack,
          LightningAttack, ExpBonus, CooltimeReduce, VehicleAbilityIncrease, PetAbilityIncrease,
          AllDamReflectIgnoreRate, AllPhysicalDamReflectIgnoreRate, AllMagicDamReflectIgnoreRate,
          Race_Human = 101, Race_Animal, Race_Sprite, Race_Devil, Race_Plant, Race_Undead, Race_Elf,
          Race_DarkElf, Race_Druid_Deprecated, Race_Dragon, Race_Intelligent, Race_Ghost, Race_Goblin,
          Race_Orc, Race_Ogre, Race_Troll, Race_Insect, Race_Lycan, Race_Giant, Class_Archer = 201,
          Class_Assassin, Class_Crusader, Class_Gunner, Class_Healer, Class_Knight, Class_Saint,
          Class_Warlock, Class_Warrior, Class_Wizard, Class_SorceryKnight, Class_Slayer, Class_Guardian,
          HpHeal = 1001, MpHeal, AllTakenDmgRate, AllDamAbsorbRate, ReduceMPCost, FieldDropBonus,
          PhysicalResist, PhysicalAttackAttr, ExpBonusFieldOnly, CriticalResist, Accuracy, HarvestRateUp,
          HarvestTimeReduce, PvPDmgRateUp, StateAccuracy_Stun, StateAccuracy_Sleep, StateAccuracy_Slow,
          StateAccuracy_Stone, StateAccuracy_Frozen, StateAccuracy_Silence, StateAccuracy_Bleed,
          StateAccuracy_Fire, StateAccuracy_Cold, StateAccuracy_Poisoning, StateAccuracy_Shock,
          StateAccuracy_All, AllDamAbsorbRateIgnore, AllPhysicalDamAbsorbRateIgnore,
          AllMagicDamAbsorbRateIgnore, AllDamRateIgnore, AllDefResRateIgnore, ExpBonusPkFieldOnly,
          FishingRateUp = 2001, FishingTimeReduce)

} // namespace game
