#pragma once

#include "client/guild/manage/GuildOption.h"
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
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    GuildOption<std::string> notice_, chatNotice_;
    GuildOption<int32_t> joinType_;
};

} // namespace game
