#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/quests/WeeklyQuestInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// The client does not use these.

// Never sent: only its Result is.
class DailyQuestNotify : public NetMsgBase {
public:
    class Result;
};

class DailyQuestNotify::Result : public NetMsgResult {};

// Never sent: only its Result is.
class WeeklyQuestNotify : public NetMsgBase {
public:
    class Result;
};

class WeeklyQuestNotify::Result : public NetMsgResult {
public:
    std::shared_ptr<WeeklyQuestInfo> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

class ReceiveWeeklyQuestPresent : public NetMsgBase {
public:
    class Result;

    int32_t idx = 0; // of the present

    void doSync(ISynchronizer& s) override { s.sync("idx", idx); }
};

class ReceiveWeeklyQuestPresent::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

} // namespace game::NetMsg
