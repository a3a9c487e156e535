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

// Whether the player can fight on that side. In matches between servers that is only for members of its
// guild.
bool isOnSide(const Player& player, const NetMsg::Competition::CompetitionRoomInfo& room,
              NetMsg::Competition::UserType type);
// Whether there is a place of this kind for the player. For `isAsked` see placeFor.
bool mayTake(const Player& player, const MatchRooms::Room& room, NetMsg::Competition::UserType place,
             bool isAsked = false);
// The place that a player gets in the room: the one he had before, else one on the side with fewer players,
// else one to watch from. Refuses him when there is none. With `isAsked`, as the leader has invited him, he
// may also take a place that is kept for somebody who has lost his connection: otherwise strangers could hold
// all places in this way, one after the other.
NetMsg::Competition::UserType placeFor(const Player& player, const MatchRooms::Room& room,
                                       bool isAsked = false);

} // namespace MatchEntry
} // namespace game
