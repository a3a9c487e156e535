#pragma once

#include <cstdint>
#include <string>

namespace game {

class GameServer;
class Player;

// Who loses his line in a dungeon, a siege or a match of two sides, where his friends fight on, is among them
// again when he comes back in time. The fallen lie there until then. So is who was alone in what his guild
// has opened, or where players come and go as they like.
namespace WaysBack {

constexpr float patience = 120; // seconds
// Whoever is back in time still has to load. Until then his battle waits for him, and he lies where he fell.
constexpr float untilHeIsThere = patience + 60;

void keep(const Player& player);      // he loses it now
bool isAwaited(const Player& player); // he has lost it in the battle that he is leaving
// Whether that character has lost its line on the way there, and may still come.
bool isExpected(GameServer& server, uint64_t teamId, const std::string& fieldId, uint64_t room);
bool isOpen(const Player& player);
void lead(Player& player);        // there, when it is open
void close(const Player& player); // for good

} // namespace WaysBack
} // namespace game
