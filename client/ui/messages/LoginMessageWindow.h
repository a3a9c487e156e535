#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// The message box of the login scene, which is there before any text is loaded. The scene keeps it, hidden
// while it asks nothing.
class LoginMessageWindow : public Component {
public:
    using Callback = std::function<void(bool yes)>; // true also for Ok
    using Args = std::vector<FormatArg>;

    Ref<Button> Btn_Ok, Btn_Yes, Btn_No, Btn_Close;
    Ref<Label> txtTitle, txtOk, txtYes, txtNo; // the last three: captions of the buttons
    Ref<Label> msgText;

    void Show(const std::string& key, Callback callback = {}, const Args& msgargs = {});
    void ShowYesNo(const std::string& key, Callback callback, const Args& msgargs = {});
    // An error without a text of its own shows its key, in small print.
    void ShowError(const std::string& key, Callback callback = {}, const Args& msgargs = {});
    void ShowErrorMsg(const std::string& msg, Callback callback = {}); // a ready text

    void OnOk() { answer(true); }
    void OnYes() { answer(true); }
    void OnNo() { answer(false); }

    void onCreate() override;
    COMPONENT

private:
    void show(bool yesNo, const std::string& text, Callback callback);
    void answer(bool yes);

    Callback callback_;
};

} // namespace game
