/*
 * Fills a popup with a title and a long text, given directly or loaded from a file; both of its
 * buttons just destroy it.
 */
#include "client/ui/messages/OpenTextWindow.h"

#include "client/ui/helpers/GUIHelper.h"
#include "core/tools/FileSystemDataProvider.h"

namespace game {

AUTHORED(OpenTextWindow, PopupWindow, titleText, msgText, Btn_Ok, Btn_Close)

void OpenTextWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { OnOk(); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { OnOk(); });
}

OpenTextWindow* OpenTextWindow::OpenTextFile(const std::string& title, const std::string& fileName) {
    return OpenText(title, FileSystemDataProvider::loadCSV("cab_etclist", fileName));
}

OpenTextWindow* OpenTextWindow::OpenText(const std::string& title, const std::string& text) {
    OpenTextWindow* wnd = open("ui/OpenTextWindow", wnd_);
    if (!wnd) return nullptr;
    wnd->titleText->setText(title);
    wnd->msgText->setText(text);
    // As high as the text, for the list around it that scrolls.
    Rect& rect = Rect::of(*wnd->msgText->object());
    // The text has to be set before this, as the height is measured from it. The width stays as it
    // was.
    rect.setSize({rect.size().x, wnd->msgText->preferredHeight()});
    return wnd;
}

} // namespace game
