/*
 * Gives the encyclopedia its vehicle book by binding the shared companion table to VehicleTable.
 */
#pragma once

#include "data/encyclopedia/EncyclopediaCompanionTable.h"
#include "data/pets/VehicleTable.h"

namespace game {

using EncyclopediaVehicleData = EncyclopediaCompanionData<VehicleTable>;

class EncyclopediaVehicleTable : public EncyclopediaCompanionTable<VehicleTable> {};

} // namespace game
