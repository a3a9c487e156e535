/*
 * Declares the call that turns a stance and hips into clips.
 */
#pragma once

#include <vector>

#include "engine/sculpt/Moves.h"
#include "tools/SampleAssets/people/Person.h"

namespace game {

std::vector<ModelContent::Clip> makePersonMoves(const Stance& stance, const Vector3& hips);

} // namespace game
