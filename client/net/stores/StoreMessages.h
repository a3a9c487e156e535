#pragma once

#include <memory>

#include "client/net/PacketHandler.h"

namespace game {

class DataStore;

// Each of these brings the messages about one subject to the store, and tells the windows that show it, for
// as long as the object lives that it gives.
std::unique_ptr<Object> hearGuildMessages(DataStore& store, PacketHandler& messages);
std::unique_ptr<Object> hearUnionMessages(DataStore& store, PacketHandler& messages);
std::unique_ptr<Object> hearSeasonMessages(DataStore& store, PacketHandler& messages); // castles too

} // namespace game
