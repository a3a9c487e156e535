#pragma once

#include <cstdint>

#include "server/subjects/events/LiveEvents.h"

namespace game {

class EventFile;

// Which file a player's record of an event belongs to. Operators may change a file between two starts of the
// server, or give its number to another event, while some players have not fetched what they have earned by
// then. So the server remembers all files as they were.
namespace EventVersions {

// The runs of that day. It reads the files once: what changes in them counts from the next start on.
LiveEvents::Events runsOn(GameServer& server, int32_t gameDay);

// --- Once they have been read ---

// Whether the player has joined this run. With another first day an event begins anew, but may have the same
// id.
bool isIn(GameServer& server, const EventDataInfo& event, const EventDataSchema& row);
// What the file said when he joined: null when nobody knows.
const EventFile* fileOf(GameServer& server, const EventDataSchema& row);
// Whether an event that does not run now may go on: its file is missing, and somebody mends that, or it gets
// a later last day. A record that does not say when he joined does so from now on.
bool mayGoOn(GameServer& server, EventDataSchema& row);

} // namespace EventVersions
} // namespace game
