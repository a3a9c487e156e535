#pragma once

#include <functional>
#include <memory>

#include "client/app/storage/AutoFeedSetting.h"
#include "client/skills/pets/PetBtn.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Chooses a pet or a vehicle to feed, and which equipment it gets.
class AutoFeedingOptionWidget : public WidgetBase {
public:
    // What is chosen. Parts for pets are hidden while a vehicle is chosen, and the other way round.
    Ref<SceneObject> petSelect, vehicleSelect;
    Ref<PetBtn> pet;
    Ref<VehicleBtn> vehicle;
    Ref<Label> petName, vehicleName, level;
    Ref<SceneObject> expObj;
    Ref<Slider> expGauge;
    Ref<Label> expLabel;
    Ref<SmartGrid> petGrid, vehicleGrid;
    Ref<TabMenu> tab_strengthen;   // strengthened equipment too
    Ref<TabMenu> tab_unidentified; // equipment with a tier too
    Ref<Button> Btn_Confirm;

    using Callback = std::function<void(const AutoFeedSetting& chosen)>;
    // Begins with a setting. One with a pet never has a vehicle.
    void Init(bool isPet, const AutoFeedSetting& setting, Callback callback);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showPets();
    void showVehicles();
    void showGrowth(const char* curve, const IRebuyable* chosen);
    void OnConfirm();

    bool isPetSelecting_ = true;
    std::shared_ptr<PetSchema> selectedPet_;
    std::shared_ptr<VehicleSchema> selectedVehicle_;
    Callback callback_;
};

} // namespace game
