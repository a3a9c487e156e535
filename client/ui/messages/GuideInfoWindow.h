#pragma once

#include <string>

#include "client/ui/messages/PopupWindow.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Shows a help text.
class GuideInfoWindow : public PopupWindow {
public:
    Ref<Label> titleText, msgText;
    Ref<Button> Btn_Ok, Btn_Close;

    static GuideInfoWindow* ShowOk(const std::string& titleStr, const std::string& bodyStr);

    void onCreate() override;
    COMPONENT

private:
    inline static Ref<GuideInfoWindow> wnd_;
};

// The button that opens it, with texts by category and key.
class GuideInfoBtn : public WidgetBase {
public:
    // Composes the help from what is going on. A window has it for the buttons below it whose bodyCat is
    // "dungeondesc".
    class IDungeonDescriptor {
    public:
        virtual std::string Build(const std::string& key) = 0;

    protected:
        ~IDungeonDescriptor() = default;
    };

    std::string titleCat, titleKey, bodyCat, bodyKey;

    void OnOpen();
    void onCreate() override;
    COMPONENT
};

} // namespace game
