#pragma once

#include <string>

#include "client/ui/messages/PopupWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Shows a long text: terms, licences.
class OpenTextWindow : public PopupWindow {
public:
    Ref<Label> titleText, msgText;
    Ref<Button> Btn_Ok, Btn_Close;

    // A file of the data folder "etclist", with its extension. A missing one is an empty text.
    static OpenTextWindow* OpenTextFile(const std::string& title, const std::string& fileName);
    static OpenTextWindow* OpenText(const std::string& title, const std::string& text);

    static bool isOpenTextWindowActive() { return wnd_ && wnd_->isActive(); }
    static OpenTextWindow* GetOpenTextWindow() { return wnd_; } // or none
    static OpenTextWindow* GetActiveOpenTextWindow() { return wnd_; }
    static void CloseWnd() { dismiss(wnd_); }

    void OnOk() { Destroy(); }
    void onCreate() override;
    COMPONENT

private:
    inline static Ref<OpenTextWindow> wnd_;
};

} // namespace game
