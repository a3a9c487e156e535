#pragma once

#include <functional>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/rewards/PriceInfo.h"

namespace game {

class Dialog;
class LobbyNpc;

// What the player has to agree to, and pay, before he leaves his family.
class FamilyLeavePopupWidget : public WidgetBase {
public:
    Ref<Label> title_msg;
    std::vector<Ref<Toggle>> lines;
    Ref<ItemIconWidget> pointIcon;
    Ref<Button> btn_apply, btn_cancel;

    void open(const PriceInfo& price); // with no note ticked
    bool AllChecked() const;

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    PriceInfo price_;
};

// Somebody in the field, whose id is the parameter, ends the player's marriage or lets him leave his parents.
// It closes when he walks away.
class FamilyLeaveWindow : public WidgetWindow {
public:
    GAME_NESTED_ENUM(FamilyLeaveType, Divorce, FamilyLeave)

    Ref<Dialog> dialog; // what he says
    Ref<Button> btn_applyDivorce, btn_applyLeaveFamily, btn_cancel;
    Ref<FamilyLeavePopupWidget> divorcePopupWidget, familyLeavePopupWidget;

    void OpenWidget(FamilyLeaveType type);

    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void findSeller();
    bool isNear() const;
    void showSpouse();
    void apply(FamilyLeaveType type);

    Ref<LobbyNpc> seller_; // none: it closes
};

} // namespace game
