#pragma once

#include <any>
#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

// An item or a stack in detail. Whoever shows things has one of his own, as a part of his window:
//
//     details->onClosed = [this] { Invalidate(); };
//     details->ShowRow(item); // the row itself, no copy
//
// In a list the row that is open is marked: `icon.SetSelected(item == ItemDetailWindow::selectedBelong())`.
class ItemDetailWindow : public WidgetWindow {
public:
    using Row = std::shared_ptr<IBelongItem>;

    Ref<ItemIconWidget> icon;
    Ref<ItemGradeWidget> grade;
    Ref<Label> tmp_name, tmp_type, tmp_level, tmp_equiplevel, tmp_desc;
    Ref<ItemAbilityWidget> ability;
    Ref<Button> Btn_Close;
    bool showGrade = true;

    // What its owner sets before he shows it.
    std::vector<std::any> extraParams; // first the slot where it is put on, if not in the item's own
    std::function<void(const Row&row)> onSellCallback, onTransferCallback;

    // Its param is a Row.
    void ShowRow(const Row& row) {
        param = row;
        Show(true);
    }
    Row GetSelected() const { return getParam<Row>(); } // also while it is hidden
    const Row& showingBelong() const { return row_; }
    static Row selectedBelong(); // of the window that is open, or null

    bool closeOthers() const override { return false; }
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    inline static Ref<ItemDetailWindow> showingInstance;
    Row row_;
};

} // namespace game
