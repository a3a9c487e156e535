/*
 * Puts two heroes of one game into the same battle. A test sends both off with lead, reports them
 * ready once their area is there, waits with fights until the course is fighting, and then reaches
 * into the battle through course.
 */
#pragma once

#include <gtest/gtest.h>

#include "messages/battle/Areas.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {

// Anna and Bert, who come to the same battles.
class TwoFighters : public testing::Test {
protected:
    static constexpr uint64_t room = uint64_t{1} << 40;

    void lead(const char* field) { // both, who are on their way then
        for (TestHero* const each : {&anna, &bert}) {
            each->there().goTo(field, {}, room);
            each->there().pushWaiting();
        }
    }
    static void ready(const TestHero& hero) { NetMsgExtension::Request(NetMsg::StartArea(), hero.client); }
    static bool fights(const TestHero& hero, float seconds) {
        return TestHero::play([&] { return hero.there().battle->course->isFighting(); }, seconds);
    }
    static Course& course(const TestHero& hero) { return *hero.there().battle->course; }

    // The heroes are made from the game, so engine and game must stay ahead of them; destruction
    // runs the other way round.
    TestEngine engine;
    TestGame game;
    TestHero anna{game, "Anna", "Crusader", 10}, bert{game, "Bert", "Crusader", 10};
};

} // namespace game
