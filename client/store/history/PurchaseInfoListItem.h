#pragma once

#include <memory>

#include "client/ui/drag/TestClick.h"
#include "client/ui/lists/IView.h"
#include "client/ui/windows/Parts.h"
#include "records/cash/PurchaseInfoSchema.h"

namespace game {

using PaidPurchase = std::shared_ptr<PurchaseInfoSchema>;

// A purchase in the list, with the one thing that can be done about it now.
class PurchaseInfoListItem : public WidgetBase, public IView<PaidPurchase> {
public:
    Ref<Label> storeName, status;
    Ref<Button> Btn_Receive, Btn_Cancel, Btn_Pending, Btn_Repurchase, Btn_RepurchaseConfirm,
        Btn_ErrorUserNotify, Btn_History;
    Ref<Image> iconBG; // in the colour of what there is to do
    Color crBase, crReceive, crCancel, crPending, crRepurchase, crRepurchaseConfirm, crErrorUserNotify;

    void Set(const PaidPurchase& purchase, bool force) override;

    void OnReceive();
    void OnCancel();
    void OnRepurchase();
    void OnRepurchaseConfirm();
    void OnErrorUserNotify();

    void onCreate() override;
    COMPONENT

private:
    void showState();
    void TestRefund();

    PaidPurchase purchase_;
    TestClick testClick_{3, 1};
};

} // namespace game
