#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

// The notices of the player's guild, and how others join it: in short, over the guild's home.
class GuildInfoChangeWidget : public ModalWindow {
public:
    Ref<TextInput> notice, chatNotice;
    Ref<Dropdown> joinTypeDrop;
    Ref<Button> Btn_Confirm, Btn_Close;

    void OnConfirm();

    void Show(bool show) override; // with what the guild has now
    void onCreate() override;
    COMPONENT
};

} // namespace game
