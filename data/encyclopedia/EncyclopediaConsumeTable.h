#pragma once

#include "data/encyclopedia/EncyclopediaCategoryTable.h"

namespace game {

class EncyclopediaConsumeTable : public EncyclopediaCategoryTable {};

} // namespace game
