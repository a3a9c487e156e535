#pragma once

#include "core/generic/Enum.h"

namespace game {

// The columns of PetSkillLevelTable. MaxCount stands for none.
GAME_ENUM(PetSkillLevelType, type1, type2, type3, type4, type5, type6, MaxCount)

} // namespace game
