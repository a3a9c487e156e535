/*
 * Gives EncyclopediaCategoryTable a second type, with rows and behaviour unchanged.
 */
#pragma once

#include "data/encyclopedia/EncyclopediaCategoryTable.h"

namespace game {

using EncyclopediaConsumeData = EncyclopediaCategoryData;

class EncyclopediaConsumeTable : public EncyclopediaCategoryTable {};

} // namespace game
