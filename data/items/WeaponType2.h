#pragma once

#include "core/generic/Enum.h"

namespace game {

// A family of weapons. A character class wears the weapons of one.
GAME_ENUM(WeaponType2, None, DaggerTH, BluntTH, GunTH, SwordTH, StaffTH, BowTH, AxeTH, SwordBT, StaffOH,
          SwordOH, BluntOH, AxeOH)

} // namespace game
