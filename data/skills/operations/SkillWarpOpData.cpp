#include "data/skills/operations/SkillWarpOpData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillWarpOpData> SkillWarpOpData::read(CSVLineReader& reader) {
    SkillWarpOpData warp;
    warp.warpType = reader.ParseEnum(MonsterWarpType::None);
    warp.targetType = reader.ParseEnum(MonsterWarpTargetType::Target);
    warp.dist = reader.ParseFloat();
    warp.height = reader.ParseFloat();
    warp.duration = reader.ParseFloat();
    warp.speed = reader.ParseFloat();
    warp.actionPenaltyDelay = reader.ParseFloat();
    if (warp.empty()) return {};
    return warp;
}

void SkillWarpOpData::write(CSVWriter& writer, const Maybe<SkillWarpOpData>& warp) {
    if (warp.absent()) return writer.AddComma(7);
    writer.ParseEnum(warp->warpType);
    writer.ParseEnum(warp->targetType);
    writer.ParseFloat(warp->dist);
    writer.ParseFloat(warp->height);
    writer.ParseFloat(warp->duration);
    writer.ParseFloat(warp->speed);
    writer.ParseFloat(warp->actionPenaltyDelay);
}

void SkillWarpOpData::sync(ISynchronizer& s) {
    s.syncenum("warpType", warpType);
    s.syncenum("targetType", targetType);
    s.sync("dist", dist);
    s.sync("height", height);
    s.sync("duration", duration);
    s.sync("speed", speed);
    s.sync("actionPenaltyDelay", actionPenaltyDelay);
}

} // namespace game
