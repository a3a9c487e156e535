/*
 * Runs enterBattleState in a coroutine of its own and turns its outcome into a text: "none" if it
 * ends well, otherwise the message of the exception. The cases cover a callback that throws, a
 * refusal, and a line that is cut while the server is silent.
 */
#include "client/login/EnterBattleState.h"

#include "messages/battle/EnterBattle.h"
#include "server/Answers.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

TEST(EnterBattleState, TellsWhyThereIsNoBattle) {
    TestClient client;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader");
    auto* const owner = client.canvas()->add<Component>();
    const auto why = [&](std::function<void(const LoginStep::BattleStateInfo&)> onEntered) {
        std::string error = "none";
        // Has no captures: the server and the callback are copied into the coroutine, and told
        // refers to error, which outlives the wait below.
        const auto run = [](Ref<GameClient> server, auto enter, std::string& told) -> Routine {
            try {
                co_await enterBattleState(server, enter);
            } catch (const std::exception& e) {
                told = e.what();
            }
        };
        Running running = owner->start(run(&player.client, onEntered, error));
        EXPECT_TRUE(client.soon([&] { return !running; }));
        return error;
    };
    const auto nothing = [](const LoginStep::BattleStateInfo&) {};
    EXPECT_EQ(why(nothing), "none");
    EXPECT_EQ(why([](const LoginStep::BattleStateInfo&) { throw Exception("damaged"); }), "damaged");
    game.server.wire.answer<NetMsg::EnterBattleState>(
        [](const NetMsg::EnterBattleState& ask) { return refusal(&ask, "field.closed"); });
    EXPECT_EQ(why(nothing), "field.closed");
    game.server.wire.silent = true;
    // Hangs up from within the frame loop, while the request is waiting. It has to be removed
    // afterwards because it captures local variables.
    const auto hangsUp = FrameLoop::placing.add([&] { game.server.wire.hangUp(); });
    EXPECT_EQ(why(nothing), "disconnected");
    FrameLoop::placing.remove(hangsUp);
}

} // namespace
} // namespace game
