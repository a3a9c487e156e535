#pragma once

#include <functional>
#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Asks how many of a stack: to sell, to store, to feed. All windows share one.
//
//     ItemSplitWidget::Ask(stack, 1, stack->num, [=, this](int32_t count) { store(stack->type(), count); });
class ItemSplitWidget : public ModalWindow {
public:
    using Callback = std::function<void(int32_t count)>;

    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_ItemDesc, tmp_ItemCount; // its name, how many there are; as the keys they may be absent
    Ref<OptionSlider> countSlider;
    Ref<NumPad> numPad;
    Ref<Button> Btn_Confirm, Btn_Close;

    // Asks for a count from 1 to the maximum. Only a confirmed one is answered, and no more than the stack
    // has by then.
    static void Ask(const std::shared_ptr<MaterialSchema>& mat, int32_t defVal, int32_t maxVal,
                    Callback answered);
    void Set(const std::shared_ptr<MaterialSchema>& mat, int32_t defVal, int32_t maxVal, Callback answered);
    // Confirms the count that is shown, as the player does.
    void Confirm();

    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<const MaterialSchema> stack_;
    Callback callback_;
};

} // namespace game
