#pragma once

#include <SDL_power.h>

struct SDL_Window;

namespace game {

// Hands over what the player did since the last call: to Input, Screen and Application.
void readWindowEvents(SDL_Window* window);

// What the system says of the battery, for Device. The percentage is -1 where nobody knows it: then, and
// without a battery, it counts as full.
void tellBattery(SDL_PowerState state, int percent);

} // namespace game
