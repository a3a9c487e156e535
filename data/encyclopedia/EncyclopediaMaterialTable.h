#pragma once

#include "data/encyclopedia/EncyclopediaCategoryTable.h"

namespace game {

class EncyclopediaMaterialTable : public EncyclopediaCategoryTable {};

} // namespace game
