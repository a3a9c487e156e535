#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

// How long a battle still takes, or how long it is until something happens. Its screen tells it in each
// frame.
class BattleTimer : public Component {
public:
    bool secOnly = false; // "125" in place of "02 : 05"
    Ref<Label> tmp_labelTimer;

    // A format gets the seconds, or minutes and seconds.
    void SetRemainTime(int64_t totalTicks, int64_t elapsedTicks,
                       const std::string& format = {}); // of the game
    void SetRemainTimeUntil(int64_t limitTick, const std::string& format = {});
    void SetRemainTimeUntil(uint32_t limitTime, const std::string& format = {}); // USec
    void DoSetRemainSec(float seconds, const std::string& format = {});

    // Whole ones: a begun second counts, what is no time is none.
    static int32_t wholeSeconds(float seconds);
    COMPONENT
};

} // namespace game
