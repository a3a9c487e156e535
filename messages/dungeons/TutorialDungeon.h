/*
 * Carries the request to start a battle in a tutorial dungeon, its answer, and a separate result,
 * without fields of its own, for the end of the tutorial.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

class TutorialDungeon_StartBattle : public NetMsgBase {
public:
    class Result;

    Text fieldId;

    void doSync(ISynchronizer& s) override { s.sync("fieldId", fieldId); }
};

class TutorialDungeon_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Success is also the default of result, so any other outcome has to be set explicitly.
    GAME_NESTED_ENUM(ResultType, Success, AlreadyEntered)

    ResultType result = ResultType::Success;

    void doSync(ISynchronizer& s) override { s.syncenum("result", result); }
};

// Never sent: only its Result is.
class TutorialDungeon_Result : public NetMsgBase {
public:
    class Result;
};

// The tutorial is over.
class TutorialDungeon_Result::Result : public NetMsgResult {};

} // namespace game::NetMsg
