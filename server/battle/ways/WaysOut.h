#pragma once

namespace game {

class Player;

// When a character may leave an open field, by whatever way: not while it lies dead there, nor in the seconds
// after a blow between it and another player. LeftBehind holds those as long who lose the line. Whom others
// strike without an end, and who does not seek fights himself, may go after a minute.
namespace WaysOut {

void struck(const Player& one, const Player& other);
void free(const Player& player);       // he has fallen: when he gets up he may leave at once
void need(const Player& player);       // refuses the request of one who may not. Game masters go at any time.
bool isFighting(const Player& player); // with players, in those seconds
// Whether other players have struck the character in those seconds, and it does not seek fights itself: what
// it misses is not its fault.
bool isAttacked(const Player& player);
// Whether the two have struck each other in those seconds. Nobody becomes the friend of his enemies meanwhile
// by himself: they could not strike back.
bool areFighting(const Player& one, const Player& other);
// Whether the server may lead the character elsewhere: it has arrived in an open field, and nothing holds it
// there.
bool areOpen(const Player& player);

} // namespace WaysOut
} // namespace game
