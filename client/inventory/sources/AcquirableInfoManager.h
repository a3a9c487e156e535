#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/inventory/sources/AcquirableData.h"
#include "data/field/BattleType.h"

namespace game {

// Where players get things. An answer is made when somebody first asks for it and then stays: with the locks,
// the offers of the store and the recipes of that moment.
class AcquirableInfoManager : public ModuleBase<AcquirableInfoManager> {
public:
    // In the order in which players read them. Empty for what is in no table.
    using Sources = std::vector<std::shared_ptr<const AcquirableData>>;

    // The lists are there until the next frame at least: copy what you keep.
    static const Sources& GetAcquirableDatasItem(ItemType itemType);
    static const Sources& GetAcquirableDatasPet(const std::string& petType);
    static const Sources& GetAcquirableDatasVehicle(const std::string& vehicleType);
    static void invalideCache(ItemType itemType); // the next answer is a new one

    // Fields that everybody can enter.
    static bool IsAcquirableFieldType(BattleType type) {
        return type == BattleType::Field || type == BattleType::ResourceDungeon;
    }

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnLowMemory() override { cached_.clear(); }

private:
    std::unordered_map<ItemType, Sources> cached_;
    std::unordered_map<std::string, Sources> cachedPet_, cachedVehicle_;
};

} // namespace game
