/*
 * Handles the finger on an icon. A press stores the key of what is shown, and the tap goes on when
 * that key is still the same, first to the window's callback or else to the tooltip. A hold goes
 * to the hold handler if there is one, or else to the tooltip unless a drag or a forbidden look
 * stops it.
 */
#include "client/hud/MainUI.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/inventory/ItemCheats.h"

namespace game {

static ItemTooltip* tooltip() {
    return MainUI::instance ? MainUI::instance->itemTooltip.Get(true) : nullptr;
}

void ItemIconWidget::OnTab() {
    // Taking the press out makes it count for one tap. A tap without a stored press is let
    // through.
    const auto pressed = std::exchange(pressed_, std::nullopt);
    if (pressed && pressed != key()) return; // the bag has changed under the finger
    if (!clickable || showsNothing()) return;
    // The copy keeps the running function alive when the callback replaces itself on the icon.
    if (const auto call = callback) { // which may set another one
        call(*this);
    } else if (ItemTooltip* const details = tooltip()) {
        details->Show(*this);
    }
    // The callback may have destroyed the icon, so alive() has to come before any member is
    // touched.
    if (alive() && Session::IsManager() && cheatClick_.click()) cheat();
}

// Gives a tester more of the shown item.
void ItemIconWidget::cheat() {
    const ItemData* const data = Data::GetItemData(shown_.itemType);
    if (!data) return;
    NetMsg::CheatItem request;
    request.type = data->id;
    request.count = data->isStackable() ? 50 : 1;
    ask(this, request);
}

void ItemIconWidget::OnHold() {
    // Pets, vehicles and points leave no item type, so a hold on them ends here, before any
    // handler.
    if (!clickable || shown_.itemType == ItemType::None) return;
    if (IHoldEventHandler* const handler = holdEventHandler_.get()) return handler->OnHold(*this);
    const auto* const drag = object()->get<DragHandler>();
    if (drag && drag->drags()) return;
    if (!allowCheckStat_) return Toast::ShowMsg(Toast::Key("not.allowCheckStat"));
    if (ItemTooltip* const details = tooltip()) details->Show(*this);
}
void ItemIconWidget::OnRelease() {
    IHoldEventHandler* const handler = holdEventHandler_.get();
    if (clickable && handler) handler->OnRelease(*this);
}

void ItemIconWidget::SetDisableHoldEvent() {
    class EmptyHoldEvent : public IHoldEventHandler {
        void OnHold(ItemIconWidget&) override {}
        void OnRelease(ItemIconWidget&) override {}
    };
    // The handler has no state, so one does for all icons. It must not be null, or OnHold would go
    // on to the tooltip.
    static const auto nothing = std::make_shared<EmptyHoldEvent>();
    SetHoldEventHandler(nothing);
}

void ItemIconWidget::SetDraggable(ScrollView* scrollRect, Rect* dragPivotRect) {
    if (!dragHandler) return;
    dragHandler->Init(scrollRect, dragPivotRect, 0.6f, 1, [](SceneObject& dragged) {
        const auto* const widget = dragged.get<ItemIconWidget>();
        return widget ? static_cast<int32_t>(widget->itemType()) : 0;
    });
}

void ItemIconWidget::onDisable() {
    EngineHelper::setActive(expiredAlert, false);
}

} // namespace game
