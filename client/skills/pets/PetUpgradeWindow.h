#pragma once

#include <memory>
#include <string>

#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/skills/pets/PetBtn.h"
#include "client/ui/windows/Parts.h"

namespace game {

class PetData;

// A window that spends things of the bag on a pet. Who derives from it says what, and chooses the pet.
class PetUpgradeWindow : public WidgetWindow {
public:
    std::string effLoopPath, effFailPath, effSuccessPath; // effects for the time of the work and for its end
    Ref<PetBtn> icon;
    Ref<ItemSelectWidget> select; // stands beside the window, and is shown with it
    Ref<Button> btn;
    Ref<Label> tmp_price;

    const std::shared_ptr<PetSchema>& mainPet() const { return mainPet_; } // null for none
    const PetData* mainPetData() const;

    virtual bool upgradable() const = 0;
    virtual void OnBtn() = 0; // the work
    virtual void Clear() { mainPet_ = nullptr; }

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    std::shared_ptr<PetSchema> mainPet_;
};

} // namespace game
