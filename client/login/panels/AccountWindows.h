#pragma once

#include <functional>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

// Windows for accounts that players know by a name and a password. Each is gone once it has answered.
namespace game {

class AccountConfirmWindow : public Component {
public:
    using Callback = std::function<void(bool yes)>;

    Ref<Label> tmp_labelId, tmp_labelPw; // dots in place of the password
    Ref<Button> Btn_Ok, Btn_Cancel;

    void ShowWindow(const std::string& id, const std::string& pw, Callback cb);

    void onCreate() override;
    COMPONENT

private:
    void Close(bool yes);

    Callback resultCallback_;
};

class LoginAccountWindow : public Component {
public:
    using Callback = std::function<void(bool cancelled)>;

    Ref<Label> tmp_labelId, tmp_labelPw;
    Ref<Button> Btn_Cancel;

    static void Show(Callback callback);

    void onCreate() override;
    COMPONENT

private:
    Callback resultCallback_;
};

class FacebookLoginWindow : public Component {
public:
    Ref<Button> Btn_Close;

    static void Show(std::function<void()> callback);

    void onCreate() override;
    COMPONENT

private:
    std::function<void()> callback_;
};

} // namespace game
