#pragma once

#include <memory>
#include <vector>

#include "client/hud/popups/items/GotThing.h"
#include "client/widgets/popups/PopUpBase.h"
#include "engine/ui/Button.h"

namespace game {

class ItemIconWidget;

// The character has something better than what he uses: a tap and he uses it.
class AlertEquipItemPopup : public PopUpBase {
public:
    Ref<ItemIconWidget> itemIconWidget;
    Ref<Button> btnEquip, btnClose;
    Ref<Label> tmpItemName;

    void SetEquipItemPopUp(std::shared_ptr<GotThing> item);
    const std::shared_ptr<GotThing>& Item() const { return item_; } // none before the first one

    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<GotThing> item_;
};

// All these offers that are shown now, the newest first.
class EquipItemAlerts : public Component {
public:
    Ref<AlertEquipItemPopup> objAlertEquipItem; // they are copies of it

    // Nothing when one is there for that slot that is as good.
    void AddEquipItemPopup(const std::shared_ptr<GotThing>& item);
    void CheckEquipItemPopup(); // those whose thing is gone, or no longer better, close

    void onCreate() override;
    COMPONENT

private:
    AlertEquipItemPopup& GetAvailableItemPopup();

    std::vector<Ref<AlertEquipItemPopup>> equipItemPopupList_;
};

} // namespace game
