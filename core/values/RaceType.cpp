#include "core/values/RaceType.h"

namespace game {

const RaceType RaceType::None;

} // namespace game
