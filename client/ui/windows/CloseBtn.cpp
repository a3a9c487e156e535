/*
 * Keeps the stack of open windows and one shared button that closes the top one. OnShowWindow
 * updates the stack, then the button, its line and its title. After a close, uncover brings back
 * what lay below, or the main menu when the stack is empty.
 */
#include "client/ui/windows/CloseBtn.h"

#include <algorithm>
#include <utility>

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/InnerPanel.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

constinit std::vector<Ref<WidgetWindow>> CloseBtn::_windowList;

AUTHORED(CloseBtn, WidgetBase, titleText, line)

CloseBtn* CloseBtn::instance() {
    if (!_instance) _instance = Scenes::find<CloseBtn>(true);
    return _instance;
}

void CloseBtn::onStart() {
    GUIHelper::AddButtonAndAddListener(object(), [] { DoClick(); });
}

// --- The stack ---

const std::vector<Ref<WidgetWindow>>& CloseBtn::windowList() {
    // Windows that were destroyed leave empty entries; callers may use the rest without a check.
    std::erase(_windowList, nullptr);
    return _windowList;
}

bool CloseBtn::isInOpenedList(const WidgetWindow* window) {
    return window && std::ranges::find(_windowList, window) != _windowList.end();
}

WidgetWindow* CloseBtn::getLastActive() {
    const auto& all = windowList();
    const auto last = std::find_if(all.rbegin(), all.rend(), [](auto& each) { return each->isActive(); });
    return last == all.rend() ? nullptr : last->get();
}

void CloseBtn::OnShowWindow(WidgetWindow& window, bool show) {
    if (window.showCloseBtn || window.shouldBeOnCloseBtnList()) {
        const bool listed = isInOpenedList(&window);
        if (show && !listed) _windowList.push_back(&window);
        // Closing a window that is not on the stack leaves button and windows as they are.
        if (!show && !listed) return;
        if (!show) std::erase(_windowList, &window);
    }
    const auto& all = windowList();
    // A window just shown decides about the button, even if it is not listed or kept a lower
    // place.
    const WidgetWindow* top = show ? &window : all.empty() ? nullptr : all.back().get();
    if (CloseBtn* button = instance()) {
        SetShouldShow(top && top->showCloseBtn);
        button->line->setActive(top && top->showCloseBtnLine);
        if (_shouldShow) button->titleText->setText(top->GetTitle());
    }
    if (!show && IMainUI::instance && !IMainUI::instance->isClearing()) uncover();
}

void CloseBtn::uncover() {
    // A copy, so that the loop holds even if Show changes the stack.
    const auto all = windowList();
    if (all.empty()) return IMainUI::instance->openMainMenu();
    // Goes down to the nearest window that closes others, or to the lowest. With A, B, C listed
    // and only B closing others, B and C are shown and A stays hidden.
    auto from = all.end() - 1;
    while (from != all.begin() && !(*from)->closeOthers()) --from;
    for (; from != all.end(); ++from) {
        if (!*from || (*from)->isActive()) continue;
        (*from)->object()->toLast(); // as they are listed, so that the button closes what is seen
        (*from)->Show(true);
    }
}

bool CloseBtn::DoClick() {
    if (windowList().empty()) return false;
    WidgetWindow& top = *_windowList.back();
    // An inner panel closes first; the window itself goes with the next press.
    if (!InnerPanel::closeLast(*top.object())) top.Close();
    return true;
}

void CloseBtn::Clear() {
    // The stack is emptied before the windows are hidden, so OnShowWindow finds none of them
    // listed and uncovers nothing.
    for (const auto& window : std::exchange(_windowList, {})) {
        if (window) window->Show(false);
    }
    SetShouldShow(false);
}

// --- The button ---

void CloseBtn::refresh() {
    // Two separate flags: Show after Hide brings the button back only if the top window still
    // wants it.
    if (CloseBtn* button = instance()) button->object()->setActive(_shouldShow && !_hidden);
}

void CloseBtn::SetShouldShow(bool show) {
    _shouldShow = show;
    refresh();
}
void CloseBtn::Hide() {
    _hidden = true;
    refresh();
}
void CloseBtn::Show() {
    _hidden = false;
    refresh();
}

void CloseBtn::ActiveWindowTitle(bool active) {
    if (CloseBtn* button = instance()) button->titleText->object()->setActive(active);
}

} // namespace game
