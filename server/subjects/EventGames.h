#pragma once

#include <cstdint>
#include <memory>

#include "data/events/EventDataInfo.h"

namespace game {

class Player;
class RewardInfo;

// What the games of events have in common. Each has its answers in a file of its own.
namespace EventGames {

// Refuses one that is not on now, and one of another kind.
std::shared_ptr<EventDataInfo> findActive(const Player& player, uint64_t eventId, EventDataType type);
// Whoever is between two fields would not hear what he gets: his client asks again.
void needField(const Player& player);
// What he has won. No reply of these games has room for it, so his client hears of it by itself.
void give(Player& player, const std::shared_ptr<RewardInfo>& reward);

} // namespace EventGames
} // namespace game
