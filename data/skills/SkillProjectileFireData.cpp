/*
 * Reads, syncs and copies how a skill fires its projectile. Clone is what ties it to a
 * ProjectileData; until then only the name is known.
 */
#include "data/skills/SkillProjectileFireData.h"

#include "data/csv/CSVCells.h"
#include "data/framework/Data.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "sync/ISynchronizer.h"

namespace game {

// All cells are read before the name is judged, so a row without a projectile takes up just as
// many.
bool SkillProjectileFireData::cells(CSVCells& c) {
    c(projectileName);
    c(timings, std::vector<float>());
    c(angles);
    c(createAtStart);
    c(fireToMulti);
    c(hitToMulti);
    c(firePos);
    c(fireOffset);
    c(attachRot);
    return !empty();
}

// Before Clone has run, only fireToMulti can make this true.
bool SkillProjectileFireData::needSync() const {
    return fireToMulti || (projectileData && projectileData->needSync());
}

// With two offsets, timing 3 takes the second one, as 3 % 2 is 1.
Maybe<Vec3> SkillProjectileFireData::GetFireOffset(int32_t timingNum) const {
    if (fireOffset.empty()) return {};
    return fireOffset[timingNum % fireOffset.size()];
}

std::shared_ptr<SkillProjectileFireData> SkillProjectileFireData::Clone() const {
    auto copy = std::make_shared<SkillProjectileFireData>(*this);
    // A projectileData already there goes before the table's row, so that values set for a level
    // outlast further copies.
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
