#include <algorithm>

#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillManager.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "sync/ISynchronizer.h"

// The runs and projectiles of a unit as bytes. The skills themselves follow from its description.
namespace game {

void SkillManager::sync(ISynchronizer& s) {
    for (const auto& [type, skill] : skills_) skill->sync(s);
    if (s.reading()) {
        runningSkills_.clear();
        for (const auto& [type, skill] : skills_) {
            if (skill->isActivated()) runningSkills_.push_back(skill);
        }
        destroyAllProjectiles(true);
        readProjectiles(s);
    } else {
        writeProjectiles(s);
    }
}

void SkillManager::writeProjectiles(ISynchronizer& s) {
    // A reader could not make those of a skill that the unit has lost meanwhile.
    const auto travels = [this](const auto& projectile) {
        return projectile->firedata().needSync() && findSkill(projectile->skill().getSkillType());
    };
    auto count = static_cast<int32_t>(std::ranges::count_if(projectiles_, travels));
    s.sync("cnt", count);
    for (const auto& projectile : projectiles_) {
        if (!travels(projectile)) continue;
        int32_t skillType = projectile->skill().getSkillType();
        s.sync("skillType", skillType);
        projectile->sync(s);
    }
}

// The bytes of a projectile that the tables here do not know have no end that could be found, so its unit is
// refused as a whole.
void SkillManager::readProjectiles(ISynchronizer& s) {
    int32_t count = 0;
    s.sync("cnt", count);
    for (int32_t i = 0; i < count; ++i) {
        int32_t skillType = 0;
        s.sync("skillType", skillType);
        auto projectile = makeProjectile(skillType);
        if (!projectile) throw InvalidOperationException(format("Skill {0} has no projectile", skillType));
        projectile->sync(s);
        projectiles_.push_back(std::move(projectile));
    }
}

} // namespace game
