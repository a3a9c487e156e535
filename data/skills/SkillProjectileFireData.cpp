#include "data/skills/SkillProjectileFireData.h"

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "data/framework/Data.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "sync/ISynchronizer.h"

namespace game {

std::shared_ptr<SkillProjectileFireData> SkillProjectileFireData::read(CSVLineReader& reader) {
    auto fire = std::make_shared<SkillProjectileFireData>();
    fire->projectileName = reader.ParseString();
    fire->timings = reader.ParseFloatList(';', std::vector<float>());
    fire->angles = reader.ParseFloatList();
    fire->createAtStart = reader.ParseBool();
    fire->fireToMulti = reader.ParseBool();
    fire->hitToMulti = reader.ParseBool();
    fire->firePos = reader.ParseStrList();
    fire->fireOffset = reader.ParseVec3List();
    fire->attachRot = reader.ParseVec3();
    return fire->empty() ? nullptr : fire;
}

void SkillProjectileFireData::write(CSVWriter& writer, const SkillProjectileFireData* fire) {
    if (!fire) return writer.AddComma(9);
    writer.ParseString(fire->projectileName);
    writer.ParseFloatList(fire->timings);
    writer.ParseFloatList(fire->angles);
    writer.ParseBool(fire->createAtStart);
    writer.ParseBool(fire->fireToMulti);
    writer.ParseBool(fire->hitToMulti);
    writer.ParseStrList(fire->firePos);
    writer.ParseVec3List(fire->fireOffset);
    writer.ParseVec3(fire->attachRot);
}

bool SkillProjectileFireData::needSync() const {
    return fireToMulti || (projectileData && projectileData->needSync());
}

Maybe<Vec3> SkillProjectileFireData::GetFireOffset(int32_t timingNum) const {
    if (fireOffset.empty()) return {};
    return fireOffset[timingNum % fireOffset.size()];
}

std::shared_ptr<SkillProjectileFireData> SkillProjectileFireData::Clone() const {
    auto copy = std::make_shared<SkillProjectileFireData>(*this);
    const ProjectileData* data = projectileData.get();
    if (!data) {
        const auto* const table = Data::GetTable<ProjectileTable>();
        data = table ? table->Get(projectileName) : nullptr;
    }
    copy->projectileData = data ? data->Clone() : nullptr;
    return copy;
}

void SkillProjectileFireData::sync(ISynchronizer& s) {
    s.sync("projectileName", projectileName);
    s.sync("timings", timings);
    s.sync("angles", angles);
    s.sync("createAtStart", createAtStart);
    s.sync("fireToMulti", fireToMulti);
    s.sync("hitToMulti", hitToMulti);
    s.sync("firePos", firePos);
    s.sync("fireOffset", fireOffset);
    s.sync("attachRot", attachRot);
}

} // namespace game
