#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/dungeons/DungeonResult.h"

namespace game::NetMsg {

class DailyDungeon_StartBattle : public NetMsgBase {
public:
    class Result;

    Text dungeonId;         // of its field
    int32_t difficulty = 0; // the step that the player chose

    void doSync(ISynchronizer& s) override {
        s.sync("dungeonId", dungeonId);
        s.sync("difficulty", difficulty);
    }
};

class DailyDungeon_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Never sent: only its Result is.
class DailyDungeon_Result : public NetMsgBase {
public:
    class Result;
};

class DailyDungeon_Result::Result : public DungeonResult {};

} // namespace game::NetMsg
