#pragma once

#include "battle/simulation/BattleSnapshot.h"
#include "messages/base/NetMsgResult.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

// Entities that come into the battle, as many as fit a packet.
class AddEntities : public NetMsgResult {
public:
    static constexpr int32_t MaxBufSize = 10240; // of all entities together

    List<std::shared_ptr<EntitySnapshot>> monSnapshots;
    bool spawned = false; // they appear now, and were not there before
    int32_t bufSizes = 0; // of those that were added so far; it does not travel

    // False when there is no room left: the entity belongs into the next message. One that is larger than
    // MaxBufSize by itself fits into none.
    bool Add(std::shared_ptr<EntitySnapshot> snapshot);
    void Clear();

    void doSync(ISynchronizer& s) override {
        s.sync("monSnapshots", monSnapshots);
        s.sync("spawned", spawned);
    }
};

} // namespace game::NetMsg
