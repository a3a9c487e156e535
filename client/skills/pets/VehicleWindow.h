#pragma once

#include "client/skills/pets/CompanionWindow.h"
#include "client/skills/pets/PetDescPanel.h"

namespace game {

// What the player can ride.
class VehicleWindow : public CompanionWindow<VehicleSchema> {
public:
    Ref<VehicleDescPanel> desc;

    bool Close() override; // with a sale
    void onEnable() override;
    COMPONENT

private:
    CompanionDescPanel<VehicleSchema>& panel() const override { return *desc; }
};

} // namespace game
