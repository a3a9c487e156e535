#pragma once

#include "engine/assets/Picture.h"

namespace game {

constexpr int guildMarkCount = 36;
// A coat of arms, of that many; they begin at 1.
Picture makeGuildMark(int mark);

} // namespace game
