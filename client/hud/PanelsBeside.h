#pragma once

namespace game {

class MainMenuWindow;

// The small panels that stay open beside the battle: quick lines, the camera, channels, the party's, friends
// and united guilds. Closes one of them; false when none is open.
bool closePanelBeside(const MainMenuWindow& bar);

} // namespace game
