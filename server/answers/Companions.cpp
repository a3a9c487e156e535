// Pets that come along, and vehicles.
#include "data/pets/VehicleData.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/battle/FieldBattle.h"

namespace game {
namespace {

using namespace NetMsg;

void changePet(Player& player, const ChangePet& request, ChangePet::Result& reply) {
    require(request.petId == 0 || player.team->findPet(request.petId), "pet.notfound");
    player.team->team.selectedPetId = reply.petId = request.petId;
    if (player.battle) player.battle->rules.addPet(*player.team);
    player.changed();
}

// Its client misses it in the battle.
void recallPet(Player& player, const RecallPet&, RecallPet::Result& reply) {
    if (player.battle) player.battle->rules.addPet(*player.team);
    reply.selectedPetId = player.team->team.selectedPetId;
}

void changeVehicle(Player& player, const ChangeVehicle& request, ChangeVehicle::Result& reply) {
    require(request.vehicleId == 0 || player.team->findVehicle(request.vehicleId), "vehicle.notfound");
    player.team->team.selectedVehicleId = reply.vehicleId = request.vehicleId;
    player.changed();
}

void rideVehicle(Player& player, const RideVehicle& request) {
    const auto vehicle = player.team->findVehicle(request.vehicleId);
    require(request.vehicleId == 0 || vehicle, "vehicle.notfound");
    player.needUnit().rideOn(vehicle ? vehicle->type : Text());
}

const Answers companions(changePet, recallPet, changeVehicle, rideVehicle);

} // namespace
} // namespace game
