#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "sync/ISynchronizer.h"

namespace game {

// What a character did in a week's quests, as a server counts it.
class WeeklyQuestInfo : public ISyncObjectNullable {
public:
    int32_t week = 0;
    int32_t totalCompleted = 0;
    List<int32_t> presentReceived;
    List<int32_t> received;
    List<int32_t> completed;

    void sync(ISynchronizer& s) override {
        s.sync("week", week);
        s.sync("totalCompleted", totalCompleted);
        s.sync("presentReceived", presentReceived);
        s.sync("received", received);
        s.sync("completed", completed);
    }
};

} // namespace game
