#pragma once

#include <functional>
#include <string>

#include "client/ui/windows/Parts.h"

namespace game {

// Changes one of the player's lines. Whatever closes it keeps what he has written. A tap beside its parts
// says the line as it was before.
class MacroChatEditor : public WidgetBase {
public:
    Ref<TextInput> InputField;
    Ref<Button> Btn_Confirm, Btn_Delete;

    void Set(const std::string& msg, std::function<void(const std::string& msg)> onChange,
             std::function<void()> onDelete);
    void Hide() { object()->setActive(false); }

    void onCreate() override;
    void onDisable() override;
    COMPONENT

private:
    void OnConfirm(); // deletes the line when nothing is left of it
    void onEditComplete();
    void OnDelete();
    void OnSend() const;

    std::string msg_;                                  // as it was
    std::function<void(const std::string&)> onChange_; // none once it was called
    std::function<void()> onDelete_;
};

} // namespace game
