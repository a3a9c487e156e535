/*
 * Fills the description of a pet or vehicle, either an existing one or a mere kind from the data
 * tables. The Set overloads for a kind wrap it in a temporary record and go on to the overload for
 * records, which stores it and redraws at once. DoInvalidate then reads the stored record, so it
 * can run again whenever the view is refreshed.
 */
#include "client/skills/pets/PetDescWidget.h"

#include "battle/monsters/MonsterGenerator.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/pets/PetAbilityTable.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleAbilityTable.h"
#include "data/pets/VehicleData.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(PetDescWidget, CompanionDescWidget, optional(tmp_skilldesc))
AUTHORED(VehicleDescWidget, CompanionDescWidget, optional(tmp_speed), optional(tmp_speed_desc))

// --- Pets ---

void PetDescWidget::Set(std::shared_ptr<const PetSchemaBase> pet) {
    // The record is dereferenced right away and must not be null. The monster is built here, once
    // per Set, and not on each redraw; it stays null when the pet's type has no data row.
    pet_ = std::move(pet);
    monster_ = pet_->data() ? MonsterGenerator::generatePet(mine().Id(), mine().Name(), pet_.get()) : nullptr;
    InvalidateNow();
}
void PetDescWidget::Set(const PetData& kind) {
    Set(std::make_shared<PetSchema>(0, 0, kind.id));
}

// Without a data row the pet still appears, with no icon or grade and with its custom name alone.
void PetDescWidget::DoInvalidate() {
    if (!pet_) return;
    const PetData* const row = pet_->data();
    // The owner's name is known here just for the player's own pets; for others it stays empty.
    const std::string owner = pet_->teamId == mine().Id() ? mine().Name() : Text();
    show(row ? row->icon : TexturePath(), row ? row->grade : GradeType::None,
         row ? PetDescTool::buildFullName(*pet_, owner)
             : PetDescTool::buildCustomName(pet_->customName, owner),
         PetDescTool::buildStatus(*pet_, pet_->Id == mine().team.selectedPetId));
    GUIHelper::setText(tmp_desc, PetDescTool::buildDesc(monster_));
    GUIHelper::setText(tmp_skilldesc, PetDescTool::buildDesc(monster_));
    GUIHelper::setText(tmp_history, row ? MonsterDescTool::BuildDesc(row->raceType) : "");
    SetStats(Data::PetAbilityTable()->Get(*pet_->type), "pet", *pet_);
}

// --- Vehicles ---

void VehicleDescWidget::Set(std::shared_ptr<const VehicleSchemaBase> vehicle) {
    vehicle_ = std::move(vehicle);
    InvalidateNow();
}
void VehicleDescWidget::Set(const VehicleData& kind) {
    Set(std::make_shared<VehicleSchema>(0, 0, kind.id));
}

// Does nothing until a vehicle is set. A missing data row gives empty texts and a speed of 0, but
// the stats are still looked up by type.
void VehicleDescWidget::DoInvalidate() {
    if (!vehicle_) return;
    const VehicleData* const row = vehicle_->data();
    const std::string& kind = *vehicle_->type;
    show(row ? row->icon : TexturePath(), row ? row->grade : GradeType::None,
         row ? VehicleDescTool::buildName(kind) : "",
         VehicleDescTool::buildStatus(*vehicle_, vehicle_->Id == mine().team.selectedVehicleId));
    GUIHelper::setText(tmp_desc, row ? VehicleDescTool::buildDesc(kind) : "");
    GUIHelper::setText(tmp_history, row ? VehicleDescTool::buildHistory(kind) : "");
    for (Label* const each : {tmp_speed.get(), tmp_speed_desc.get()}) {
        GUIHelper::setFloat(each, row ? row->moveSpeed : 0, 1);
    }
    SetStats(Data::VehicleAbilityTable()->Get(kind), "vehicle", *vehicle_);
}

} // namespace game
