/*
 * Founds two guilds in a running game, lets a third player ask to join the first, and can lead
 * both founders into a battle. For that it sends both of them in, waits for the notice that the
 * area is prepared, runs the caller's step, lets both start and waits until the course is
 * fighting. The guilds and the course are handed out as references, which hold no longer than the
 * game of the fixture.
 */
#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/guild/GuildMembership.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/guilds/Guilds.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {

// Ann leads the Owls, to whom Cid belongs, and Bob the Hawks.
class TwoGuilds : public testing::Test {
protected:
    TwoGuilds() {
        for (TestPlayer* const each : {&ann, &bob}) {
            // Founding a guild costs 500 gold, so this has to come first.
            each->theirs().team.gold = 500;
            foundGuild(*each, each == &ann ? "Owls" : "Hawks");
        }
        NetMsg::GuildRequestJoin joining;
        joining.guildId = owls().Id();
        cid.ask(joining);
    }
    Guild& owls() const { return *guilds.of(game.server).find("Owls"); }
    Guild& hawks() const { return *guilds.of(game.server).find("Hawks"); }
    // Ann and Bob are on their way there.
    Course& beginBattle(const std::function<void()>& beforeTheyAreReady = [] {}) {
        // It listens before anybody asks, so that no notice is missed.
        const Heard<NetMsg::AreaPreparedNotify> prepared(ann.client);
        for (TestPlayer* const each : {&ann, &bob}) each->ask(NetMsg::EnterBattleState());
        EXPECT_TRUE(TestEngine::until([&] { return !prepared.all.empty(); }, 40));
        beforeTheyAreReady();
        for (const TestPlayer* const each : {&ann, &bob})
            NetMsgExtension::Request(NetMsg::StartArea(), each->client);
        Course& course = *ann.there().battle->course;
        EXPECT_TRUE(TestEngine::until([&] { return course.isFighting(); }, 30));
        return course;
    }

    // The order matters: the game needs the engine and the players need the game, and they are
    // destroyed the other way round.
    TestEngine engine;
    TestGame game;
    TestPlayer ann{game, "Ann", "Crusader", 9}, bob{game, "Bob", "Crusader", 9},
        cid{game, "Cid", "Crusader", 9};
};

} // namespace game
