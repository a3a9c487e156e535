#pragma once

#include "core/generic/Enum.h"

namespace game {

// The curve by which the base abilities of a fighting unit grow with its level: that of a playable class, or
// of monsters by rank and class.
GAME_ENUM(BaseAbilityClassType, None, Low_None = None, Archer, Assassin, Gunner, Healer, Crusader, Knight,
          Saint, Wizard, Warlock, Warrior, SorceryKnight, Slayer, Guardian, Item_Stats, Item_Basic,
          Low_Archer, Low_Knight, Low_Warrior, Low_Wizard, Low_Warlock, Low_Healer, LowMid_Archer,
          LowMid_Knight, LowMid_Warrior, LowMid_Wizard, LowMid_Warlock, LowMid_Healer, Mid_Archer, Mid_Knight,
          Mid_Warrior, Mid_Wizard, Mid_Warlock, Mid_Healer, General_Archer, General_Knight, General_Warrior,
          General_Wizard, General_Warlock, General_Healer, High_Archer, High_Knight, High_Warrior,
          High_Wizard, High_Warlock, High_Healer, MiniBoss_Archer, MiniBoss_Knight, MiniBoss_Warrior,
          MiniBoss_Wizard, MiniBoss_Warlock, MiniBoss_Healer, Boss_Archer, Boss_Knight, Boss_Warrior,
          Boss_Wizard, Boss_Warlock, Boss_Healer, BigBoss_Archer, BigBoss_Knight, BigBoss_Warrior,
          BigBoss_Wizard, BigBoss_Warlock, BigBoss_Healer, Assassin_N024, Assassin_N043, Saint_N011,
          Knight_N009, Knight_N017, Knight_N023, Warlock_N036, Warlock_N041, Warrior_N004, Warrior_N010,
          Warrior_N015, Warrior_N027, Wizard_N006, Wizard_N007, Wizard_N029, Wizard_N042, Buffer_N008,
          Buffer_N033, High2_Archer, High2_Knight, High2_Warrior, High2_Wizard, High2_Warlock, High2_Healer)

} // namespace game
