#pragma once

#include "core/time/DateTimeOffset.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Asks for the server's clock, three times in a row. Ticks are 100 ns since 0001-01-01 UTC.
class TimeSync : public NetMsgBase {
public:
    class Result;
    class TestTickNotify;
    class TestTickNotifyToServer;

    int32_t count = 0;      // the number of the round
    int64_t clienttick = 0; // the client's clock when it sends

    bool IsLobbyMsg() const override { return true; }
    void doSync(ISynchronizer& s) override {
        s.sync("count", count);
        s.sync("clienttick", clienttick);
    }
};

class TimeSync::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t count = 0; // this and the next are the request's
    int64_t clienttick = 0;
    int64_t servertick = 0;
    DateTimeOffset timebasis; // the calendar counts from it
    int64_t testTick = 0;     // the server adds it to every reading of its clock

    void doSync(ISynchronizer& s) override {
        s.sync("count", count);
        s.sync("clienttick", clienttick);
        s.sync("servertick", servertick);
        s.sync("timebasis", timebasis);
        s.sync("testTick", testTick);
    }
};

// Shifts the clients' clocks for tests.
class TimeSync::TestTickNotify : public NetMsgResult {
public:
    int64_t testTick = 0;

    void doSync(ISynchronizer& s) override { s.sync("testTick", testTick); }
};

class TimeSync::TestTickNotifyToServer : public NetMsgBase {
public:
    int64_t testTick = 0;

    void doSync(ISynchronizer& s) override { s.sync("testTick", testTick); }
};

} // namespace game::NetMsg
