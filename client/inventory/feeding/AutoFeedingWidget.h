#pragma once

#include "client/app/storage/AutoFeedSetting.h"
#include "client/skills/pets/PetBtn.h"
#include "client/ui/windows/DelayedUILoader.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AutoFeedingOptionWidget;

// The pet or vehicle that gets newly found equipment as food. A tap chooses one, another one lets it be.
class AutoFeedingWidget : public WidgetBase {
public:
    Ref<TabMenu> tab_pet, tab_vehicle; // selected when there is one of them
    Ref<PetBtn> pet;
    Ref<VehicleBtn> vehicle;
    Ref<SceneObject> autoFeedOptionPivot; // where players choose; absent where they cannot
    bool controlable = true;              // else it only shows the one

    // Those that the player no longer has are none.
    void Set(const AutoFeedSetting& setting);
    const AutoFeedSetting& GetSetting() const { return setting_; }
    void ClearSelected();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void OnTap(const TabMenu& tab, bool isPet);

    DelayedUILoader<AutoFeedingOptionWidget> optionWidget_{[this] { return autoFeedOptionPivot.get(); },
                                                           "Ui/Windows/AutoFeedingOptionWidget"};
    AutoFeedSetting setting_;
};

} // namespace game
