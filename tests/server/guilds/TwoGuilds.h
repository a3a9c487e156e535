#pragma once

#include <gtest/gtest.h>

#include "messages/guild/GuildMembership.h"
#include "server/GameServer.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/FoundGuild.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {

// Ann leads the Owls, to whom Cid belongs, and Bob the Hawks.
class TwoGuilds : public testing::Test {
protected:
    TwoGuilds() {
        for (TestPlayer* const each : {&ann, &bob}) {
            each->theirs().team.gold = 500;
            foundGuild(*each, each == &ann ? "Owls" : "Hawks");
        }
        NetMsg::GuildRequestJoin joining;
        joining.guildId = owls().Id();
        cid.ask(joining);
    }
    Guild& owls() const { return *guilds.of(game.server).find("Owls"); }
    Guild& hawks() const { return *guilds.of(game.server).find("Hawks"); }

    TestEngine engine;
    TestGame game;
    TestPlayer ann{game, "Ann", "Crusader", 9}, bob{game, "Bob", "Crusader", 9},
        cid{game, "Cid", "Crusader", 9};
};

} // namespace game
