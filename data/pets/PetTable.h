#pragma once

#include "data/pets/GroupedTable.h"
#include "data/pets/PetData.h"

namespace game {

class PetTable : public GroupedTable<PetData> {};

} // namespace game
