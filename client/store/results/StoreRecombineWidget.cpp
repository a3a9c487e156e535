/*
 * Shows grade and remaining count of whatever IRecombineWidget it was given, and passes a tap on
 * to it. The slot is read again at the tap, and an empty one makes the tap do nothing.
 */
#include "client/store/results/StoreRecombineWidget.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(StoreRecombineWidget, Component, grade, remainCount, Btn_Confirm)

void StoreRecombineWidget::onCreate() {
    onClick(Btn_Confirm, [this] {
        if (auto* const widget = recombineWidget_.get()) widget->DoRecombine();
    });
}

void StoreRecombineWidget::Set(ProviderSlot<IRecombineWidget> widget) {
    recombineWidget_ = std::move(widget);
    const auto* const shown = recombineWidget_.get();
    // With an empty slot the labels and the button keep their former state.
    if (!shown) return;
    const int32_t count = shown->GetCombineableCount();
    grade->Set(shown->GetGrade(), false);
    GUIHelper::setFormat(remainCount, count);
    GUIHelper::SetInteractable(Btn_Confirm, count > 0);
}

} // namespace game
