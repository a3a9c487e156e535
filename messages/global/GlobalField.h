#pragma once

#include "battle/params/GlobalFieldBattleParam.h"
#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// The global field: its teams are the game servers. dungeonId is its field id.

// Asks whether the player is in it, and for its battle.
class GlobalField_GetState : public NetMsgBase {
public:
    class Result;
};

class GlobalField_GetState::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    bool hasEntered = false;
    std::shared_ptr<GlobalFieldBattleParam> globalFieldBattleParam;

    void doSync(ISynchronizer& s) override {
        s.sync("hasEntered", hasEntered);
        s.sync("globalFieldBattleParam", globalFieldBattleParam);
    }
};

// Keeps a place in the line before the field. Asked again and again until it is the player's turn.
class GlobalField_EnterWaitingLine : public NetMsgBase {
public:
    class Result;

    Text dungeonId;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class GlobalField_EnterWaitingLine::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t waitingNum = 0; // so many are ahead; 0 when the player may enter

    void doSync(ISynchronizer& s) override { s.sync("waitingNum", waitingNum); }
};

class GlobalField_LeaveWaitingLine : public NetMsgBase {
public:
    Text dungeonId;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class GlobalField_Enter : public NetMsgBase {
public:
    GAME_NESTED_ENUM(ResultCode, Success, Closed, TimeOver, Level, NotPermission)
    class Result;

    static constexpr int32_t DUNGEON_INDEX_NONE = -1;

    Text dungeonId;

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

class GlobalField_Enter::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    ResultCode resultCode = ResultCode::Success;
    ItemType ticketItem{}; // one of them was used up; 0 for none
    Text dungeonId;

    void doSync(ISynchronizer& s) override {
        s.syncenum("resultCode", resultCode);
        s.syncenum("ticketItem", ticketItem);
        s.sync("dungeonId", dungeonId);
    }
};

class GlobalField_BossKilledNotify : public NetMsgResult {
public:
    Text fieldId;
    Text bossType;            // a race
    int32_t winnerServer = 0; // the game server of the player who killed it
    uint64_t killerUid = 0;
    Text killerName;

    void doSync(ISynchronizer& s) override {
        s.sync("fieldId", fieldId);
        s.sync("bossType", bossType);
        s.sync("winnerServer", winnerServer);
        s.sync("killerUid", killerUid);
        s.sync("killerName", killerName);
    }
};

} // namespace game::NetMsg
