#pragma once

#include <cstdint>
#include <memory>

#include "client/store/results/StoreResultMoveAnimation.h"
#include "client/widgets/guards/FullScreenBlockButton.h"
#include "client/widgets/labels/PriceWidget.h"

namespace game {

// Exchanges a pet or vehicle for another one of its grade, a few times, each at a price of its own. Its param
// is the std::shared_ptr<PetSchema> or VehicleSchema.
class RebuyWindow : public ModalWindow {
public:
    Ref<StoreResultItem> item; // the one that he has now
    Ref<StoreResultMoveAnimation> animationStoreResultItem;
    Ref<FullScreenBlockButton> fullScreenBlockButton;
    Ref<Button> Btn_Rebuy, Btn_Close;
    Ref<PriceWidget> RebuyPrice;
    Ref<Label> rebuyDesc, warning; // how often that goes, and how often still

    void OnRebuy();

    void OpenCard();

    void OnPostShow() override;
    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    StoreResultElem elem_;
    int32_t rebuyCount_ = 1; // the next exchange
};

} // namespace game
