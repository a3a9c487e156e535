#pragma once

#include <cstdint>
#include <string>

namespace game {

class Player;

// The channels of the open fields. Each is a battle of its own, with room for as many players as
// FieldData::maxUserPerInstance says.
namespace Channels {

constexpr int32_t ofEachField = 3;

// Whether the player may go to that one. Friends of his party follow each other into full ones, too.
bool haveRoom(const Player& player, const std::string& fieldId, uint64_t channel);
// Where he arrives when he comes from another field: in the first channel or, when it is full, with his
// party. Else in the next one with room, or the one with the fewest players.
uint64_t forArrival(const Player& player, const std::string& fieldId);

} // namespace Channels
} // namespace game
