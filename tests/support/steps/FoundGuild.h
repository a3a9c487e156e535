#pragma once

#include "messages/guild/GuildManagement.h"
#include "tests/support/TestPlayer.h"

namespace game {

// Founds a guild. Its master has the 500 gold that it costs.
inline void foundGuild(TestPlayer& master, const char* name, uint64_t mark = 1) {
    NetMsg::GuildCreate founding;
    founding.name = name;
    founding.mark = mark;
    master.ask(founding);
}

} // namespace game
