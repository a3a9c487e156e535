/*
 * Declares the two detail panels, one for pets and one for vehicles, on a common base template.
 * Both override Set to fill their own description widget as well; the pet panel adds renaming and
 * a condition for equipping.
 */
#pragma once

#include <string>

#include "client/skills/pets/CompanionDescPanel.h"
#include "client/skills/pets/PetDescWidget.h"
#include "client/widgets/input/InputBoxWidget.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

class PetDescPanel : public CompanionDescPanel<PetSchema> {
public:
    Ref<PetDescWidget> desc;
    Ref<Button> Btn_rename;
    Ref<Label> tmp_petrenameCount; // the tickets for that
    Ref<InputBoxWidget> nameChangeWidget;

    void Set(const std::shared_ptr<PetSchema>& pet) override;
    void OnRename();

    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    ButtonHandler::Checkers equipCheckers() const override;
    // Needs no pet, since it depends on the ticket and the store alone.
    static void offerTickets();
    void rename(const std::shared_ptr<PetSchema>& pet, const std::string& name);
};

class VehicleDescPanel : public CompanionDescPanel<VehicleSchema> {
public:
    Ref<VehicleDescWidget> desc;

    void Set(const std::shared_ptr<VehicleSchema>& vehicle) override;
    COMPONENT
};

} // namespace game
