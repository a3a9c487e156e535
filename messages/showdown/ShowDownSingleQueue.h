/*
 * Describes how a character joins and leaves a showdown queue and how a test battle is asked for.
 * Joining and the test battle are both answered with an entry id and an expected wait, while the
 * reply to leaving adds nothing to its NetMsgResponse base. The types hold data only, and the
 * queueing itself is left to the code that handles them.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// A queue that the client does not use.

class ShowDownSingle_Enqueue : public NetMsgBase {
public:
    class Result;
};

class ShowDownSingle_Enqueue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t rosterId = 0; // the entry in the queue
    float estTime = 0;     // the estimated wait

    void doSync(ISynchronizer& s) override {
        s.sync("rosterId", rosterId);
        s.sync("estTime", estTime);
    }
};

// Has no rosterId, so nothing in the message says which entry to drop.
class ShowDownSingle_Dequeue : public NetMsgBase {
public:
    class Result;
};

class ShowDownSingle_Dequeue::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class ShowDownSingle_TestBattle : public NetMsgBase {
public:
    class Result;

    Text dungeonId; // of its field
    int32_t difficulty = 0;

    // Works from its two arguments alone. Being static, it reads neither the dungeonId nor the
    // difficulty of a message.
    static std::string makeQueueId(std::string_view fieldId, int32_t difficulty);

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
    }
};

class ShowDownSingle_TestBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint64_t rosterId = 0; // as for ShowDownSingle_Enqueue
    float estTime = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("rosterId", rosterId);
        s.sync("estTime", estTime);
    }
};

} // namespace game::NetMsg
