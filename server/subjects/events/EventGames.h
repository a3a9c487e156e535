#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "data/events/EventDataInfo.h"

namespace game {

class EventDataSchema;
class Player;
class RewardInfo;

// What the games of events have in common. Each has its answers in a file of its own.
namespace EventGames {

// Refuses one that is not on at this hour, and one of another kind.
std::shared_ptr<EventDataInfo> findActive(const Player& player, uint64_t eventId, EventDataType type);
// The same for what he has begun in its hours: that he may end.
std::shared_ptr<EventDataInfo> findBegun(const Player& player, uint64_t eventId, EventDataType type);
// Whoever is between two fields would not hear what he gets: his client asks again.
void needField(const Player& player);
// Gives the player what he has won, and tells his client: no reply of these games has room for it.
void give(Player& player, const std::shared_ptr<RewardInfo>& reward);
// Puts back what the player has paid into his bag, full or not. It does not count as a find: otherwise he
// could pay and get it back all day for events, achievements and the field guide.
void giveBack(Player& player, const std::shared_ptr<RewardInfo>& paid);

} // namespace EventGames

// What an event still owes somebody whom its end has surprised. Each kind names its function, once. That
// notes in his row that he has it, since the event may go on later:
//
//     std::shared_ptr<RewardInfo> leftOnTable(Player& player, const Event& event, const Row& row) { ... }
//     const Leftovers cards(EventDataType::EventGame_RandomPick, leftOnTable);
class Leftovers {
public:
    using Event = std::shared_ptr<EventDataInfo>;
    using Row = std::shared_ptr<EventDataSchema>; // his, in that event
    using Take = std::shared_ptr<RewardInfo> (*)(Player& player, const Event& event, const Row& row);

    Leftovers(EventDataType kind, Take take) { all()[kind] = take; }      // which gives null for nothing
    static void send(Player& player, const Event& event, const Row& row); // by mail
    static bool knows(EventDataType kind) { return all().contains(kind); }

private:
    static std::map<EventDataType, Take>& all();
};

} // namespace game
