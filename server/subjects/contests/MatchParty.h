#pragma once

#include "server/subjects/contests/MatchRooms.h"

namespace game {

class GameServer;
class NetMsgResult;
class Player;

// Who is in a room for a match: how they come, hear of each other, and leave.
namespace MatchParty {

using Member = std::shared_ptr<MatchRooms::UserInfo>;

void tell(GameServer& server, const MatchRooms::Room& room, const NetMsgResult& message);
void tellMember(GameServer& server, const MatchRooms::Room& room, const Member& member, bool leads = false);
void show(Player& player, const MatchRooms::Room& room); // the whole room, behind the reply

// Refuses who finds no place there.
Member add(const Player& player, MatchRooms::Room& room, NetMsg::Competition::WaitingState state);
// Also who is only invited. A room ends with the last one who is really there, unless others may come back.
// Who is on his way to its match goes home.
void remove(GameServer& server, MatchRooms::Room& room, uint64_t teamId);
void leave(Player& player); // his room, if he has one
// By who leads the room.
void sendAway(GameServer& server, MatchRooms::Room& room, uint64_t teamId);

bool isOnHisWay(const Player& player, const MatchRooms::Room& room); // to its match
// They fight, or some of them still do. Whoever only reads the result holds up nobody, nor does who never
// arrives.
bool isFighting(GameServer& server, const MatchRooms::Room& room);

} // namespace MatchParty
} // namespace game
