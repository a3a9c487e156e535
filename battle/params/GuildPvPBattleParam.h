#pragma once

#include <memory>
#include <string>

#include "battle/params/BattleParam.h"

namespace game {

class BattleTeamInfo;
class GuildSimpleInfo;

// A match of two guilds: 0 is the red side, 1 the blue one.
class GuildPvPBattleParam : public BattleParam {
public:
    int64_t startTick = 0;
    int64_t limitTick = 0;                         // when it ends
    int64_t extendedTick = 0;                      // when it ends after an extension
    List<std::shared_ptr<GuildSimpleInfo>> guilds; // by their team flags
    List<std::shared_ptr<BattleTeamInfo>> redTeams;
    List<std::shared_ptr<BattleTeamInfo>> blueTeams;
    int32_t redScore = 0;
    int32_t blueScore = 0;

    bool started() const;
    int32_t getTeamFlag(uint64_t teamId) const; // -1 for a character of neither side
    int32_t getPlayerTeamFlag(uint64_t teamId) const override { return getTeamFlag(teamId); }

    // One more for red, or for blue with any flag but 0. The side's new score.
    int32_t addScore(int32_t teamFlag);
    // The flag's own name for a side without a guild.
    std::string GetGuildName(int32_t teamFlag) const;
    // The first character of a side, or 0.
    uint64_t getTeamByTeamFlag(int32_t teamFlag) const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
