#pragma once

#include <cstdint>

namespace game {

class AbilityReviseData;
enum class MonsterAbilityType : int32_t;

namespace MonsterAbilityReviseHelper {

// How an ability gains less the higher it is; null for one that gains evenly.
const AbilityReviseData* Get(MonsterAbilityType type);

} // namespace MonsterAbilityReviseHelper

} // namespace game
