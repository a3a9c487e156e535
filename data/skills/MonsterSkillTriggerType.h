#pragma once

#include "core/generic/Enum.h"

namespace game {

// What sets a skill off. All above OnCC make it passive; those from ReactionTrigger_Start to
// ReactionTrigger_End are reactions to an event.
GAME_ENUM(MonsterSkillTriggerType, Normal, OnCC, ReactionTrigger_Start = 20, OnDead, OnDamaged,
          OnBattleStarted, OnEvade, HpTrigger, MultiHit, StrongDamage, DropHpRapidly, EveryDamage = 30,
          HpTriggerOnOff, OnOtherSkill, LowHpOrDeadTrigger, ReactionTrigger_End = 100)

} // namespace game
