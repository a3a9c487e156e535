#pragma once

#include <functional>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/store/traders/ShopWindow.h"
#include "data/rewards/PriceInfo.h"

namespace game {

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

// Somebody in the field ends the player's marriage or lets him leave his parents.
class FamilyLeaveWindow : public ShopWindow {
public:
    GAME_NESTED_ENUM(FamilyLeaveType, Divorce, FamilyLeave)

    Ref<Button> btn_applyDivorce, btn_applyLeaveFamily, btn_cancel;
    Ref<FamilyLeavePopupWidget> divorcePopupWidget, familyLeavePopupWidget;

    void OpenWidget(FamilyLeaveType type);
    void SelectDivorce() { OpenWidget(FamilyLeaveType::Divorce); }
    void SelectLeaveFamily() { OpenWidget(FamilyLeaveType::FamilyLeave); }
    void ApplyDivorceLeave(); // he has agreed to it
    void ApplyFamilyLeave();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    bool FilterError(const LobbyNpc& seller) const override;

private:
    void showSpouse();
    // Leaves the family, unless the player can no longer pay for it.
    void apply(FamilyLeavePopupWidget& agreed, const PriceInfo& price, uint64_t familyId, bool isDivorce);
};

} // namespace game
