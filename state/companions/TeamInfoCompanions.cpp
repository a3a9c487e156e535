// The character's pets and vehicles.
#include <algorithm>

#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamInfo.h"

namespace game {

namespace {

template <class Row>
std::shared_ptr<Row> find(const TeamInfo::Rows<Row>& rows, uint64_t id) {
    // The projection reads Id through the shared pointer, so the rows themselves are compared, not
    // their addresses.
    const auto row = std::ranges::find(rows, id, &Row::Id);
    return row == rows.end() ? nullptr : *row;
}

// The list shares the row with the caller and does not copy it, so the new owner shows in the
// caller's object too.
template <class Row>
void add(TeamInfo::Rows<Row>& rows, const std::shared_ptr<Row>& row, uint64_t owner) {
    row->teamId = owner;
    rows.push_back(row);
}

// Copies the values into the existing row, so that everyone who holds a pointer to it sees them.
// An id that is not in the list changes nothing; this does not add a row.
template <class Row>
void update(const TeamInfo::Rows<Row>& rows, const Row& values) {
    for (const auto& row : rows) {
        if (row->Id == values.Id) row->CopyFrom(values);
    }
}

template <class Row>
std::shared_ptr<Row> remove(TeamInfo::Rows<Row>& rows, uint64_t id) {
    // Holding the pointer keeps the row alive after it has left the list, and the caller gets it,
    // or null when there was none.
    auto removed = find(rows, id);
    if (removed) rows.erase(std::ranges::find(rows, removed));
    return removed;
}

template <class Row>
void setLocked(Row& row, bool isLocked) {
    isLocked ? row.SetFlag(PetVehicleFlag::Locked) : row.UnsetFlag(PetVehicleFlag::Locked);
}

template <class Row>
std::shared_ptr<Row> firstOf(const TeamInfo::Rows<Row>& rows) {
    return rows.empty() ? nullptr : rows.front();
}

// Compares by sell price, and an equal price is not better: 100 against 100 gives false. One
// without data is never better, while one with data beats a selected one that is missing or has no
// data.
template <class Row>
bool isBetter(const Row& row, const Row* selected) {
    if (!row.data()) return false;
    return !selected || !selected->data() || selected->data()->sellPrice < row.data()->sellPrice;
}

} // namespace

void TeamInfo::addVehicle(const std::shared_ptr<VehicleSchema>& info) {
    add(vehicleList, info, Id());
}

void TeamInfo::addPet(const std::shared_ptr<PetSchema>& pet) {
    add(petList, pet, Id());
}

std::shared_ptr<VehicleSchema> TeamInfo::findVehicle(uint64_t id) const {
    return find(vehicleList, id);
}

std::shared_ptr<PetSchema> TeamInfo::findPet(uint64_t id) const {
    return find(petList, id);
}

std::shared_ptr<VehicleSchema> TeamInfo::getFirstVehicle() const {
    return firstOf(vehicleList);
}

std::shared_ptr<PetSchema> TeamInfo::getFirstPet() const {
    return firstOf(petList);
}

std::shared_ptr<VehicleSchema> TeamInfo::getSelectedVehicleOrDefault() const {
    const auto selected = getSelectedVehicle();
    // Without a selected one the first of the list stands in, which is still null for an empty
    // list.
    return selected ? selected : getFirstVehicle();
}

std::shared_ptr<PetSchema> TeamInfo::getSelectedPetOrDefault() const {
    const auto selected = getSelectedPet();
    return selected ? selected : getFirstPet();
}

void TeamInfo::setVehicle(const VehicleSchema& vehicle) {
    update(vehicleList, vehicle);
}

void TeamInfo::setPet(const PetSchema& pet) {
    update(petList, pet);
}

void TeamInfo::lockVehicle(VehicleSchema& vehicle, bool isLocked) {
    setLocked(vehicle, isLocked);
}

void TeamInfo::lockPet(PetSchema& pet, bool isLocked) {
    setLocked(pet, isLocked);
}

std::shared_ptr<VehicleSchema> TeamInfo::removeVehicle(uint64_t id) {
    return remove(vehicleList, id);
}

std::shared_ptr<PetSchema> TeamInfo::removePet(uint64_t id) {
    // The selection is cleared along with the pet, so that it does not name one that is gone.
    if (team.selectedPetId == id) team.selectedPetId = 0;
    return remove(petList, id);
}

bool TeamInfo::isBetterThanCurVehicle(const VehicleSchema& srcVehicle) const {
    // The pointer comes from a temporary that lives until the call is over, so isBetter must not
    // keep it.
    return isBetter(srcVehicle, getSelectedVehicle().get());
}

bool TeamInfo::isBetterThanCurPet(const PetSchema& srcPet) const {
    return isBetter(srcPet, getSelectedPet().get());
}

} // namespace game
