#pragma once

#include <cstdint>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/assets/AssetPath.h"

namespace game {

class Authored;

// What strengthened weapons have about them.
class WeaponEffectData : public DataAssetBase<WeaponEffectData> {
public:
    struct WeaponEffect {
        uint8_t requireStrengthen = 0; // from this level on
        ResourcePath weaponEffectPath;
        void authored(Authored& fields);
    };
    std::vector<WeaponEffect> weaponEffects;

    // Lent: that of the highest level that the weapon has reached, or none.
    Pooled GetHighestStrengthenWeaponEffect(uint8_t strengthen) const;

    void authored(Authored& fields);
};

} // namespace game
