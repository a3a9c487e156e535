#include "data/skills/operations/SkillSummonOpData.h"

#include <algorithm>

#include "core/math/ToInteger.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillSummonOpData> SkillSummonOpData::read(CSVLineReader& reader) {
    SkillSummonOpData summon;
    summon.raceTypes = reader.ParseRaceList();
    summon.level = reader.ParseAmount(Amount::Rate(0));
    summon.keepTime = reader.ParseFloat();
    summon.spawnDelay = reader.ParseFloat();
    summon.amount = reader.ParseInt();
    summon.pause = reader.ParseBool();
    summon.summonToMulti = reader.ParseBool();
    summon.isBoss = reader.ParseBool();
    summon.attackBuf = reader.ParseAmount(Amount::Rate(0));
    if (summon.empty()) return {};
    return summon;
}

void SkillSummonOpData::write(CSVWriter& writer, const Maybe<SkillSummonOpData>& summon) {
    if (summon.absent()) return writer.AddComma(9);
    writer.ParseRaceList(summon->raceTypes);
    writer.ParseAmount(summon->level);
    writer.ParseFloat(summon->keepTime);
    writer.ParseFloat(summon->spawnDelay);
    writer.ParseInt(summon->amount);
    writer.ParseBool(summon->pause);
    writer.ParseBool(summon->summonToMulti);
    writer.ParseBool(summon->isBoss);
    writer.ParseAmount(summon->attackBuf);
}

int32_t SkillSummonOpData::getSummonLevel(int32_t summonerLv) const {
    return std::max(toInteger<int32_t>(level.calc(static_cast<float>(summonerLv))), 1);
}

void SkillSummonOpData::sync(ISynchronizer& s) {
    s.sync("raceTypes", raceTypes);
    s.sync("level", level);
    s.sync("keepTime", keepTime);
    s.sync("spawnDelay", spawnDelay);
    s.sync("amount", amount);
    s.sync("pause", pause);
    s.sync("summonToMulti", summonToMulti);
    s.sync("isBoss", isBoss);
    s.sync("attackBuf", attackBuf);
}

} // namespace game
