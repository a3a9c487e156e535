#pragma once

#include <cstdint>

namespace game {

class ISynchronizer;

// A quest that a character works on.
class QuestInfo {
public:
    static constexpr int32_t customTaskQuestId = 99999999; // a quest that a battle makes on the spot

    int32_t questId = 0; // 0 for none
    int32_t taskIdx = 0; // its current task
    int32_t cur = 0;     // the progress of that task

    void sync(ISynchronizer& s);
};

} // namespace game
