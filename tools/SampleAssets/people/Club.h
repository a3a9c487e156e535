#pragma once

#include "tools/SampleAssets/people/Person.h"

namespace game {

// With spikes, in the right hand.
void addClub(Person& person, float size);

} // namespace game
