// Pets, which come along or search for things, and vehicles.
#include <set>

#include "core/random/MersenneTwister.h"
#include "core/text/BadWordMain.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/pets/PetData.h"
#include "data/pets/PetUpgradeTable.h"
#include "data/pets/VehicleData.h"
#include "messages/base/ServerError.h"
#include "messages/battle/AddEntities.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/State.h"
#include "server/battle/AmongEnemies.h"
#include "server/battle/BattleNews.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/operators/Operators.h"
#include "state/companions/MountStrength.h"
#include "state/companions/PetNaming.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

PetSchema& needPet(const Player& player, uint64_t id) {
    const auto pet = player.team->findPet(id);
    require(pet != nullptr, "pet.notfound");
    return *pet;
}

const CharacterState<Pace> petPace("petpace"); // all who are there see each that comes and goes

// Chooses a pet. If it is in the battle already, it stays as it is: a new unit would be healthy.
void changePet(Player& player, const ChangePet& request, ChangePet::Result& reply) {
    require(request.petId == 0 || !needPet(player, request.petId).isSearching(), "pet.searching");
    require(petPace.of(player).allows(10, 10), "request.toooften");
    if (request.petId != player.team->team.selectedPetId) needTimeToDress(player);
    uint64_t& selected = player.team->team.selectedPetId;
    const bool isThere =
        selected == request.petId && player.battle && player.battle->world().findMyPet(player.team->Id());
    selected = reply.petId = request.petId;
    if (player.battle && !isThere) player.battle->bringPet(player);
    player.changed();
}

// The client misses its pet in the battle. A living one is only sent again: a new unit would be healthy.
void recallPet(Player& player, const RecallPet&, RecallPet::Result& reply) {
    Monster* const pet = player.battle ? player.battle->world().findMyPet(player.team->Id()) : nullptr;
    if (pet && !pet->IsDead()) {
        player.pushLater(BattleNews::arrivalOf(*pet));
    } else if (player.battle) {
        player.battle->bringPet(player);
    }
    reply.selectedPetId = player.team->team.selectedPetId;
}

const CharacterState<Pace> mountPace("mountpace");

// Counts that he mounts. False when he has done so too often: dust rises each time on all clients, which show
// only some effects at once, and a few programs would hide whatever others do.
bool countMount(const Player& player, const Monster& unit, const VehicleSchema& vehicle) {
    const bool sitsThere = unit.vehicle && vehicle.type == unit.vehicle->id;
    return sitsThere || mountPace.of(player).allows(5, 10);
}

void changeVehicle(Player& player, const ChangeVehicle& request, ChangeVehicle::Result& reply) {
    const auto vehicle = player.team->findVehicle(request.vehicleId);
    require(request.vehicleId == 0 || vehicle, "vehicle.notfound");
    Monster* const unit = player.unit();
    const bool isTired = vehicle && !MountStrength::mayBeRidden(*vehicle); // the client has him get off then
    const bool ridesOn = unit && unit->isRiding() && !isTired;
    require(!ridesOn || !vehicle || countMount(player, *unit, *vehicle), "request.toooften");
    if (request.vehicleId != player.team->team.selectedVehicleId) needTimeToDress(player);
    player.team->team.selectedVehicleId = reply.vehicleId = request.vehicleId;
    if (ridesOn) unit->rideOn(vehicle ? vehicle->type : Text());
    player.changed();
}

bool mayRide(const Player& player, const Monster& unit, const VehicleSchema& vehicle) {
    const FieldData* const field = Data::FieldTable()->Get(player.fieldId);
    if (!field || !field->isVehicleRidable() || unit.IsDead() || unit.isInBattle()) return false;
    const bool isAttacked = !player.battle->course && WaysOut::isFighting(player); // each blow throws him off
    return !isAttacked && MountStrength::mayBeRidden(vehicle) && countMount(player, unit, vehicle);
}

// Mounts the chosen vehicle, or dismounts. The client has done it already: where riding is not allowed, it is
// told that the character is still on foot.
void rideVehicle(Player& player, const RideVehicle& request) {
    const bool isChosen = request.vehicleId == player.team->team.selectedVehicleId;
    const auto vehicle = isChosen ? player.team->findVehicle(request.vehicleId) : nullptr;
    require(request.vehicleId == 0 || vehicle, "vehicle.notfound");
    Monster& unit = player.needUnit();
    if (!vehicle) return unit.rideOn({});
    if (mayRide(player, unit, *vehicle)) return unit.rideOn(vehicle->type);
    RideVehicle::Result refused;
    refused.monsterUid = unit.getUid();
    if (unit.vehicle) refused.vehicleType = unit.vehicle->id;
    player.push(refused);
}

void tireMounts(GameServer& server) {
    const int64_t now = TimeUtil::NowTicks();
    for (Player* const player : server.playing()) {
        Monster* const unit = player->unit();
        MountStrength::count(*player->team, unit, now);
        const VehicleSchema* const ridden = MountStrength::riddenBy(*player->team, unit);
        if (ridden && MountStrength::isExhausted(*ridden)) unit->rideOn({});
    }
}
const Chore mounts(tireMounts, Chore::onceInSecond);

// --- Locks and names ---

void lockPet(Player& player, const LockPet& request, LockPet::Result& reply) {
    TeamInfo::lockPet(needPet(player, request.id), request.islocked);
    reply.islocked = request.islocked;
}
void lockVehicle(Player& player, const LockVehicle& request, LockVehicle::Result& reply) {
    const auto vehicle = player.team->findVehicle(request.id);
    require(vehicle != nullptr, "vehicle.notfound");
    TeamInfo::lockVehicle(*vehicle, request.islocked);
    reply.islocked = request.islocked;
}

// Who comes to its battle later sees the new name there.
void changePetName(Player& player, const ChangePetName& request, ChangePetName::Result&) {
    const PetSchema& pet = needPet(player, request.petId);
    Operators::needVoice(player);
    Text badWord;
    const bool isName = player.server.badWords().isValidTeamname(request.nameToChange, badWord);
    require(isName && request.nameToChange != pet.customName, "pet.badname");
    require(player.team->inventory.hasMaterial(PetNaming::ticket, 1), "pet.noticket");
    PetNaming::settle(*player.team, pet.Id, request.nameToChange);
    Monster* const unit = player.battle ? player.battle->world().findMyPet(player.team->Id()) : nullptr;
    if (unit && player.team->team.selectedPetId == pet.Id) unit->getInfo()->petName = pet.customName;
}

// --- Searches ---

void sendSearchPet(Player& player, const SendSearchPet& request, SendSearchPet::Result& reply) {
    const std::set<uint64_t> ids(request.petIds.begin(), request.petIds.end());
    require(!ids.empty() && ids.size() == request.petIds.size(), "pet.notfound");
    for (const uint64_t id : ids) {
        const PetSchema& pet = needPet(player, id);
        const bool isFree = !pet.isSearching() && !IPeriodItemUtil::isEndPeriod(pet);
        require(isFree && id != player.team->team.selectedPetId, "pet.busy");
    }
    const float minutes = Data::LoadedTable<PetUpgradeTable>().searchDuration;
    const uint32_t end = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(minutes * 60);
    for (const uint64_t id : request.petIds) {
        needPet(player, id).searchEndTime = end;
        const auto sent = std::make_shared<SearchEndTime>();
        sent->petId = id;
        sent->searchEndTime = end;
        reply.searchEndTimes.edit().push_back(sent);
    }
}

// After the reply: at that the client says that this pet has found nothing.
void tellSpentLater(Player& player) {
    ServerError news;
    news.msg = "reward.spent";
    news.reqPacketIdx = -1;
    player.pushLater(std::move(news));
}

// Takes what a pet has found. A better grade finds better things, and some pets come back with nothing. A
// player who sends dozens again and again, as programs do, finds nothing more.
void recvSearchPet(Player& player, const RecvSearchPet& request, RecvSearchPet::Result& reply) {
    PetSchema& pet = needPet(player, request.petId);
    require(pet.isSearchingFinished(), "pet.busy");
    const auto& table = Data::LoadedTable<PetUpgradeTable>();
    const int32_t count = table.getSearchRewardCount(pet, MersenneTwister::instance);
    const Text row = pet.data() ? table.getSearchReward(static_cast<int32_t>(pet.data()->grade)) : Text();
    if (count > 0 && !row.empty()) {
        if (rewardsOfDay.of(player).take("petsearch", 150)) {
            reply.reward = Course::createReward(player, row.get(), count);
        } else {
            tellSpentLater(player);
        }
    }
    pet.stopSearching();
    player.reward(reply.reward.get());
}

const Answers companions(changePet, recallPet, changeVehicle, rideVehicle, lockPet, lockVehicle,
                         changePetName, sendSearchPet, recvSearchPet);

} // namespace
} // namespace game
