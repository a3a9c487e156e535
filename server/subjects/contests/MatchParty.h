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
void show(Player& player, const MatchRooms::Room& room); // the whole room, after the reply

// Adds the player to the room. Refuses him when there is no place of that kind.
Member add(const Player& player, MatchRooms::Room& room, NetMsg::Competition::WaitingState state);
// Removes a member or somebody who is invited, and sends home whoever is on his way to the match. The room
// ends with its last real member, unless others may come back.
void remove(GameServer& server, MatchRooms::Room& room, uint64_t teamId);
void leave(Player& player); // his room, if he has one
// Removes a member for the leader, who has sent him away.
void sendAway(GameServer& server, MatchRooms::Room& room, uint64_t teamId);

bool isOnHisWay(const Player& player, const MatchRooms::Room& room); // to its match
// Whether the match of the room still goes on. Players who only read the result do not count, nor do those
// who never arrive.
bool isFighting(GameServer& server, const MatchRooms::Room& room);

} // namespace MatchParty
} // namespace game
