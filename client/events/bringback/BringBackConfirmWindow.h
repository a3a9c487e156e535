#pragma once

#include <functional>

#include "client/events/bringback/BringBackElem.h"
#include "client/ui/windows/Parts.h"

namespace game {

class BringBackEventHandler;

// Shows one destroyed thing in detail and gives it back.
class BringBackConfirmWindow : public WidgetWindow {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> label, destroyedTime;
    Ref<ItemAbilityWidget> itemAbility;
    Ref<Label> remainCount;
    Ref<Button> Btn_Confirm;

    std::function<void()> onBringBack; // the player has it again, or may have

    void Set(std::weak_ptr<BringBackEventHandler> eventHandler, BringBackElem elem);

    void OnConfirm();

    bool closeOthers() const override { return false; }
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::weak_ptr<BringBackEventHandler> eventHandler_;
    BringBackElem elem_;
};

} // namespace game
