#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/dungeons/DungeonResult.h"

namespace game::NetMsg {

// Enters through an entrance that stands in a field for some time.
class ChaosDungeon_StartBattle : public NetMsgBase {
public:
    class Result;

    uint64_t chaosId = 0; // the entrance, an entity of the field

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", chaosId); }
};

// As in WorldBoss_Enter, the member's name is the key of a text.
class ChaosDungeon_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    GAME_NESTED_ENUM(ResultType, Success, AlreadyEntered)

    ResultType result = ResultType::Success;

    void doSync(ISynchronizer& s) override { s.syncenum("result", result); }
};

// Never sent: only its Result is.
class ChaosDungeon_Result : public NetMsgBase {
public:
    class Result;
};

class ChaosDungeon_Result::Result : public DungeonResult {};

} // namespace game::NetMsg
