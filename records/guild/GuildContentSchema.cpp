/*
 * Works out the phases of a guild's opening from its stored times and the data tables. Play runs
 * from created for the field's duration, while the cooltime runs until the stored timeLimit, so
 * the two ends are independent values. The row conditions select openings by guild and by
 * timeLimit, and derived records send the common fields through syncOpening.
 */
#include "records/guild/GuildContentSchema.h"

#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

float GuildContentSchema::duration() const {
    const FieldInfoData* const info = infodata();
    return info ? info->duration : 0;
}

uint32_t GuildContentSchema::PlayEndTime() const {
    return TimeUtil::CalcElapsedTimeInSec(created, duration());
}

// The limit itself is already outside: at now == timeLimit the cooltime is over.
bool GuildContentSchema::isInCooltime() const {
    return TimeUtil::GetCurrentUSec() < timeLimit;
}

const FieldInfoData* GuildContentSchema::infodata() const {
    const FieldInfoTable* const infos = Data::GetTable<FieldInfoTable>();
    return infos ? infos->Get(fieldId) : nullptr;
}

RowCondition GuildContentSchema::BuildAllWhere(uint64_t guildId) {
    return Column("guildId") == guildId;
}

RowCondition GuildContentSchema::BuildActiveWhere(uint64_t guildId, uint32_t now) {
    // The strict comparison matches isInCooltime, so a row whose timeLimit equals now is not
    // selected.
    return BuildAllWhere(guildId) && Column("timeLimit") > now;
}

DbTable GuildContentSchema::dbTable() {
    DbTable table = SchemaBase::dbTable();
    table.keys.push_back("guildId");
    table.indexes.push_back({.Indexes = {"guildId"}});
    return table;
}

// Looks only at the end of play, not at timeLimit, so it can be false while isInCooltime is still
// true.
bool GuildContentSchema::isPlayTime() const {
    return TimeUtil::GetRemainUSec(PlayEndTime()) > 0;
}

const FieldData* GuildContentSchema::field() const {
    const FieldTable* const fields = Data::GetTable<FieldTable>();
    return fields ? fields->Get(fieldId) : nullptr;
}

void GuildContentSchema::syncOpening(ISynchronizer& s) {
    s.sync("guildId", guildId);
    s.sync("fieldId", fieldId);
    s.sync("created", created);
    s.sync("timeLimit", timeLimit);
}

} // namespace game
