#pragma once

#include <functional>
#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Asks how many of a stack: to sell, to store, to feed.
//
//     split->Ask(stack, 1, stack->num, [this](const auto& mat, int32_t count) { store(mat, count); });
class ItemSplitWidget : public ModalWindow {
public:
    using Callback = std::function<void(const std::shared_ptr<MaterialSchema>& mat, int32_t count)>;

    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_ItemDesc, tmp_ItemCount; // its name, how many there are; as the keys they may be absent
    Ref<OptionSlider> countSlider;
    Ref<NumPad> numPad;
    Ref<Button> Btn_Confirm, Btn_Close;

    // From 1 to the maximum. The callback hears of a confirmed count only.
    void Set(const std::shared_ptr<MaterialSchema>& newMat, int32_t defVal, int32_t maxVal, Callback answered);
    void Ask(const std::shared_ptr<MaterialSchema>& newMat, int32_t defVal, int32_t maxVal, Callback answered) {
        Set(newMat, defVal, maxVal, std::move(answered));
        Show(true);
    }
    // As the player does with the count that is shown.
    void Confirm();

    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<MaterialSchema> mat_;
    Callback callback_;
};

} // namespace game
