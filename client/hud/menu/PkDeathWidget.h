#pragma once

#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class PkDeathPenaltyData;
class PriceLabel;

// How often other players have killed the character lately, and what follows from that. It is there as long
// as anything does.
class PkDeathWidget : public WidgetBase {
public:
    Ref<Button> Btn_OpenDetail;
    Ref<Label> mainCount;
    Ref<SceneObject> detailObj; // what it opens
    Ref<Label> deathCount, resetRemainTime;
    Ref<Label> pkFieldPenaltyRemainTime; // until he may go again where players fight
    Ref<PriceLabel> resetPrice;
    Ref<Button> Btn_Reset; // forgets all for that price

    void ToggleDesc();
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    static int32_t count();
    static const PkDeathPenaltyData* penalty();
    void showDetails(uint32_t resetAt);
    void OnReset();
    void reset();
};

} // namespace game
