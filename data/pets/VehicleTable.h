#pragma once

#include "data/pets/GroupedTable.h"
#include "data/pets/VehicleData.h"

namespace game {

class VehicleTable : public GroupedTable<VehicleData> {};

} // namespace game
