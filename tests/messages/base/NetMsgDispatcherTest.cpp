/*
 * Checks how messages reach the handlers that are registered for their classes, and what a handler
 * may do while it runs. The dispatcher chooses by the exact class, whereas a single
 * MsgHandlerAction also takes derived classes. Two tests let a running handler replace itself or
 * destroy the dispatcher and then read its own captures.
 */
#include "messages/base/NetMsgDispatcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "messages/base/ServerError.h"
#include "messages/login/Ping.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using NetMsg::Ping;
using testing::ElementsAre;

struct LatePing : Ping::Result {};

TEST(NetMsgDispatcher, BringsAMessageToTheHandlerOfExactlyItsClass) {
    NetMsgDispatcher dispatcher;
    std::vector<int64_t> pings, latePings;
    dispatcher.SetHandler<Ping::Result>([&](const Ping::Result& msg) { pings.push_back(msg.sendTime); });
    dispatcher.SetHandler<LatePing>([&](const LatePing& msg) { latePings.push_back(msg.sendTime); });

    LatePing late;
    late.sendTime = 7;
    // LatePing is also a Ping::Result, yet the handler of the base class must not hear of it.
    dispatcher.HandleMsg(late);
    dispatcher.HandleMsg(Ping()); // a request has no handler
    EXPECT_THAT(pings, ElementsAre());
    EXPECT_THAT(latePings, ElementsAre(7));
}

// A handler's captures live in it: without care they would go while it still uses them.
TEST(NetMsgDispatcher, KeepsAHandlerThatReplacesItselfUntilItReturns) {
    const LogCapture log;
    NetMsgDispatcher dispatcher;
    std::vector<std::string> calls;
    dispatcher.SetHandler<Ping::Result>([&, first = std::string(100, 'a')](const Ping::Result& msg) {
        dispatcher.SetHandler<Ping::Result>([&](const Ping::Result&) { calls.push_back("second"); });
        // The nested call already finds the replacement, so "second" is noted before the outer
        // handler goes on to read its capture.
        dispatcher.HandleMsg(msg);
        calls.push_back(first);
    });
    EXPECT_THAT(log.lines(), ElementsAre());
    dispatcher.HandleMsg(Ping::Result());
    EXPECT_THAT(calls, ElementsAre("second", std::string(100, 'a')));
    EXPECT_THAT(log.lines(), ElementsAre("[game::NetMsg::Ping::Result] msg handler already exists"));
}

TEST(NetMsgDispatcher, MayBeDestroyedByItsHandler) {
    auto dispatcher = std::make_unique<NetMsgDispatcher>();
    std::string called;
    dispatcher->SetHandler<Ping::Result>([&, text = std::string(100, 'a')](const Ping::Result&) {
        // HandleMsg is still running here, so the handler has to outlive the dispatcher that held
        // it.
        dispatcher.reset();
        called = text;
    });
    dispatcher->HandleMsg(Ping::Result());
    EXPECT_EQ(called, std::string(100, 'a'));
}

TEST(MsgHandler, RefusesMessagesOfOtherClasses) {
    int count = 0;
    MsgHandlerAction<Ping::Result> handler([&](const Ping::Result&) { ++count; });
    // The derived message is accepted and counted, while an unrelated class throws before the
    // action runs.
    handler.HandleMsg(LatePing());
    EXPECT_EQ(count, 1);
    EXPECT_THROW(handler.HandleMsg(NetMsg::ServerError()), InvalidCastException);
}

} // namespace
} // namespace game
