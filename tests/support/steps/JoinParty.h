#pragma once

#include <gtest/gtest.h>

#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/social/Parties.h"

namespace game {

// He is invited to the party of the other one, which may begin by that, and accepts.
inline void joinParty(Player& player, Player& leader) {
    Parties& parties = player.server.parties;
    parties.invite(leader, player);
    EXPECT_TRUE(parties.join(player, parties.idFor(leader)));
}

} // namespace game
