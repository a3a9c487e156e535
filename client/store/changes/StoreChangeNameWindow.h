#pragma once

#include "client/ui/windows/Parts.h"
#include "client/widgets/labels/PriceWidget.h"

namespace game {

class StoreData;

// Sells the character a new name. The parameter is the store's entry, a const StoreData*.
class StoreChangeNameWindow : public WidgetWindow {
public:
    Ref<TextInput> inputName;
    Ref<Button> Btn_Confirm, Btn_Confirm2; // for either price
    Ref<PriceWidget> price, price2;

    void DoConfirm(int32_t priceIdx);

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; } // the back key leads to the store behind it
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const StoreData& data() const { return *getParam<const StoreData*>(); }
    bool isAllowed(const std::string& name);
};

} // namespace game
