#pragma once

#include "tools/SampleAssets/people/Person.h"

namespace game {

// Adds a club with spikes to the right hand.
void addClub(Person& person, float size);

} // namespace game
