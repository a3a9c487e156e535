#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/dungeons/DungeonResult.h"

namespace game::NetMsg {

// Enters the dungeon in which a quest is fought.
class QuestDungeon_StartBattle : public NetMsgBase {
public:
    class Result;

    int32_t questId = 0;
    Text dungeonId; // of its field

    void doSync(ISynchronizer& s) override {
        s.sync("questId", questId);
        s.sync("dungeonId", dungeonId);
    }
};

class QuestDungeon_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Never sent: only its Result is.
class QuestDungeon_Result : public NetMsgBase {
public:
    class Result;
};

class QuestDungeon_Result::Result : public DungeonResult {};

} // namespace game::NetMsg
