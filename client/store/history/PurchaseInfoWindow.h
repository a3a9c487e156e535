#pragma once

#include <memory>

#include "client/store/history/PurchaseInfoListItem.h"
#include "client/ui/windows/Parts.h"

namespace game {

// What the account has bought for real money, with all that is left to do: to receive it, to give it up, to
// pay again for what was taken back. Players get here from the menu, and before the game from the choice of
// characters, where nothing can be received.
class PurchaseInfoWindow : public ModalWindow {
public:
    Ref<TabMenu> tabReceiveOnly; // only those that wait for the player
    Ref<SmartGrid> purchaseGrid;
    Ref<Label> nothing; // there are none, or only refunded ones, which the whole list has
    Ref<Button> Btn_ReceiveAll, Btn_Close;
    Ref<SceneObject> objReceiveAllProgress;
    Ref<Label> txtProgress;           // in objReceiveAllProgress
    Ref<Button> Btn_CancelReceiveAll; // there, too
    Ref<SceneObject> history;         // one purchase in detail, until it is tapped
    Ref<Label> historyName, historyDesc, historyTimes;

    static void ShowWnd(bool fromSelectWindow);
    static void showProcessing(bool show); // a server is asked about a purchase

    void ShowHistory(const PaidPurchase& purchase);
    void OnReceiveAll();
    void OnCancelReceiveAll() { receiveAllWork_ = false; } // after the one that is under way

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    void showHistory();
    Routine progressReceiveAll(std::vector<PaidPurchase> list);

    PaidPurchase historyItem_; // none while that is hidden
    bool receiveAllWork_ = false;
    Running receiving_;
};

} // namespace game
