/*
 * Hands the message classes of the five included headers to a SerializerBinder, for pets and
 * vehicles alike. Each request stands next to its Result, as both are types of their own. A
 * message added to one of the headers has to be added here as well.
 */
#include "messages/pets/PetCheats.h"
#include "messages/pets/PetGrowth.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindPetsMessages(SerializerBinder& binder) {
    binder.bind<ChangePet, ChangePet::Result, SellPet, SellPet::Result, LevelUpPet, LevelUpPet::Result>();
    binder.bind<CombinePet, CombinePet::Result, LockPet, LockPet::Result>();
    binder.bind<ChangePetName, ChangePetName::Result, RecallPet, RecallPet::Result>();
    // SearchEndTime is not in the list: it is no message but an element inside
    // SendSearchPet::Result.
    binder.bind<SendSearchPet, SendSearchPet::Result, RecvSearchPet, RecvSearchPet::Result>();
    // Bound along with the rest, although the client sends none of these or of the PromotePet
    // below.
    binder.bind<GivePet, GivePet::Result, StrengthenPet, StrengthenPet::Result>();
    binder.bind<PromotePet, PromotePet::Result>();
    binder.bind<ChangeVehicle, ChangeVehicle::Result, RideVehicle, RideVehicle::Result>();
    binder.bind<SellVehicle, SellVehicle::Result, CombineVehicle, CombineVehicle::Result>();
    binder.bind<LevelUpVehicle, LevelUpVehicle::Result, LockVehicle, LockVehicle::Result>();
    binder.bind<CheatPetAdd, CheatPetAdd::Result, CheatPetAddAll, CheatPetAddAll::Result>();
    binder.bind<CheatPetFatigue, CheatPetFatigue::Result, CheatVehicleAdd, CheatVehicleAdd::Result>();
    binder.bind<CheatVehicleRemove, CheatVehicleRemove::Result, CheatVehicleFatigue>();
    // The other half of the pair begun in the call above.
    binder.bind<CheatVehicleFatigue::Result>();
}

} // namespace game
