#pragma once

#include "records/team/items/ItemDestroyedSchema.h"
#include "records/team/pets/PetDestroyedSchema.h"
#include "records/team/pets/VehicleDestroyedSchema.h"
#include "server/State.h"

namespace game {

// What a character has destroyed: an event may give it back. Whatever destroys a thing calls `keep` before it
// is gone, unless that has paid for it, as taking it apart does: he would have both.
struct LostThings {
    List<std::shared_ptr<ItemDestroyedSchema>> items; // the last one first, as in all of them
    List<std::shared_ptr<PetDestroyedSchema>> pets;
    List<std::shared_ptr<VehicleDestroyedSchema>> vehicles;
    void sync(ISynchronizer& s) {
        s.sync("items", items);
        s.sync("pets", pets);
        s.sync("vehicles", vehicles);
    }

    static void keep(const Player& player, const ItemSchema& item);
    static void keep(const Player& player, const PetSchema& pet);
    static void keep(const Player& player, const VehicleSchema& vehicle);
};
inline const CharacterState<LostThings> lostThings("lostthings");

} // namespace game
