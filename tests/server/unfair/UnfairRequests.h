/*
 * A shared stage for tests that send a running test server requests out of turn. Preparation such
 * as materials, the way to a dungeon or a death goes straight into the hero's state on the server,
 * while commands and other requests go as messages through a client. The engine is declared first,
 * so it is there before the game and the hero and outlives both.
 */
#pragma once

#include <gtest/gtest.h>

#include <vector>

#include "battle/commands/Cmd.h"
#include "battle/monsters/Monster.h"
#include "messages/battle/Areas.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/EnterBattle.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {

// A character who asks for what no client would.
class UnfairRequests : public testing::Test {
protected:
    int32_t count(const char* thing) { return hero.theirs().inventory.countMaterial(itemNumber(thing)); }
    void add(const char* thing, int32_t number) {
        hero.theirs().inventory.addMaterial(itemNumber(thing), number);
    }
    void order(const Cmd& cmd) { order(hero.client, cmd); }
    static void order(GameClient& by, const Cmd& cmd) {
        NetMsg::NetMsg_CmdReq request(const_cast<Cmd&>(cmd));
        NetMsgExtension::Request(request, by);
    }
    void goInto(const char* dungeon) {
        hero.there().goTo(dungeon);
        hero.there().pushWaiting();
        hero.ask(NetMsg::EnterBattleState());
    }
    // The list needs at least one player, as the course of the first one tells whether the fight
    // is on.
    static void beginFight(const std::vector<TestPlayer*>& all) { // in the dungeon where they are
        TestHero::wait(3);
        for (const TestPlayer* const each : all) NetMsgExtension::Request(NetMsg::StartArea(), each->client);
        ASSERT_TRUE(TestHero::play([&] { return all[0]->there().battle->course->isFighting(); }, 10));
    }
    void kill() {
        Monster& unit = *hero.there().unit();
        strikeDead(unit);
    }

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Trickster", "Crusader", 30};
};

} // namespace game
