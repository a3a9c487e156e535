#pragma once

#include "core/generic/Enum.h"

namespace game {

// How a purchase ended.
GAME_ENUM(BuyItemResultType, Ok, InvalidStoreId, InsufficientPoint, InsufficientGold, InsufficientCrystal,
          InsufficientMileage, InsufficientMaterial, InsufficientWarpPoint, InsufficientArenaPoint,
          InsufficientTopaz, InsufficientSkyLight, InvalidCategory = 14, InvalidPaymentType,
          VehicleRandomFailed, PetRandomFailed, EquipRandomFailed, CostumeRandomFailed, InvalidRewardData,
          Inactivated, Restricted, NameDuplicated, InvalidName, Wait, MaxInventorySize, AlreadyHasContents,
          MaxWarehouseSize, Unknown, CastleStoreCooltime, InvalidRepurchasePayload, InvalidClass,
          InvalidClassItem, InvalidTarget, InvalidJpFundLimit)

} // namespace game
