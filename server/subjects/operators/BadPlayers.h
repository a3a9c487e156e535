#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "server/State.h"
#include "sync/ISyncObject.h"
#include "sync/ISynchronizer.h"

namespace game {

// What players have reported of each other, for whoever keeps order.
struct BadPlayers {
    struct Report : ISyncObjectNullable {
        uint64_t reporterId = 0, badUserId = 0;
        uint32_t time = 0; // USec
        Text desc;
        void sync(ISynchronizer& s) override {
            s.sync("reporterId", reporterId);
            s.sync("badUserId", badUserId);
            s.sync("time", time);
            s.sync("desc", desc);
        }
    };
    List<std::shared_ptr<Report>> reports; // the last one is the newest
    void sync(ISynchronizer& s) { s.sync("reports", reports); }
};
inline const SharedState<BadPlayers> badPlayers("badplayers");

} // namespace game
