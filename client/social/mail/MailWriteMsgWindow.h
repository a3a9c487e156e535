#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

// A letter to another character, by name. Who leads a guild also writes to all of it.
class MailWriteMsgWindow : public WidgetWindow {
public:
    Ref<TextInput> receiver, title, msg;
    Ref<TabMenu> Tab_Guild;
    Ref<Button> Btn_Send, Btn_Close;

    void OnSend();

    void onCreate() override;
    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    void setToGuild(bool toGuild);
    void sendToGuild();
    void onSent();
};

} // namespace game
