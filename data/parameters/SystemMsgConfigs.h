#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"
#include "data/items/GradeType.h"

namespace game {

class ISynchronizer;
class ItemSchema;
class PetSchema;
class VehicleSchema;

// The grades from which on a gain is worth a message to all players.
class SystemMsgConfig {
public:
    GradeType ItemGrade = GradeType::RS;
    GradeType PetGrade = GradeType::RS;
    GradeType VehicleGrade = GradeType::RS;
    JSON_MEMBERS(ItemGrade, PetGrade, VehicleGrade)

    // Whether the gain is. What has an end or no table row never is.
    bool IsGoodEnough(const ItemSchema* item) const;
    bool IsGoodEnough(const PetSchema* pet) const;
    bool IsGoodEnough(const VehicleSchema* vehicle) const;

    void sync(ISynchronizer& s);
};

// What is worth such a message.
class SystemMsgConfigs {
public:
    int32_t ItemStrengthen = 10; // the strengthen level from which on
    int32_t InfTowerScore = 70;
    SystemMsgConfig combine = {GradeType::RS, GradeType::U, GradeType::U}; // of pets and vehicles
    SystemMsgConfig defaultConfig;                                         // for all other gains
    bool collection = false;                                               // a completed one
    JSON_MEMBERS(ItemStrengthen, InfTowerScore, combine, defaultConfig, collection)

    void sync(ISynchronizer& s);
};

} // namespace game
