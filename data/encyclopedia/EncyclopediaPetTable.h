/*
 * Applies the companion book to PetTable, so its rows are pets listed by grade.
 */
#pragma once

#include "data/encyclopedia/EncyclopediaCompanionTable.h"
#include "data/pets/PetTable.h"

namespace game {

using EncyclopediaPetData = EncyclopediaCompanionData<PetTable>;

class EncyclopediaPetTable : public EncyclopediaCompanionTable<PetTable> {};

} // namespace game
