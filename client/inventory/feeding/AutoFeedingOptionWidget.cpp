/*
 * Lets the player choose one pet or one vehicle and two equipment switches, and hands the result
 * to a callback as an AutoFeedSetting. Init comes first: it stores the callback, fixes which half
 * is shown and looks up the present choice. A tap on a tile changes the selected pointer and
 * invalidates, so that the drawing code reads everything anew from the members. The switches have
 * no members of their own; OnConfirm reads them from the tabs.
 */
#include "client/inventory/feeding/AutoFeedingOptionWidget.h"

#include "client/texts/PetDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(AutoFeedingOptionWidget, WidgetBase, within(petSelect, pet, petName, rows<PetBtn>(petGrid)),
         within(vehicleSelect, vehicle, vehicleName, rows<VehicleBtn>(vehicleGrid)), level,
         within(expObj, expGauge, expLabel), tab_strengthen, tab_unidentified, Btn_Confirm)

using EngineHelper::setActive;

void AutoFeedingOptionWidget::onCreate() {
    onClick(Btn_Confirm, [this] { OnConfirm(); });
}

void AutoFeedingOptionWidget::Init(bool isPet, const AutoFeedSetting& setting, Callback callback) {
    callback_ = std::move(callback);
    isPetSelecting_ = isPet;
    // The half that is not shown is cleared, so a confirmed setting cannot name both a pet and a
    // vehicle, even if the given one did.
    selectedPet_ = isPet ? mine().findPet(setting.petId) : nullptr;
    selectedVehicle_ = isPet ? nullptr : mine().findVehicle(setting.vehicleId);
    tab_strengthen->setSelected(setting.strengthen);
    tab_unidentified->setSelected(setting.tier);
    DoInvalidate();
}

void AutoFeedingOptionWidget::DoInvalidate() {
    // setActive returns the state that it sets, so a hidden half is not filled.
    if (setActive(petSelect, isPetSelecting_)) showPets();
    if (setActive(vehicleSelect, !isPetSelecting_)) showVehicles();
}

void AutoFeedingOptionWidget::showPets() {
    if (setActive(pet, selectedPet_ != nullptr)) pet->Set(selectedPet_, true);
    petName->setText(selectedPet_ ? PetDescTool::buildName(*selectedPet_->type) : textOf("autofeed", "none"));
    petGrid->SetData<PetBtn>(mine().petList, [this](const std::shared_ptr<PetSchema>& each, PetBtn& tile) {
        // Compares pointers, not ids: the mark needs the very object that the list holds.
        tile.SetSelected(each == selectedPet_);
        tile.callback = [this](const std::shared_ptr<PetSchema>& tapped) {
            selectedPet_ = tapped;
            // Drawing again moves the mark from the old tile to the tapped one.
            Invalidate();
        };
    });
    showGrowth("pet", selectedPet_.get());
}

void AutoFeedingOptionWidget::showVehicles() {
    if (setActive(vehicle, selectedVehicle_ != nullptr)) vehicle->Set(selectedVehicle_, true);
    vehicleName->setText(selectedVehicle_ ? VehicleDescTool::buildName(*selectedVehicle_->type)
                                          : textOf("autofeed", "none"));
    vehicleGrid->SetData<VehicleBtn>(
        mine().vehicleList, [this](const std::shared_ptr<VehicleSchema>& each, VehicleBtn& tile) {
            tile.SetSelected(each == selectedVehicle_);
            tile.callback = [this](const std::shared_ptr<VehicleSchema>& tapped) {
                selectedVehicle_ = tapped;
                Invalidate();
            };
        });
    showGrowth("vehicle", selectedVehicle_.get());
}

void AutoFeedingOptionWidget::showGrowth(const char* curve, const IRebuyable* chosen) {
    // The level label lies outside expObj and has to be switched by itself.
    setActive(level, chosen);
    if (!setActive(expObj, chosen)) {
        level->setText("");
        // Has to leave here, as chosen is null and is dereferenced below.
        return GUIHelper::setValue(expGauge, 0);
    }
    GUIHelper::setLevel(level, chosen->level);
    GUIHelper::SetExp(curve, GradeType::None, chosen->exp, expLabel, expGauge);
}

void AutoFeedingOptionWidget::OnConfirm() {
    // An id of 0 stands for none: with pet 7 chosen the setting has petId 7 and vehicleId 0.
    const AutoFeedSetting chosen{.petId = selectedPet_ ? selectedPet_->Id : 0,
                                 .vehicleId = selectedVehicle_ ? selectedVehicle_->Id : 0,
                                 .strengthen = tab_strengthen->selected(),
                                 .tier = tab_unidentified->selected()};
    // Tested because calling an empty std::function throws.
    if (callback_) callback_(chosen);
    Close();
}

} // namespace game
