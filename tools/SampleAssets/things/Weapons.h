#pragma once

#include "engine/sculpt/Sculptor.h"

namespace game {

// Adds a bow as the left hand holds it, so long from the grip to each end.
void addBow(Sculptor& sculptor, float half, const Color& wood);

} // namespace game
