#pragma once

#include <cstdint>

namespace game {

class AchievementData;

// How far the player's character is with an achievement or a daily mission. The time of play runs on by the
// clock: the server tells it only now and then.
struct AchievementStand {
    int32_t step = 0;     // the one at which it is; the number of steps when all were taken
    int64_t progress = 0; // towards that
    bool isBegun = false;
    bool isCompletable = false; // the step's reward waits
    bool isCompleted = false;   // all were taken

    static AchievementStand of(const AchievementData& data);
    static int32_t minutesPlayed(); // since the server told it last
    static bool hasPlayedEnough();  // for the reward of a daily mission
};

} // namespace game
