/*
 * Shows a short notice in a single instance that is hidden and used again, not destroyed. Show()
 * fills it and turns it on; the button or the enter key leads to Close(), which turns it off and
 * calls back.
 */
#include "client/ui/messages/NoticeWindow.h"

#include "client/app/helpers/Singleton.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(NoticeWindow, Component, Notice_Label, Btn_Ok)

static Singleton<NoticeWindow> holder(SingletonFindOption::FindOnce, SingletonCreateOption::LoadTemplate,
                                      "UI/NoticeWindow");

void NoticeWindow::bare() {
    auto& canvas = object()->need<Canvas>();
    // Above the 900 of PopupWindow, so a notice covers those windows.
    canvas.sortingOrder = 950;
    canvas.reference = {1280, 720};
    auto* shade = SceneObject::create("shade", object());
    shade->add<Image>()->style = "shade";
    Rect::of(*shade).place("left 0 right 0 top 0 bottom 0");
}

void NoticeWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Ok, [this] { Close(); });
    object()->add<EnterKey>()->buttons = {Btn_Ok};
}

void NoticeWindow::Show(const std::string& msg, NoticeWindowCloseCallback callback, NoticeType) {
    NoticeWindow* notice = holder.GetInstance();
    // A notice that comes while one is shown is dropped, and its callback is never called.
    if (!notice || notice->shown_) return;
    notice->shown_ = true;
    notice->callback_ = std::move(callback);
    notice->Notice_Label->setText(msg);
    notice->object()->setActive(true);
}

void NoticeWindow::Close() {
    shown_ = false;
    object()->setActive(false);
    // Runs after shown_ is cleared, so the callback can show the next notice.
    if (const auto callback = std::exchange(callback_, nullptr)) callback();
}

} // namespace game
