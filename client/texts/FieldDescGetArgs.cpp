/*
 * Gathers what a dungeon's description needs to know, for FieldDescTool to put into text. The
 * constructor finds the rows of the dungeon, and the methods answer from them or, for castle
 * battles and guild contents, from the game parameters. Those special cases go by contentType,
 * which depends on the content row. The rows belong to their tables and aren't copied, so the
 * tables must outlive this object.
 */
#include "client/texts/FieldDescGetArgs.h"

#include "core/math/ToInteger.h"
#include "core/time/PeriodOfDay.h"
#include "data/field/FieldInfoTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"

namespace game {

using FieldDescTool::FieldDescGetArgs;

static const GameParameters& parameters() {
    // Gives a reference with no null to test, unlike the GetTable calls in the constructor, so the
    // parameters have to be loaded before a castle or guild content is asked about.
    return Data::LoadedTable<GameParameters>();
}

// Either row may stay null, when its table isn't loaded or has no entry for the dungeon. The
// methods below allow for that.
FieldDescGetArgs::FieldDescGetArgs(std::string_view dungeonId) : fieldId(dungeonId) {
    if (const auto* const table = Data::GetTable<ContentsUnlockTable>())
        contentUnlockData = table->GetByFieldId(dungeonId);
    if (const auto* const table = Data::GetTable<FieldInfoTable>()) fieldInfoData = table->Get(fieldId);
}

ContentType FieldDescGetArgs::contentType() const {
    return contentUnlockData ? contentUnlockData->id : ContentType::None;
}

int32_t FieldDescGetArgs::duration() const {
    // The order matters: a castle battle takes its length from the parameters whatever its rows
    // say, and tickets go before the duration of the field. A battleDuration of 30 gives 1800
    // seconds.
    if (contentType() == ContentType::Battle_Castle) return parameters().castleBattle.battleDuration * 60;
    if (contentUnlockData && contentUnlockData->defaultTickets != 0) return contentUnlockData->defaultTickets;
    return fieldInfoData ? toInteger<int32_t>(fieldInfoData->duration) : 0;
}
int32_t FieldDescGetArgs::cooltime() const {
    return fieldInfoData ? toInteger<int32_t>(fieldInfoData->cooltime) : 0;
}
int32_t FieldDescGetArgs::maxCountPerDay() const {
    return contentType() == ContentType::Battle_GuildExpDungeon
               ? parameters().guildParameters.maxExpDungeonPerDay
               : 0;
}

static std::shared_ptr<PeriodOfDay> period(DayOfWeek day, int32_t startSec, int32_t endSec) {
    auto period = std::make_shared<PeriodOfDay>();
    period->dayOfWeek = day;
    period->startSec = startSec;
    period->endSec = endSec;
    return period;
}

// A guild battle has one period a week, a castle one for each battle phase, and other fields those
// of their own row.
List<std::shared_ptr<PeriodOfDay>> FieldDescGetArgs::periods() const {
    if (contentType() == ContentType::Battle_GuildPvP) {
        const GuildPvPParameters& pvp = parameters().guildPvP;
        // Hours become seconds of the day: a startHour of 20 gives 72000.
        return {period(pvp.dayOfWeek, pvp.startHour * 3600, pvp.endHour * 3600)};
    }
    if (contentType() != ContentType::Battle_Castle)
        return fieldInfoData ? fieldInfoData->periods : List<std::shared_ptr<PeriodOfDay>>();
    List<std::shared_ptr<PeriodOfDay>> battles;
    const CastleBattleParameters& castle = parameters().castleBattle;
    for (const CastleBattlePhase& phase : castle.phasesOfWeek) {
        if (phase.phase != CastlePhase::Battle) continue;
        const int32_t start = phase.GetSecsOfDay();
        // The end is counted on from the start, so both lie on the scale of the day on which the
        // battle begins.
        battles.edit().push_back(
            period(phase.timeOfWeek->dayOfWeek, start, start + castle.GetDurationOfPhase(phase)));
    }
    return battles;
}

// Contents other than the castle have no bidding and get the list as it was constructed.
List<TimeStringUtil::Period> FieldDescGetArgs::bidPeriods() const {
    List<TimeStringUtil::Period> bids;
    if (contentType() != ContentType::Battle_Castle) return bids;
    const CastleBattleParameters& castle = parameters().castleBattle;
    for (const CastleBattlePhase& phase : castle.phasesOfWeek) {
        if (phase.phase != CastlePhase::Bid) continue;
        // Bidding lasts until the next phase starts, which may be on another day. So these periods
        // carry a day for each end, where those of periods() have one for both.
        const CastleBattlePhase& next = castle.GetNextPhase(phase);
        bids.edit().push_back({phase.timeOfWeek->dayOfWeek, phase.GetSecsOfDay(), next.timeOfWeek->dayOfWeek,
                               next.GetSecsOfDay()});
    }
    return bids;
}

} // namespace game
