#pragma once

#include "tools/SampleAssets/people/Person.h"

namespace game {

// What heroes are below their equipment. Each class wears one kind of it, which is made to measure.
namespace Heroes {

Build crusader();    // plate
Build shadowArrow(); // leather
Build darkWizard();  // robes

} // namespace Heroes

} // namespace game
