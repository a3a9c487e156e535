/*
 * Shows the window twice, once with the server refusing and once with it granting a code, then
 * checks which page its button opens.
 */
#include "client/events/OneStoreEventWnd.h"

#include <gtest/gtest.h>

#include "client/ui/buttons/ButtonHandler.h"
#include "engine/device/Desktop.h"
#include "messages/events/EventRewards.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using NetMsg::ApplyOneStoreEvent;

// Keeps the address instead of opening it. The test hands it to nothing, so constructing it has to
// be enough to receive the call.
struct Pages : Browser {
    std::string opened;
    void open(const std::string& address) override { opened = address; }
};

TEST(OneStoreEventWnd, ComesWithItsCode) {
    PlayedField play("Village");
    Pages pages;
    auto* const window = Templates::make<OneStoreEventWnd>("", play.client.canvas());
    window->object()->setActive(false);
    // An empty pin stands for a refusal. Requests are counted before Show, so the second round
    // waits for a new request and is not satisfied by the first one.
    const auto apply = [&](const char* pin) {
        play.game.server.wire.answer<ApplyOneStoreEvent>(
            [=](const ApplyOneStoreEvent& ask) -> std::shared_ptr<NetMsgResult> {
                if (!*pin) return refusal(&ask, "notfound");
                const auto reply = std::make_shared<ApplyOneStoreEvent::Result>(&ask);
                reply->pin = pin;
                return reply;
            });
        const auto asked = play.game.server.wire.all<ApplyOneStoreEvent>().size();
        window->Show();
        EXPECT_TRUE(
            play.client.soon([&] { return play.game.server.wire.all<ApplyOneStoreEvent>().size() > asked; }));
        play.client.frames(5);
    };
    apply("");
    EXPECT_FALSE(window->object()->activeSelf());
    apply("A1B2");
    EXPECT_TRUE(play.client.soon([&] { return window->object()->activeSelf(); }));
    EXPECT_EQ(window->pin->text, "A1B2");
    window->Btn_Apply->object()->get<ButtonHandler>()->onClick();
    EXPECT_EQ(pages.opened, "https://m.onestore.co.kr");
}

} // namespace
} // namespace game
