#include "battle/states/MonsterState.h"

#include <algorithm>

#include "battle/states/PotionAbsoluteValue.h"

namespace game {

float MonsterState::checkRemainValue(float srcVal) {
    if (!potionAbsolute) return 0;
    const float given = std::min(srcVal, potionAbsolute->checkRemain);
    potionAbsolute->checkRemain -= given;
    return given;
}

} // namespace game
