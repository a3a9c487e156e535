/*
 * Keeps a guild's activity, funds and guild battle scores, and syncs its row. Activity is stored
 * with the day it was valid on and reduced when somebody asks for it, so no daily job is needed in
 * this class. Battle scores likewise carry their season, which lets a new season start from zeros
 * without a reset.
 */
#include "records/guild/GuildSchema.h"

#include "core/math/ToInteger.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/RewardType.h"
#include "sync/ISynchronizer.h"

namespace game {

// Changes the row as well as reading it. With a decrease rate of 0.25, 200 points asked for after
// two days become (1 - 0.5) * 200 = 100; asked for on each day they become 150 and then about 112,
// since the second loss applies to what is left.
int32_t GuildSchema::GetActivePoint(int32_t day) {
    const int32_t days = day - activePointDay;
    // The same day or an earlier one takes nothing off and leaves the stored day alone.
    if (days < 1) return activePoint;

    const float lost = Data::LoadedTable<GameParameters>().guildParameters.activepoint_decreaserate *
                       static_cast<float>(days);
    // A loss above 1 would make the factor negative, so the points stop at 0.
    activePoint = lost > 1 ? 0 : toInteger<int32_t>((1 - lost) * static_cast<float>(activePoint));
    activePointDay = day;
    return activePoint;
}

int64_t GuildSchema::GetPoint(RewardType pointType) const {
    switch (pointType) {
        case RewardType::SkyLight:
            return skylight;
        case RewardType::Crystal:
            return crystal;
        case RewardType::Gold:
            return gold;
        case RewardType::Topaz:
            return topaz;
        default:
            return 0;
    }
}

// Replaces the fund, adding nothing to it. SkyLight and Topaz are stored in 32 bits, so their
// values must fit; other kinds are ignored.
void GuildSchema::SetPoint(RewardType pointType, int64_t value) {
    switch (pointType) {
        case RewardType::SkyLight:
            skylight = static_cast<int32_t>(value);
            break;
        case RewardType::Crystal:
            crystal = value;
            break;
        case RewardType::Gold:
            gold = value;
            break;
        case RewardType::Topaz:
            topaz = static_cast<int32_t>(value);
            break;
        default:
            break;
    }
}

void GuildSchema::GetGuildPvPScores(int32_t curSeason, int32_t& point, int32_t& win, int32_t& lose,
                                    int32_t& draw) const {
    const bool fought = guildPvPSeason == curSeason;
    point = fought ? guildPvPPoint : 0;
    win = fought ? guildPvPWin : 0;
    lose = fought ? guildPvPLose : 0;
    draw = fought ? guildPvPDraw : 0;
}

// Overwrites the one season that is stored; asking for the previous one gives zeros afterwards.
void GuildSchema::SetGuildPvPScores(int32_t curSeason, int32_t point, int32_t win, int32_t lose,
                                    int32_t draw) {
    guildPvPSeason = curSeason;
    guildPvPPoint = point;
    guildPvPWin = win;
    guildPvPLose = lose;
    guildPvPDraw = draw;
}

void GuildSchema::doSync(ISynchronizer& s) {
    s.sync("guildName", guildName);
    s.sync("masterId", masterId);
    s.sync("masterName", masterName);
    s.sync("createDate", createDate);
    s.sync("mark", mark);
    s.sync("notice", notice);
    s.syncenum("joinType", joinType);
    s.sync("joinReqLevel", joinReqLevel);
    s.sync("exp", exp);
    s.sync("activePoint", activePoint);
    s.sync("activePointDay", activePointDay);
    s.sync("skylight", skylight);
    s.sync("ranking", ranking);
    s.sync("weeklyScore", weeklyScore);
    s.sync("weeklyRank", weeklyRank);
    s.sync("totalGuildNum", totalGuildNum);
    s.sync("numCastle", numCastle);
    s.sync("guildPvPSeason", guildPvPSeason);
    s.sync("guildPvPPoint", guildPvPPoint);
    s.sync("guildPvPWin", guildPvPWin);
    s.sync("guildPvPLose", guildPvPLose);
    s.sync("guildPvPDraw", guildPvPDraw);
    s.sync("crystal", crystal);
    s.sync("gold", gold);
    s.sync("topaz", topaz);
}

} // namespace game
