#pragma once

#include "data/framework/DataTable.h"
#include "data/skills/projectiles/ProjectileData.h"

namespace game {

class ProjectileTable : public DataTable<ProjectileData, std::string> {};

} // namespace game
