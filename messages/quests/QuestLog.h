#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class AcceptQuest : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;

    void doSync(ISynchronizer& s) override { s.sync("questId", questId); }
};

class AcceptQuest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<QuestInfo> info;

    void doSync(ISynchronizer& s) override { s.sync("info", info); }
};

class DropQuest : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;

    void doSync(ISynchronizer& s) override { s.sync("questId", questId); }
};

class DropQuest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Asks for the next daily quest.
class RefreshDailyQuestList : public NetMsgBase {
public:
    class Result;
};

class RefreshDailyQuestList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<QuestInfo> info;   // the quest to begin now
    int32_t dailyQuestRemainCount = 0; // so many are left on that day
    int32_t dailyQuestDay = 0;         // a game day

    void doSync(ISynchronizer& s) override {
        s.sync("info", info);
        s.sync("dailyQuestRemainCount", dailyQuestRemainCount);
        s.sync("dailyQuestDay", dailyQuestDay);
    }
};

class ReceiveQuestReward : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;

    void doSync(ISynchronizer& s) override { s.sync("questId", questId); }
};

class ReceiveQuestReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Quests that have changed.
class UpdateQuestNotify : public NetMsgResult {
public:
    List<std::shared_ptr<QuestInfo>> quests = std::vector<std::shared_ptr<QuestInfo>>();
    List<std::shared_ptr<RewardInfo>> rewards;

    void doSync(ISynchronizer& s) override {
        s.sync("quests", quests);
        s.sync("rewards", rewards);
    }
};

class CheatQuest : public NetMsgBase {
public:
    class Result;

    List<std::string> args; // a command and its values, such as "setmain" and a quest id

    void doSync(ISynchronizer& s) override { s.sync("args", args); }
};

class CheatQuest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    Text msg;                                // for the console
    List<std::shared_ptr<QuestInfo>> quests; // all that the character has now

    void doSync(ISynchronizer& s) override {
        s.sync("msg", msg);
        s.sync("quests", quests);
    }
};

} // namespace game::NetMsg
