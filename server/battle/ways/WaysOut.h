#pragma once

namespace game {

class Player;

// Decides when a character may leave an open field, by whatever way. It may not while it is dead, nor for
// some seconds after a blow between it and another player. A character that only defends itself may leave
// after a minute of such blows: otherwise others could keep it there for ever. For players who lose their
// connections see LeftBehind.
namespace WaysOut {

void struck(const Player& one, const Player& other); // call it for each blow between two players
// Lets the character leave in spite of former blows. Call it when it has died.
void free(const Player& player);
// Refuses the request of a player who may not leave now. Game masters may do so at any time.
void need(const Player& player);
bool isFighting(const Player& player); // whether there was such a blow in the last seconds
// Whether there was one, and the character is not open to fights with players itself.
bool isAttacked(const Player& player);
// Whether there was such a blow between these two in the last seconds. Meanwhile the server does not make
// them friends, such as by a common party: friends cannot strike back.
bool areFighting(const Player& one, const Player& other);
// Whether the server may send the character to another field: it has arrived in an open one, and may leave.
bool areOpen(const Player& player);

} // namespace WaysOut
} // namespace game
