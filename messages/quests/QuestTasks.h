/*
 * Reports on the tasks of a quest, each with a Result that adds no fields to NetMsgResponse. A
 * reply therefore says nothing about the quest's new state, which a client has to take from
 * UpdateQuestNotify. Four of the five requests hold just a questId, so only their type tells which
 * kind of task is meant.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// The client reports that the character has done the current task of a quest. An UpdateQuestNotify brings the
// next one.

class StartQuest : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;

    void doSync(ISynchronizer& s) override { s.sync("questId", questId); }
};

class StartQuest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// The one report here that names something besides the quest: the NPC that was visited.
class VisitNpc : public NetMsgBase {
public:
    class Result;

    Text npcId;
    int32_t questId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("npcId", npcId);
        s.sync("questId", questId);
    }
};

class VisitNpc::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class UpdateDialogQuest : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;

    void doSync(ISynchronizer& s) override { s.sync("questId", questId); }
};

class UpdateDialogQuest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Carries no level, only the quest that the report is for.
class UpdateLevelUpQuest : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;

    void doSync(ISynchronizer& s) override { s.sync("questId", questId); }
};

class UpdateLevelUpQuest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class UpdateFollowQuest : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;

    void doSync(ISynchronizer& s) override { s.sync("questId", questId); }
};

class UpdateFollowQuest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// The character could not take the item that a task asks for.
class QuestCollectItemFailedNotify : public NetMsgResult {
public:
    // This notice answers no request of its own, so it has to name both the quest and the task
    // within it.
    int32_t questId = 0;
    int32_t task = 0; // by index

    void doSync(ISynchronizer& s) override {
        s.sync("questId", questId);
        s.sync("task", task);
    }
};

} // namespace game::NetMsg
