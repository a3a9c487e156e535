#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/values/Vec3.h"

namespace game {

class CSVCells;
class ProjectileData;

// Which projectile a skill fires, and how.
class SkillProjectileFireData {
public:
    Text projectileName; // the ProjectileTable row
    List<float> timings; // seconds from the start of the skill
    List<float> angles;  // one projectile for each
    bool createAtStart = false;
    bool fireToMulti = false; // one for each target
    bool hitToMulti = false;
    List<std::string> firePos; // points of the model
    List<Vec3> fireOffset;     // by timing
    Maybe<Vec3> attachRot;

    // The projectile's row as it is at the level of the skill. Only skills made for a level have it, and it
    // is null there too when the table lacks the row.
    std::shared_ptr<ProjectileData> projectileData;

    // 9 cells. Null without a name.
    bool cells(CSVCells& c);

    bool empty() const { return projectileName.empty(); }
    // Whether the server tells whom it hits.
    bool needSync() const;
    // Timings beyond the offsets begin again with the first one. Absent without any.
    Maybe<Vec3> GetFireOffset(int32_t timingNum) const;

    // A copy with a projectileData of its own: that of this one or, for lack of it, a copy of the table's
    // row.
    std::shared_ptr<SkillProjectileFireData> Clone() const;

    void sync(ISynchronizer& s);
};

} // namespace game
