#pragma once

#include <cstdint>
#include <string>

namespace game {

class GameServer;
class Player;

// Leads players who have lost their connections back into their battles, if they come in time. That is
// possible in dungeons, sieges and matches of two sides, as long as others fight on there. In what a player's
// guild has opened, and where players come and go as they like, he may also have been alone.
namespace WaysBack {

constexpr float patience = 120; // seconds, in which a player must be back in the game
// After that he still has to load. So his battle waits for him so many seconds, and his unit lies where it
// fell.
constexpr float untilHeIsThere = patience + 60;

void keep(const Player& player); // call it when the player loses his connection, before he leaves his battle
// Whether the player, who leaves his battle now, does so by a lost connection and may come back.
bool isAwaited(const Player& player);
// Whether the character's player has lost his connection on the way to that battle, and may still come.
bool isExpected(GameServer& server, uint64_t teamId, const std::string& fieldId, uint64_t room);
bool isOpen(const Player& player); // whether a player who comes back to the game can go on in his battle
void lead(Player& player);         // leads him there; only when it is open
void close(const Player& player);  // forgets that battle: he is never led there

} // namespace WaysBack
} // namespace game
