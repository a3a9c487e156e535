/*
 * Shows a title and a help text in a popup, either through ShowOk or from a button that finds both
 * by category and key. Both buttons of the window just close it.
 */
#include "client/ui/messages/GuideInfoWindow.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"

namespace game {

AUTHORED(GuideInfoWindow, PopupWindow, titleText, msgText, Btn_Ok, Btn_Close)
AUTHORED(GuideInfoBtn, WidgetBase, titleCat, titleKey, bodyCat, bodyKey)

void GuideInfoWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { Destroy(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { Destroy(); });
}

GuideInfoWindow* GuideInfoWindow::ShowOk(const std::string& titleStr, const std::string& bodyStr) {
    GuideInfoWindow* wnd = open("ui/GuideInfoWindow", wnd_);
    if (!wnd) return nullptr;
    wnd->titleText->setText(titleStr);
    wnd->msgText->setText(bodyStr);
    return wnd;
}

void GuideInfoBtn::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnOpen(); });
}

static std::string textOrNone(const std::string& category, const std::string& key) {
    // A missing text becomes an empty one, so the window still opens.
    return LocalStringMgr::hasString(category, key) ? LocalStringMgr::getString(category, key) : "";
}

void GuideInfoBtn::OnOpen() {
    // Only this category looks for a parent that composes the text; without one the body is looked
    // up like the title.
    auto* descriptor = bodyCat == "dungeondesc" ? getParent<IDungeonDescriptor>() : nullptr;
    GuideInfoWindow::ShowOk(textOrNone(titleCat, titleKey),
                            descriptor ? descriptor->Build(bodyKey) : textOrNone(bodyCat, bodyKey));
}

} // namespace game
