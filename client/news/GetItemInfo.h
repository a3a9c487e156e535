#pragma once

#include <memory>

namespace game {

class ItemSchema;
class MaterialSchema;
class PetSchema;
class TeamUniqueElementSchemaBase;
class VehicleSchema;

// Something that the character got. One of the first four is there.
struct GetItemInfo {
    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<MaterialSchema> mat;
    std::shared_ptr<PetSchema> pet;
    std::shared_ptr<VehicleSchema> vehicle;
    std::shared_ptr<TeamUniqueElementSchemaBase> fedTo; // who ate the item at once, or none
};

} // namespace game
