#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

// A letter to another character, by name.
class MailWriteMsgWindow : public WidgetWindow {
public:
    Ref<TextInput> receiver, title, msg;
    Ref<Button> Btn_Send, Btn_Close;

    void OnSend();

    void onCreate() override;
    COMPONENT
};

} // namespace game
