#pragma once

#include "server/subjects/contests/MatchRooms.h"

namespace game {

class Player;
class PriceInfo;

// Who may come to the matches that players arrange themselves, and which places there are.
namespace MatchEntry {

// How many places each of two sides has. A match of all against all has the places of both. Refuses any other
// content.
int32_t placesOfSide(ContentType content);
const PriceInfo* priceOf(ContentType content); // which each fighter pays at the start; null for none
int32_t fewestFighters(ContentType content);
// Refuses a player who could not pay for the match.
void needPrice(const Player& player, ContentType content);
bool canPay(const Player& player, ContentType content);

bool mayTake(const Player& player, const MatchRooms::Room& room, NetMsg::Competition::UserType place,
             bool isAsked = false);
// The one that he has had there before, or one at the side of which there are fewer. Who finds none may
// watch, if there is one for that. Refuses him otherwise. Whom the leader asks goes before those who have
// lost their lines: strangers would hold all places by that, one after the other.
NetMsg::Competition::UserType placeFor(const Player& player, const MatchRooms::Room& room,
                                       bool isAsked = false);

} // namespace MatchEntry
} // namespace game
