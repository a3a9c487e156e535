#pragma once

#include <memory>

#include "records/competition/ArenaHistorySchema.h"
#include "server/State.h"

namespace game {

// A character's last duels.
struct ArenaHistory {
    static constexpr std::size_t most = 30;
    List<std::shared_ptr<ArenaHistorySchema>> duels; // the oldest first

    void sync(ISynchronizer& s) { s.sync("duels", duels); }
};
inline const CharacterState<ArenaHistory> arenaHistory("arenahistory");

} // namespace game
