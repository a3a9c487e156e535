#pragma once

#include "core/generic/Enum.h"

namespace game {

// What sets a skill off. All above OnCC make it passive; those from ReactionTrigger_Start to
// ReactionTrigger_End are reactions to an event. Only these need numbers, the row's triggerSubInfo:
//
//     HpTrigger, HpTriggerOnOff  the parts of its HP, from 0 to 1, between which the unit is
//     LowHpOrDeadTrigger         the part below which it is
//     StrongDamage               the part that a hit takes, before shields
//     DropHpRapidly              the seconds in which it loses how much, the part of its HP
//     EveryDamage                4 for each fourth hit
//     MultiHit                   how many targets an attack reaches
//     OnOtherSkill               the skill's number and that of its operation
GAME_ENUM(MonsterSkillTriggerType, Normal, OnCC, ReactionTrigger_Start = 20, OnDead, OnDamaged,
          OnBattleStarted, OnEvade, HpTrigger, MultiHit, StrongDamage, DropHpRapidly, EveryDamage = 30,
          HpTriggerOnOff, OnOtherSkill, LowHpOrDeadTrigger, ReactionTrigger_End = 100)

} // namespace game
