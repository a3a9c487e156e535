#pragma once

#include <memory>
#include <vector>

#include "data/events/EventDataInfo.h"
#include "data/events/HotTimes.h"

namespace game {

class EventDataSchema;
class EventUserInfo;
class GameServer;
class Player;
class RewardInfo;
class StoreData;

// The events of the sample game. Each is a file in sampledata/cab_table/LiveEvents/, and nothing else names
// it: EventFile.h has what may stand there. Unless that names a last day, it begins anew as soon as
// it is over, under another id, so there is always something going on.
//
// A kind that players join by themselves, see EventDataInfo::isEventAbleType, is complete with its file: this
// keeps their days and what they do, and gives the rewards for EventDataRewardRequest. Others answer their
// own requests in server/answers/, with the event by `find` and the player's row by `rowOf`.
namespace LiveEvents {

using Events = std::vector<std::shared_ptr<EventDataInfo>>;

const Events& all(GameServer& server); // that run today, also outside their hours
std::shared_ptr<EventDataInfo> find(const Player& player, uint64_t eventId); // refuses one that is over
Events listed(GameServer& server);  // those of which clients ask for the list
Events openers(GameServer& server); // those that open special quests or recipes at this hour
// The one that opens special quests, by their chapter, or a recipe, by what it makes, also outside its hours.
// Null for none.
std::shared_ptr<EventDataInfo> findOpening(const Player& player, AchievementTaskType task, int32_t what);
HotTimes hotTimes(const Player& player); // of this moment

// How far the player is in an event; null when he has not joined it.
std::shared_ptr<EventDataSchema> findRow(const Player& player, const EventDataInfo& event);
// The same, but the player joins if he has not yet. A change that goes out with no reply is told by
// `tellProgress`.
std::shared_ptr<EventDataSchema> rowOf(Player& player, const EventDataInfo& event);
void tellProgress(Player& player, const std::shared_ptr<EventDataSchema>& row);

// The reward of a store entry that opens an event: the player's row in it. Refuses an event that does not
// run, and one that he has joined.
std::unique_ptr<RewardInfo> open(Player& player, const StoreData& entry);
void join(Player& player, const std::shared_ptr<EventDataSchema>& row); // by such a reward

EventUserInfo& ofAccount(const Player& player);
// Lets the player join new events, counts today, and forgets events that are over.
void refresh(Player& player);
// The same for a character who comes into the game, before its client gets it. Then tells it of games and hot
// times.
void begin(Player& player);

} // namespace LiveEvents
} // namespace game
