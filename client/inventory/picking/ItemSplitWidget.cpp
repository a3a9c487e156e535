/*
 * Lets the player pick a number from a stack in one shared window. Ask opens it and Set fills it;
 * the slider holds the number, and the number pad writes into it. Confirm is the one place that
 * calls the callback, so Btn_Close gives no answer.
 */
#include "client/inventory/picking/ItemSplitWidget.h"

#include "client/texts/ItemDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(ItemSplitWidget, ModalWindow, icon, tmp_ItemDesc, optional(tmp_ItemCount), countSlider,
         optional(numPad), Btn_Confirm, Btn_Close)

void ItemSplitWidget::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { Confirm(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { Close(); });
    object()->add<EnterKey>()->buttons = {Btn_Confirm};
}

void ItemSplitWidget::Ask(const std::shared_ptr<MaterialSchema>& mat, int32_t defVal, int32_t maxVal,
                          Callback answered) {
    auto* const window = WindowManager::open<ItemSplitWidget>();
    if (window) window->Set(mat, defVal, maxVal, std::move(answered));
}

void ItemSplitWidget::Set(const std::shared_ptr<MaterialSchema>& mat, int32_t defVal, int32_t maxVal,
                          Callback answered) {
    stack_ = mat;
    callback_ = std::move(answered);
    const ItemType type{mat->type()};
    icon->clickable = false;
    icon->Set(type, true);
    GUIHelper::setText(tmp_ItemDesc, ItemDescTool::BuildName(type, true));
    GUIHelper::setInt(tmp_ItemCount, maxVal);
    countSlider->step = 1;
    // A maximum of 0 gives the range 0 to 0 instead of one that starts above its end.
    countSlider->setRange(std::min(1, maxVal), maxVal);
    countSlider->setValue(defVal);
    if (numPad) numPad->Show([this](int64_t val) { countSlider->setValue(val); }, nullptr, maxVal, maxVal);
}

// Takes nothing from a stack that has been used up meanwhile.
void ItemSplitWidget::Confirm() {
    // Emptied before the call, so one question gets at most one answer even if Confirm runs twice.
    const auto answered = std::exchange(callback_, nullptr);
    const int32_t left = stack_ ? stack_->num : 0;
    // With 8 on the slider and 5 left in the stack, 5 are answered.
    const int32_t count = std::min(static_cast<int32_t>(countSlider->value()), left);
    if (answered && count > 0) answered(count);
    Close();
}

} // namespace game
