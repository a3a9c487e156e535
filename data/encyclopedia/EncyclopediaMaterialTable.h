/*
 * Gives EncyclopediaCategoryTable another type, with rows and behaviour unchanged.
 */
#pragma once

#include "data/encyclopedia/EncyclopediaCategoryTable.h"

namespace game {

using EncyclopediaMaterialData = EncyclopediaCategoryData;

class EncyclopediaMaterialTable : public EncyclopediaCategoryTable {};

} // namespace game
