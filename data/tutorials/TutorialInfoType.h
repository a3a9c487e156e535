#pragma once

#include "core/generic/Enum.h"

namespace game {

// The tutorials. A character keeps which of them it has passed as bits.
GAME_ENUM(TutorialInfoType, None, IntroScene, Info_01 = 10, Info_02, Info_03, Info_04, Info_05, Info_06,
          Info_07, Info_08, Info_09, Info_10, Info_11, Info_12, Info_13, Info_14, Info_15, Info_16, Info_17,
          Info_18, Info_19, Info_20, Info_21, Info_22, Info_23, Info_24, Info_25, Info_26, Info_27, Info_28,
          Info_29, Info_E_Skill, Info_E_Strengthen, Info_E_Vehicle, Info_E_Pet, Info_E_Skill_1,
          Info_E_Strengthen_1, Info_E_Strengthen_2, Info_E_Vehicle_1, Info_E_Pet_1, Info_E_Skill_2,
          Info_E_Strengthen_3, Info_30_Crest, Info_08_1 = 100, Info_20_1, Info_09_1, Info_09_2, Info_11_1,
          Info_09_3, Info_01_1, Info_01_2)

namespace TutorialInfoTypeUtil {

// The bit of a tutorial in TeamTable::tutorialState; 0 for those that leave no mark.
constexpr uint64_t ConvertToBits(TutorialInfoType eType) {
    const int32_t number = static_cast<int32_t>(eType);
    if (eType == TutorialInfoType::IntroScene) return 1;
    if (number >= 10 && number <= 58) return uint64_t{1} << (number - 9);
    if (number >= 100 && number <= 111) return uint64_t{1} << (number - 50);
    return 0;
}

} // namespace TutorialInfoTypeUtil

} // namespace game
