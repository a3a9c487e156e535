#pragma once

namespace game {

// What follows once a player is back from a battle of his guild: its window, on the page from which he went,
// unless the operators have closed guilds.
namespace GuildReturn {

void toWindow();
void toExpDungeons();
void toRaids();

} // namespace GuildReturn
} // namespace game
