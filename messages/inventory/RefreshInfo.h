#pragma once

#include "battle/simulation/BattleSnapshot.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// One entity of the battle as it is now.
class RefreshInfo : public NetMsgResult {
public:
    uint64_t uid = 0;
    std::shared_ptr<EntitySnapshot> snapshot;

    void doSync(ISynchronizer& s) override {
        s.sync("uid", uid);
        s.sync("snapshot", snapshot);
    }
};

} // namespace game::NetMsg
