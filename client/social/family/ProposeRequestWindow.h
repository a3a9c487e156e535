#pragma once

#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Parts.h"

namespace game {

class MaterialSchema;

// What the player has to agree to before he proposes.
class ConfirmProposeWidget : public WidgetBase {
public:
    Ref<Label> title_msg, role_msg;
    std::vector<Ref<Toggle>> lines;
    Ref<Button> btn_yes, btn_no;
    Ref<ItemIconWidget> pointIcon, itemIcon;

    int32_t SelectedCnt() const; // notes that are ticked
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

// The player proposes marriage: he chooses one of his wedding rings, and whether he will be the mother or the
// father. `FamilyOffers::propose` opens it.
class ProposeRequestWindow : public WidgetWindow, public SmartGrid::IEmptyChecker {
public:
    using Ring = std::shared_ptr<MaterialSchema>;

    Ref<Label> tmp_target;
    Ref<SmartGrid> grid; // of ItemIconWidget
    Ref<TabMenu> Tab_SortDesc;
    Ref<ItemIconWidget> ringIcon; // the chosen one; a tap gives it back
    Ref<Dropdown> dropdownRole;
    Ref<Label> txt_weddingring_buff_val, txt_spouse_buff_val;
    Ref<PriceLabel> price;
    Ref<Button> sellBtn;
    Ref<ConfirmProposeWidget> confirmProposeWidget;

    void Set(uint64_t teamId, const Text& teamName); // to whom

    void Show(bool show) override; // no ring is chosen at first
    void DoInvalidate() override;
    void onCreate() override;
    bool shouldBeOnCloseBtnList() const override { return true; }
    bool isEmpty() override { return rings().empty(); } // the chosen one is his, too
    COMPONENT

private:
    std::vector<Ring> rings() const;
    void choose(int32_t ring);
    void showChosen();
    bool canPay() const; // a toast says what he lacks
    void tryToPropose();
    void propose();

    uint64_t targetTeamId_ = 0;
    Text targetName_;
    int32_t chosen_ = 0; // the ring's item type, 0 for none
};

} // namespace game
