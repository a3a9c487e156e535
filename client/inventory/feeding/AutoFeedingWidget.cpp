/*
 * Shows the pet or vehicle that is set for automatic feeding and turns taps into changes of that
 * setting. A tap on a selected side clears both ids; otherwise the option widget opens, and what
 * it confirms comes back through Set and goes to ClientSaveData. Only ids are kept, and
 * DoInvalidate looks up their objects at each drawing, so one that has left the team vanishes from
 * view.
 */
#include "client/inventory/feeding/AutoFeedingWidget.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/inventory/feeding/AutoFeedingOptionWidget.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(AutoFeedingWidget, WidgetBase, tab_pet, tab_vehicle, pet, vehicle, optional(autoFeedOptionPivot),
         controlable)

void AutoFeedingWidget::onCreate() {
    const auto choosePet = [this](const auto&) { OnTap(*tab_pet, true); };
    const auto chooseVehicle = [this](const auto&) { OnTap(*tab_vehicle, false); };
    tab_pet->callback = choosePet;
    pet->callback = choosePet;
    tab_vehicle->callback = chooseVehicle;
    vehicle->callback = chooseVehicle;
}

void AutoFeedingWidget::Set(const AutoFeedSetting& setting) {
    setting_ = setting;
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team both ids become 0, while strengthen and tier stay as given.
    if (!team || !team->findPet(setting.petId)) setting_.petId = 0;
    if (!team || !team->findVehicle(setting.vehicleId)) setting_.vehicleId = 0;
    DoInvalidate();
}

void AutoFeedingWidget::ClearSelected() {
    setting_.petId = setting_.vehicleId = 0;
    DoInvalidate();
}

void AutoFeedingWidget::DoInvalidate() {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto chosenPet = team ? team->findPet(setting_.petId) : nullptr;
    const auto chosenVehicle = team ? team->findVehicle(setting_.vehicleId) : nullptr;
    // Where nothing can be changed, a tab without a choice is hidden, as it would have nothing to
    // show.
    EngineHelper::setActive(tab_pet, controlable || chosenPet);
    EngineHelper::setActive(tab_vehicle, controlable || chosenVehicle);
    // OnTap reads this state to decide between clearing and choosing, so it has to match the ids.
    tab_pet->setSelected(chosenPet != nullptr);
    tab_vehicle->setSelected(chosenVehicle != nullptr);
    if (EngineHelper::setActive(pet, chosenPet != nullptr)) pet->Set(chosenPet, true);
    if (EngineHelper::setActive(vehicle, chosenVehicle != nullptr)) vehicle->Set(chosenVehicle, true);
}

void AutoFeedingWidget::OnTap(const TabMenu& tab, bool isPet) {
    if (!controlable) return;
    if (tab.selected()) return ClearSelected();
    AutoFeedingOptionWidget* const picker = optionWidget_.Get(true);
    if (!picker) return;
    // The picker starts from the saved setting, not from setting_. The callback holds a Ref and
    // tests it, because this widget may be gone when the player confirms; the choice is saved even
    // then.
    picker->Init(isPet, ClientSaveData::AutoFeed.get(), [self = Ref(this)](const AutoFeedSetting& chosen) {
        if (self) self->Set(chosen);
        ClientSaveData::AutoFeed.set(chosen);
    });
    Modal::instance()->Show(*picker->object(), object(), {}, true);
}

} // namespace game
