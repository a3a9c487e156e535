#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {

// A character's part in a raid.
struct RaidParticipantSchema {
    Text teamName;
    int32_t score = 0;
    bool rewardCompleted = false;
    int32_t battleRemainCount = 0;

    // Compares from the highest score to the lowest: negative when a comes before b, 0 for equal scores.
    static int32_t comparison(const RaidParticipantSchema& a, const RaidParticipantSchema& b);
};

// A raid that characters join one by one.
class RaidSchema {
public:
    Text Id;
    int32_t raidType = 0;
    Text creator;
    int64_t clearLimitTime = 0;
    std::vector<RaidParticipantSchema> participants;
    int32_t totalPoint = 0;
    int32_t totalDamage = 0;
    int32_t maxNumParticipants = 0;
    int32_t decEnergyAmount = 0;
    int32_t battleLimitCount = 0;

    // The five shields, from 0. Others are always 0.
    int32_t getShield(int32_t idx) const;
    void setShield(int32_t idx, int32_t value);

    // Null for somebody who takes no part.
    const RaidParticipantSchema* find(std::string_view teamName) const;

private:
    std::array<int32_t, 5> shields_{};
};

// A character's and a guild's place in the ranking of a raid.
struct RaidMemberRankInfo {
    int32_t rank = 0;
    Text teamName;
    int32_t point = 0;
    int32_t battleCount = 0;
};

struct RaidGuildRankInfo {
    int32_t rank = 0;
    Text guildName;
    int32_t totalPoint = 0;
    int32_t totalDamage = 0;
};

} // namespace game
