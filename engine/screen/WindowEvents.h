#pragma once

struct SDL_Window;

namespace game {

// Hands over what the player did since the last call: to Input, Screen and Application.
void readWindowEvents(SDL_Window* window);

} // namespace game
