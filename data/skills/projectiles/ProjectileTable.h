#pragma once

#include "data/framework/DataTable.h"
#include "data/skills/projectiles/ProjectileData.h"

namespace game {

class ProjectileTable : public DataTable<ProjectileData, std::string> {
public:
    // Skills that were built before are built anew.
    void OnPostLoadData(bool loadFromTable) override;
};

} // namespace game
