#pragma once

#include <cstdint>
#include <string_view>

#include "client/ui/drag/TestClick.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ItemIconWidget;
class LabelLocalFormat;
class NumPad;
class PriceWidget;
class StoreData;

// Asks whether to buy an entry of the store: what it is, how many, and for which of its prices. Those who do
// not know the store lead to it, with a const StoreData*.
class StoreConfirmWindow : public ModalWindow {
public:
    Ref<Label> title, tmp_purchase, remainTime;
    Ref<ItemIconWidget> itemIcon;
    Ref<LabelLocalFormat> amount;
    Ref<NumPad> numPad;
    std::vector<Ref<Label>> descLists;
    Ref<LabelLocalFormat> lineAutoDescOverMax; // how many lines there is no room for
    Ref<SceneObject> priceBtns;
    Ref<Button> Btn_Confirm, Btn_Confirm2, Btn_SendGift;
    Ref<PriceWidget> price, price2, priceGift;
    Ref<Button> Btn_UnableIAP; // in place of the price buttons, where nobody takes real money
    Ref<Label> unableIapMsg;
    Ref<Button> Btn_Show_List;         // what it may bring
    Ref<TabMenu> Tab_SkipResultEffect; // many purchases after each other
    Ref<SceneObject> objTxtContract, objJpBtns;
    Ref<Button> Btn_JpLawPurchase, Btn_JpLawTrade, Btn_JpTradeInfo, Btn_JpAgeUpdate;
    Ref<Button> Btn_Close;

    void Show(bool show) override;
    static void Show(const StoreData& data, WidgetWindow* callerWnd); // which is drawn anew with it
    static void CloseWnd();
    static void closeFor(const StoreData& data); // unless it asks about another one

    // Closes it when the entry was bought as often as it may be.
    static void checkContinueBuyAble(std::string_view storeId);

    static bool IsNumPadNeeded(const StoreData& storeData);
    static int32_t CalcBuyableAmount(const StoreData& data); // as often as the character can pay either price

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    static StoreConfirmWindow* opened(); // none while it is closed
    void Set(const StoreData& data);
    void showDescs();
    void showLimit();
    void showArrival();
    void showButtons();
    void DoConfirm(int32_t priceIdx);
    void cheat();

    const StoreData* data_ = nullptr;
    Ref<WidgetWindow> callerWnd_;
    int32_t amount_ = 1;
    TestClick cheatClick_{3, 1};
};

} // namespace game
