#pragma once

#include "core/generic/Enum.h"

namespace game {

// Costumes by the place where they are worn. Premium ones have an effect besides their looks.
GAME_ENUM(CostumeKindType, None, CostumeSetNormal, CostumeSetPremium, CostumeFaceNormal, CostumeFacePremium,
          CostumeGlassNormal, CostumeGlassPremium, CostumeMaskNormal, CostumeMaskPremium, CostumeWiestNormal,
          CostumeWiestPremium, CostumeWingNormal, CostumeWingPremium, CostumeHairNormal, CostumeHairPremium,
          CostumeHatNormal, CostumeHatPremium, CostumeHeadaccNormal, CostumeHeadaccPremium)

} // namespace game
