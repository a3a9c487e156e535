/*
 * Carries the start of a normal dungeon battle, its reward at the end and the number of entries
 * left. The reward and the remaining count are separate messages, so neither can be read from the
 * other.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

class NormalDungeon_StartBattle : public NetMsgBase {
public:
    class Result;

    Text dungeonId; // of its field

    void doSync(ISynchronizer& s) override { s.sync("dungeonId", dungeonId); }
};

// Adds no fields: the whole answer is what NetMsgResponse holds.
class NormalDungeon_StartBattle::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Never sent: only its Result is.
class NormalDungeon_Result : public NetMsgBase {
public:
    class Result;
};

// Derives from NetMsgResult directly and not from DungeonResult, so it has no area, winning side
// or mail flag.
class NormalDungeon_Result::Result : public NetMsgResult {
public:
    std::shared_ptr<RewardInfo> reward;

    void doSync(ISynchronizer& s) override { s.sync("reward", reward); }
};

class NormalDungeonRemainCountNotify : public NetMsgResult {
public:
    int32_t remainCount = 0; // so often the character may still enter

    void doSync(ISynchronizer& s) override { s.sync("remainCount", remainCount); }
};

} // namespace game::NetMsg
