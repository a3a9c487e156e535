#pragma once

#include <memory>

#include "client/widgets/popups/IGetItemInfo.h"
#include "client/widgets/popups/PopUpBase.h"
#include "engine/ui/Button.h"

namespace game {

class ItemIconWidget;

// One thing that the character got. GetItemPopupController shows them one above the other.
class GetItemPopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds; a conversation does not count
    Ref<ItemIconWidget> icon;
    Ref<Button> Btn_EquipNow;
    Ref<Label> tmp_desc; // with a place for the name

    void Show(std::shared_ptr<IGetItemInfo> item);

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void layOut();

    std::shared_ptr<IGetItemInfo> item_;
};

} // namespace game
