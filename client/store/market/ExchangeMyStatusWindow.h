#pragma once

#include <memory>
#include <vector>

#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/store/market/ExchangeRegisterWidget.h"
#include "client/store/market/ExchangeSchemaWidgetList_MyStatus.h"

namespace game {

// What the player sells: his offers, and his bag to choose more from.
class ExchangeMyStatusWindow : public WidgetBase,
                               public ItemSelectWidget::Handler<ItemSchema>,
                               public ItemSelectWidget::Handler<MaterialSchema> {
public:
    using Row = std::shared_ptr<ExchangeSchema>;

    // What a run that collects all offers has brought.
    struct CleanResult {
        int32_t totalPrice = 0, totalfee = 0, totalcrystal = 0;
        int32_t workCountDone = 0, errorCount = 0; // offers
    };

    Ref<Label> accumEarned; // in all his life
    Ref<ExchangeSchemaWidgetList_MyStatus> list;
    Ref<ItemSelectWidget> itemSelect;
    Ref<ExchangeRegisterWidget> registerWidget;
    Ref<Button> Btn_WithdrawAll; // may be absent
    Ref<SceneObject> objWithdrawAll;
    Ref<Label> textWithdrawAll; // in the former

    void RefreshMyStatus() { list->GetFirstPage(); }
    void ShowRegister(const std::shared_ptr<IBelongItem>& goods);
    bool registering() const { return registerWidget->isActive(); }
    void stopRegistering() { registerWidget->Close(); }

    bool HasListToClean() const { return !list->GetListToClean().empty(); }
    void OnWithdrawAll();

    void OnNotifyState(const NetMsg::Exchange_NotifyState&) { RefreshMyStatus(); }
    Routine processWithdraw(std::vector<Row> work); // one after the other, then it tells the sums
    Routine DoCleanWithdraw(Row offer, std::shared_ptr<CleanResult> result);
    Routine DoCleanReclaimCanceled(Row offer, std::shared_ptr<CleanResult> result);

    int32_t filter(const ItemSchema& item) override;
    int32_t filter(const MaterialSchema& stack) override;
    void onSelected(const std::shared_ptr<ItemSchema>& item) override;
    void onSelected(const std::shared_ptr<MaterialSchema>& stack) override;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    Running collecting_;
};

} // namespace game
