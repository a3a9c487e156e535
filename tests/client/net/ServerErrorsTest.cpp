/*
 * Checks what follows when the server refuses a request, speaks unasked or falls silent: the
 * toast, the caller's error callback, the log and the interface lock. The loopback server answers
 * ChangePet with a ServerError that carries the text in refusal, or with a normal result while
 * that is empty. A test therefore picks the outcome by setting this one string before it asks.
 */
#include <gtest/gtest.h>

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/NetMsgExtension.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/toasts/Toast.h"
#include "core/time/TimeUtil.h"
#include "messages/base/ServerError.h"
#include "messages/character/Gathering.h"
#include "messages/pets/Pets.h"
#include "server/LoopbackServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using Refused = NetMsg::ChangePet; // any request that has a reply

// What the player sees and the feature hears when a server refuses a request.
class ServerErrors : public testing::Test {
protected:
    ServerErrors() {
        engine.texts.set("errormsgs", "bag.full", "Your bag is full");
        client.Connect(false, server.address());
        server.answer<Refused>([this](const Refused& ask) -> std::shared_ptr<NetMsgResult> {
            if (refusal.empty()) return std::make_shared<Refused::Result>(&ask);
            auto error = std::make_shared<NetMsg::ServerError>();
            error->packet = "Refused";
            error->msg = refusal;
            // Names the request that is refused, so that the error can be matched to it.
            error->reqPacketIdx = ask.packetIdx;
            return error;
        });
        EXPECT_TRUE(engine.soon([this] { return client.IsConnected(false); }));
    }
    // The lock is reached through static calls, so one left by a failed test could disturb the
    // next.
    ~ServerErrors() override { LockUI::Clear(); }

    TestClient engine;
    LoopbackServer server;
    GameClient& client = GameClient::CreateTestGameClient();
    std::string refusal; // what the server says to each request, empty for its reply
};

TEST_F(ServerErrors, ShowWhatTheyMeanAndEndTheirRequest) {
    const TestClock clock(TestClock::utc(2026, 1, 1));
    // The extra minute keeps the remaining time from falling below three hours: 3 * 3600 + 60 =
    // 10860 seconds is shown as "3h".
    const std::string soon = toText(TimeUtil::GetCurrentUSec() + 3 * 3600 + 60);
    // Each case gives the server's text, the expected toast and the number of captured log lines.
    // "Bag.Full" finds the text stored as "bag.full", so case does not matter. A chat lock with no
    // end, or with end 0, is shown without a duration.
    const struct {
        std::string error, shown;
        int reports;
    } cases[] = {
        {"Bag.Full", "Your bag is full", 0},
        {"not_in_battlestate", "", 0},
        {"[OnDBResult] slow", "", 1}, // a line in the log, but no report
        {"something new", "", 1},
        {"contentlocked.pet.HASGUILD", "You need a guild.", 1},
        {"contentlocked.pet", "", 1},
        {"contentlocked.nothing.level", "", 2},
        {"chatlock.1.0", "You may not chat.", 1},
        {"chatlock.1", "You may not chat.", 1},
        {"chatlock.1." + soon, "You may not chat for another 3h.", 1},
        {"chatlock.", "", 1},
    };
    for (const auto& each : cases) {
        // A toast left from the case before would be taken for this one's, above all where none is
        // expected.
        if (auto* old = Scenes::find<Toast>()) old->object()->destroyNow();
        refusal = each.error;
        std::string heard;
        const LogCapture log(Logger::levelWarning);
        NetMsgExtension::Request(
            Refused(), [](const Refused::Result&) { ADD_FAILURE(); },
            [&](const ReqError& error) { heard = error.serverError->msg; });
        EXPECT_TRUE(engine.soon([&] { return !heard.empty(); })) << each.error;
        EXPECT_EQ(toast(), each.shown) << each.error;
        EXPECT_EQ(log.lines().size(), each.reports) << each.error;
    }
}

TEST_F(ServerErrors, WhoSignedInElsewhereStaysAway) {
    refusal = "DisconnectByDuplicated";
    // No callbacks are given, so the client itself has to recognise the text and mark the session.
    NetMsgExtension::Request(Refused());
    EXPECT_TRUE(engine.soon([] { return Session::instance()->KickFromServer; }));
}

Routine showForASecond() {
    co_await seconds(1);
}

TEST_F(ServerErrors, ALockedRequestFreesTheInterfaceHoweverItEnds) {
    std::string log;
    // Notes the kind of error and whether the lock is still on at that moment; the tests expect it
    // to be off already.
    const auto failed = [&](const ReqError& error) {
        log += EnumUtil<ReqErrorType>::ToString(error.errType);
        log += CustomRaycaster::IsLocked() ? " locked" : " free";
    };
    // Sends a locked request and waits until one of the callbacks has written to the log. The
    // callback's type is left open because some return nothing and one returns a Routine.
    const auto ask = [&](auto callback) {
        log.clear();
        NetMsgExtension::RequestWithLock(Refused(), callback, failed);
        EXPECT_TRUE(CustomRaycaster::IsLocked());
        EXPECT_TRUE(engine.soon([&] { return !log.empty(); }));
    };
    // Unlike the error callback, the success callback runs under the lock, which is freed after it
    // returns.
    ask([&](const Refused::Result&) { log += CustomRaycaster::IsLocked() ? "locked" : "free"; });
    EXPECT_EQ(log, "locked");
    EXPECT_FALSE(CustomRaycaster::IsLocked());

    auto* window = SceneObject::create("window")->add<Component>();
    ask([&](const Refused::Result&) {
        log += "shows";
        return window->start(showForASecond());
    });
    // The one-second routine must outlast these 20 frames and be over after 15 more, so both
    // numbers depend on how long a test frame is.
    engine.frames(20);
    EXPECT_TRUE(CustomRaycaster::IsLocked()) << "until that has ended";
    engine.frames(15);
    EXPECT_FALSE(CustomRaycaster::IsLocked());

    {
        const LogCapture lines;
        // An exception from the success callback ends up in the error callback, as type Exception
        // and with the lock already off.
        ask([](const Refused::Result&) { throw Exception("a faulty window"); });
        EXPECT_EQ(log, "Exception free");
        refusal = "not_in_battlestate";
        ask([](const Refused::Result&) { ADD_FAILURE(); });
        EXPECT_EQ(log, "ServerError free");
    }
    // Without a client no reply could come to free the lock, so it must not be set at all.
    client.object()->destroyNow();
    NetMsgExtension::RequestWithLock(Refused(), [](const Refused::Result&) {});
    EXPECT_FALSE(CustomRaycaster::IsLocked()) << "nobody is asked";
}

TEST_F(ServerErrors, OpenWindowsFollowWhatTheServerTells) {
    struct Mood : WidgetWindow {
        int drawn = 0;
        void DoInvalidate() override { ++drawn; }
    };
    auto* mood = SceneObject::create("mood", WindowManager::instance()->root->object())->add<Mood>();
    WindowManager::instance()->root->addChildWindow(mood);
    // Lets the first drawing settle, so that exactly one more can be put down to the message.
    engine.frames(2);
    const int before = mood->drawn;
    server.send(NetMsg::FatigueNotify());
    EXPECT_TRUE(engine.soon([&] { return mood->drawn == before + 1; }));
}

// The world would stand still for half a minute, and nobody say why.
TEST_F(ServerErrors, AreToldToWhoHearsNothing) {
    engine.texts.set("toasts", "connection.slow", "No answer");
    // Longer than the 17 seconds allowed below, so passing time alone cannot explain the toast
    // there.
    engine.wait(20);
    EXPECT_EQ(toast(), "") << "it answers each ping";
    server.silent = true;
    EXPECT_TRUE(engine.until([] { return toast() == "No answer"; }, 17));
    // The toast comes while the connection still counts as up.
    EXPECT_TRUE(client.IsConnected(false));
}

} // namespace
} // namespace game
