/*
 * Lets one template serve both pets and vehicles by collecting what differs between them: tile
 * class, network requests, saved settings, locks, shop entries, tutorials and access to the
 * player's data. The primary template is only declared, so code that uses a Row other than
 * PetSchema or VehicleSchema fails to compile instead of picking up wrong values. Each
 * specialization inherits from CompanionKind and adds the client side under the same member names.
 * Templates such as the combine widget reach these as Companions<Row>::member, and the choice is
 * made entirely at compile time. The structs hold no state of their own: the functions read the
 * player's data or the loaded tables anew at each call.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/app/storage/ClientSaveData.h"
#include "client/news/NotifierManager.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/skills/pets/PetBtn.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/ModelViewer.h"
#include "data/locks/ContentLockType.h"
#include "data/pets/PetUpgradeTable.h"
#include "data/pets/VehicleUpgradeTable.h"
#include "data/store/StoreMenuCategory.h"
#include "data/tutorials/TutorialInfoType.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "state/companions/CompanionKind.h"

namespace game {

// What the player's windows know of pets and vehicles, beside their CompanionKind:
// Companions<PetSchema>::owned(). For source files only.
template <class Row>
struct Companions;

// A member added or renamed here needs its counterpart in the vehicle specialization, because
// shared templates are instantiated for both rows and look the names up in each.
template <>
struct Companions<PetSchema> : CompanionKind<PetSchema> {
    using Tile = PetBtn;
    using LockRequest = NetMsg::LockPet;
    using SellRequest = NetMsg::SellPet;
    using FeedRequest = NetMsg::LevelUpPet;
    using CombineRequest = NetMsg::CombinePet;

    static constexpr const char* saved = "LatestPet";
    static constexpr NotifyType news = NotifyType::Pet;
    static constexpr ContentLockType combineLock = ContentLockType::PetCombine;
    static constexpr ContentLockType boostLock = ContentLockType::PetCombineBoost; // scrolls for that
    // Holds the chosen scroll as the number of its ItemType, with 0 for none. The combine widget
    // reads it both for display and for the request, and resets it when the scroll is no longer
    // offered.
    static constexpr auto savedScroll = ClientSaveData::PetBoostScroll;
    static constexpr StoreMenuCategory storeMenu = StoreMenuCategory::Pet;
    static constexpr const char* summonWindow = "PetSummonWindow";
    static constexpr auto summoned = PelandroMgr::AddEventType::PetSummon;
    // A reference, so that calling Companions<Row>::combined(...) reaches the event object of
    // AdModuleMgr itself and not a copy of it.
    static constexpr auto& combined = AdModuleMgr::eventCombinePet;
    // The tutorial that leads to the window, and the one that goes on there.
    static constexpr TutorialInfoType wayThere = TutorialInfoType::Info_E_Pet;
    static constexpr TutorialInfoType lesson = TutorialInfoType::Info_E_Pet_1;

    static const auto& owned() { return mine().petList; }
    static auto usedOrFirst() { return mine().getSelectedPetOrDefault(); }
    // The combine widget compares this with a companion's Id to refuse the one in use as material.
    static uint64_t usedId() { return mine().team.selectedPetId; }
    static const std::vector<std::string>& summonStoreIds() {
        return Data::LoadedTable<PetUpgradeTable>().summonPetStoreIds;
    }
    static int32_t most() { return Data::LoadedTable<GameParameters>().MaxPetCount; }
    static void show(ModelViewer& viewer, const PetSchema& pet) { viewer.LoadPet(pet); }
    // The request is built here because its field is named differently for each kind, petId or
    // vehicleId. Generic code passes just the id and takes whichever message type comes back.
    static auto useRequest(uint64_t id) { // 0 for none
        NetMsg::ChangePet request;
        request.petId = id;
        return request;
    }
};

// Mirrors the pet specialization member by member. Only the types and values differ, so code
// written against one compiles against the other.
template <>
struct Companions<VehicleSchema> : CompanionKind<VehicleSchema> {
    using Tile = VehicleBtn;
    using LockRequest = NetMsg::LockVehicle;
    using SellRequest = NetMsg::SellVehicle;
    using FeedRequest = NetMsg::LevelUpVehicle;
    using CombineRequest = NetMsg::CombineVehicle;

    static constexpr const char* saved = "LatestVehicle";
    static constexpr NotifyType news = NotifyType::Vehicle;
    static constexpr ContentLockType combineLock = ContentLockType::VehicleCombine;
    static constexpr ContentLockType boostLock = ContentLockType::VehicleCombineBoost;
    static constexpr auto savedScroll = ClientSaveData::VehicleBoostScroll;
    static constexpr StoreMenuCategory storeMenu = StoreMenuCategory::Vehicle;
    static constexpr const char* summonWindow = "VehicleSummonWindow";
    static constexpr auto summoned = PelandroMgr::AddEventType::MountSummon;
    static constexpr auto& combined = AdModuleMgr::eventCombineVehicle;
    static constexpr TutorialInfoType wayThere = TutorialInfoType::Info_E_Vehicle;
    static constexpr TutorialInfoType lesson = TutorialInfoType::Info_E_Vehicle_1;

    static const auto& owned() { return mine().vehicleList; }
    static auto usedOrFirst() { return mine().getSelectedVehicleOrDefault(); }
    static uint64_t usedId() { return mine().team.selectedVehicleId; }
    static const std::vector<std::string>& summonStoreIds() {
        return Data::LoadedTable<VehicleUpgradeTable>().summonVehicleStoreIds;
    }
    static int32_t most() { return Data::LoadedTable<GameParameters>().MaxVehicleCount; }
    static void show(ModelViewer& viewer, const VehicleSchema& vehicle) { viewer.LoadVehicle(vehicle); }
    static auto useRequest(uint64_t id) {
        NetMsg::ChangeVehicle request;
        request.vehicleId = id;
        return request;
    }
};

} // namespace game
