#pragma once

#include <cstdint>
#include <vector>

#include "tools/SampleAssets/sounds/Synthesizer.h"

namespace game {

std::vector<uint8_t> toWave(const Recording& recording);   // for what is short
std::vector<uint8_t> toVorbis(const Recording& recording); // a tenth of that, for music

} // namespace game
