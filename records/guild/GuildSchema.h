#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "data/guild/GuildMemberType.h"
#include "records/base/SchemaBase.h"

namespace game {

enum class RewardType : int32_t;

// The row of one guild.
class GuildSchema : public SchemaBase {
public:
    using MemberType = GuildMemberType;
    GAME_NESTED_ENUM(JoinType, Open, NeedAllow, InviteOnly)

    static constexpr uint64_t CustomMarkIdx = 10000; // the mark of guilds that uploaded their own

    Text guildName;
    uint64_t masterId = 0;
    Text masterName;
    uint32_t createDate = 0; // USec
    uint64_t mark = 0;
    Text notice;
    JoinType joinType = JoinType::Open;
    int32_t joinReqLevel = 0; // of characters who want to join
    int32_t exp = 0;
    // Activity as it was on a game day. GetActivePoint has that of today.
    int32_t activePoint = 0;
    int32_t activePointDay = 0;
    int32_t ranking = 0;
    int32_t weeklyScore = 0;
    int32_t weeklyRank = 0;
    int32_t totalGuildNum = 0; // in the ranking
    int32_t numCastle = 0;
    // Guild battles of that season.
    int32_t guildPvPSeason = 0;
    int32_t guildPvPPoint = 0;
    int32_t guildPvPWin = 0;
    int32_t guildPvPLose = 0;
    int32_t guildPvPDraw = 0;
    // The guild's funds.
    int32_t skylight = 0;
    int64_t crystal = 0;
    int64_t gold = 0;
    int32_t topaz = 0;

    // Activity fades with the game days since it was last asked for or changed: each call begins anew from
    // what the one before has left.
    int32_t GetActivePoint(int32_t day);

    // Guilds have no other funds than SkyLight, Crystal, Gold and Topaz.
    int64_t GetPoint(RewardType pointType) const;
    void SetPoint(RewardType pointType, int64_t value);
    // False for an amount below 0.
    bool HasPoint(RewardType pointType, int64_t val) const { return has(GetPoint(pointType), val); }
    bool hasSkylight(int64_t val) const { return has(skylight, val); }
    bool HasCrystal(int64_t val) const { return has(crystal, val); }
    bool HasGold(int64_t val) const { return has(gold, val); }
    bool HasTopaz(int64_t val) const { return has(topaz, val); }

    // Zeros when the guild has not fought in that season.
    void GetGuildPvPScores(int32_t curSeason, int32_t& point, int32_t& win, int32_t& lose,
                           int32_t& draw) const;
    void SetGuildPvPScores(int32_t curSeason, int32_t point, int32_t win, int32_t lose, int32_t draw);

protected:
    void doSync(ISynchronizer& s) override;

private:
    static bool has(int64_t fund, int64_t val) { return val >= 0 && fund >= val; }
};

} // namespace game
