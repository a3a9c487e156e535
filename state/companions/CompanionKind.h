#pragma once

#include <string_view>

#include "data/events/HotTimes.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game {

// Pets and vehicles are alike, but a character's rows of them have other names. So what is written once for
// both asks here: CompanionKind<PetSchema>::owned(team). For source files only.
template <class Row>
struct CompanionKind;

template <>
struct CompanionKind<PetSchema> {
    using Table = PetTable;

    static constexpr std::string_view name = "pet"; // in keys of texts, and its curve in LevelTable
    static constexpr HotTimeType hotTime = HotTimeType::PetCombine; // when they combine better

    static const auto& owned(const TeamInfo& team) { return team.petList; }
    static uint64_t usedId(const TeamInfo& team) { return team.team.selectedPetId; }
    static bool isAway(const PetSchema& pet) { return pet.isSearching(); }
    static auto find(const TeamInfo& team, uint64_t id) { return team.findPet(id); }
    static void set(TeamInfo& team, const PetSchema& pet) { team.setPet(pet); }
    static void remove(TeamInfo& team, uint64_t id) { team.removePet(id); }
    static const CombineInfo* combining(GradeType grade) { // null for a grade without a rule
        return Data::LoadedTable<GameParameters>().GetPetCombineInfo(grade);
    }
    static auto& in(RewardInfo& reward) { return reward.pets; }
};

template <>
struct CompanionKind<VehicleSchema> {
    using Table = VehicleTable;

    static constexpr std::string_view name = "vehicle";
    static constexpr HotTimeType hotTime = HotTimeType::VehicleCombine; // that makes it easier

    static const auto& owned(const TeamInfo& team) { return team.vehicleList; }
    static uint64_t usedId(const TeamInfo& team) { return team.team.selectedVehicleId; }
    static bool isAway(const VehicleSchema&) { return false; }
    static auto find(const TeamInfo& team, uint64_t id) { return team.findVehicle(id); }
    static void set(TeamInfo& team, const VehicleSchema& vehicle) { team.setVehicle(vehicle); }
    static void remove(TeamInfo& team, uint64_t id) { team.removeVehicle(id); }
    static const CombineInfo* combining(GradeType grade) {
        return Data::LoadedTable<GameParameters>().GetVehicleCombineInfo(grade);
    }
    static auto& in(RewardInfo& reward) { return reward.vehicles; }
};

// None for one whose kind the tables lack.
template <class Row>
GradeType gradeOf(const Row& companion) {
    const auto* const data = companion.data();
    return data ? data->grade : GradeType::None;
}

// Whether the character may give it up to combine it: never the one that it has with it, nor one
// that is away, with what it finds.
template <class Row>
bool canCombine(const TeamInfo& team, const Row& companion) {
    return companion.Id != CompanionKind<Row>::usedId(team) && !IPeriodItemUtil::hasPeriod(companion) &&
           !companion.GetFlag(PetVehicleFlag::Locked) && !CompanionKind<Row>::isAway(companion);
}

} // namespace game
