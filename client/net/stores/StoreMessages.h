#pragma once

#include <memory>

#include "client/net/PacketHandler.h"

namespace game {

class DataStore;

// Each of these lets the store follow the server's messages about one subject, and refreshes the windows that
// show it. It ends when the returned object is destroyed.
std::unique_ptr<Object> hearGuildMessages(DataStore& store, PacketHandler& messages);
std::unique_ptr<Object> hearUnionMessages(DataStore& store, PacketHandler& messages);
std::unique_ptr<Object> hearSeasonMessages(DataStore& store, PacketHandler& messages); // castles too

} // namespace game
