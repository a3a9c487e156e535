// Several who work together against one.
#include <gtest/gtest.h>

#include "messages/battle/EnterBattle.h"
#include "messages/chat/Chat.h"
#include "server/Player.h"
#include "tests/server/guilds/TwoGuilds.h"
#include "tests/support/Crowd.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

class Gangs : public TwoGuilds {};

// Each says as much as he may, all the time.
TEST_F(Gangs, SilenceNoNewcomer) {
    TestPlayer newcomer(game, "Newcomer", "Crusader");
    newcomer.there().goTo("Village");
    newcomer.there().pushWaiting();
    newcomer.ask(EnterBattleState());
    ChatPublic line;
    line.msg = "Cheap gold!";
    const Crowd crowd(game, 20);
    crowd.ask(line);
    EXPECT_ANY_THROW(crowd.ask(line));
    EXPECT_EQ(newcomer.refused(line), "");
    EXPECT_EQ(newcomer.refused(line), "chat.crowded");
}

} // namespace
} // namespace game
