/*
 * Runs a window and its child windows. Opening goes through openChild(), which has showChild()
 * hide the siblings that give way and show the window, then reports it to CloseBtn. Show() sets
 * the background, refreshes through WidgetBase and starts the fade-in effects; Close() hides the
 * window, reports that to CloseBtn and calls onClosed. Loops that show or hide children run over
 * copies of the list, because such calls can run code that changes it.
 */
#include "client/ui/windows/WidgetWindow.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/windows/Asker.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(IContentsButton, WidgetBase)
AUTHORED(WidgetWindow, WidgetBase, bgSprite, contentsBtns, widgetFadeInEffects, destroyOnClear, showCloseBtn,
         showCloseBtnLine)

std::string WidgetWindow::GetTitle() const {
    return LocalStringMgr::getString("windownames", type().name);
}

// --- Open and closed ---

// The background of the topmost window that is left once this one is hidden; null for none.
static Texture* pictureWithout(const WidgetWindow& hidden) {
    for (const auto& each : std::views::reverse(CloseBtn::windowList())) {
        if (each != &hidden && each->isActive() && each->bgSprite) return each->bgSprite;
    }
    return nullptr;
}

void WidgetWindow::Show(bool show) {
    if (show) {
        for (const auto& button : std::vector(contentsBtns)) {
            if (button) button->check();
        }
    } else {
        for (const auto& child : std::vector(_windows)) {
            if (child && child->isActive() && child->shouldBeClosedByOthers()) child->Show(false);
        }
    }
    auto* manager = bgSprite ? WindowManager::instance() : nullptr;
    // A window without a picture leaves the background as it is, also when it is hidden.
    if (manager) manager->setBg(show ? bgSprite.get() : pictureWithout(*this));
    WidgetBase::Show(show);
    if (!show) return;
    for (const auto& effect : std::vector(widgetFadeInEffects)) {
        if (effect) effect->Play();
    }
}

bool WidgetWindow::Close() {
    if (!object()->alive()) return true;
    // Read before the base hides the window, as onClosed is called only for one that was showing.
    const bool wasActive = isActive();
    if (!WidgetBase::Close()) return false;
    closed_ = true;
    CloseBtn::OnShowWindow(*this, false);
    // The function is copied, since the call may replace onClosed or destroy the window.
    if (const auto closed = onClosed; wasActive && closed) closed();
    return true;
}

void WidgetWindow::Invalidate() {
    WidgetBase::Invalidate();
    InvalidateImmediate();
}

void WidgetWindow::InvalidateImmediate() {
    std::erase(_windows, nullptr);
    for (const auto& child : std::vector(_windows)) {
        // The child's Invalidate() does the same for its own children, so the mark travels down
        // the open windows and stops at a hidden one.
        if (child && child->isActive()) child->Invalidate();
    }
}

bool WidgetWindow::isOpened(bool checkOnlyFront) const {
    return isActive() || (!checkOnlyFront && CloseBtn::isInOpenedList(this));
}

void WidgetWindow::Destroy() {
    if (!object()->alive()) return;
    SceneObject* above = object()->parent();
    if (auto* window = above ? above->get<WidgetWindow>() : nullptr) std::erase(window->_windows, this);
    object()->destroy();
}

// --- Its children ---

const std::vector<Ref<WidgetWindow>>& WidgetWindow::windows() {
    // The old flag is returned, so the children are scanned in the first call only. Those that
    // come later must be added through addChildWindow().
    if (!std::exchange(listed_, true)) {
        for (SceneObject* child : object()->children()) {
            if (auto* window = child->get<WidgetWindow>()) _windows.push_back(window);
        }
    }
    std::erase(_windows, nullptr);
    return _windows;
}

void WidgetWindow::addChildWindow(WidgetWindow* window) {
    const auto& all = windows();
    if (std::find(all.begin(), all.end(), window) == all.end()) _windows.push_back(window);
}

WidgetWindow* WidgetWindow::getWindow(const ComponentType& type, std::string_view name) {
    for (const auto& child : windows()) {
        // A class derived from the given one does not match, while an empty name fits every
        // object.
        if (&child->type() == &type && child->object()->name.starts_with(name)) return child;
    }
    return nullptr;
}

WidgetWindow* WidgetWindow::getOpened(const WidgetWindow* except) {
    for (const auto& child : windows()) {
        if (child != except && child->isActive()) return child;
    }
    return nullptr;
}

void WidgetWindow::showChild(WidgetWindow& window, bool hideItsClass) {
    if (window.closeOthers()) {
        for (const auto& other : std::vector(windows())) {
            if (!other || other == &window || !other->isActive()) continue;
            // Without hideItsClass, other windows of the same class stay open beside it.
            if (!hideItsClass && &other->type() == &window.type()) continue;
            if (other->shouldBeClosedByOthers()) other->Show(false);
        }
    }
    window.Show(true);
}

void WidgetWindow::openChild(WidgetWindow& window, bool hideItsClass, bool applyCloseBtn) {
    window.closed_ = false;
    Asker::turnAway(window);
    Attention::comesUp(*window.object());
    FrameLoop::guarded(window.type().name.c_str(), [&] { showChild(window, hideItsClass); });
    if (!applyCloseBtn) return;
    CloseBtn::OnShowWindow(window, true);
    // If the window closes itself during its refresh, Close() reports that before the opening is
    // reported above. Repeating it makes the closing the last word.
    if (window.closed_) CloseBtn::OnShowWindow(window, false); // meanwhile: what it has hidden comes back
}

void WidgetWindow::openChildWindow(WidgetWindow* window, std::any newParam, std::any newParamEx,
                                   bool applyCloseBtn) {
    if (!window) return;
    // Both parameters are set before the window is shown, as its refresh may read them.
    // OnPostShow() follows even if the window has closed meanwhile.
    window->param = std::move(newParam);
    window->paramEx = std::move(newParamEx);
    openChild(*window, true, applyCloseBtn);
    window->OnPostShow();
}

// Finds the child by its class. Unlike the overload above, it keeps others of that class open,
// leaves paramEx as it was and does not call OnPostShow().
WidgetWindow* WidgetWindow::openChildWindow(const ComponentType& type, std::any newParam,
                                            bool applyCloseBtn) {
    WidgetWindow* window = getWindow(type);
    if (!window) return nullptr;
    window->param = std::move(newParam);
    openChild(*window, false, applyCloseBtn);
    return window;
}

void WidgetWindow::closeChildAll() {
    for (const auto& child : std::vector(windows())) {
        // Goes through Show() and not Close(), so the report to CloseBtn and the call of onClosed
        // that Close() makes are left out.
        if (child && child->isActive()) child->Show(false);
    }
}

void WidgetWindow::SetActiveChild(WidgetBase& child, bool show) {
    if (show == child.isActive()) {
        // With nothing to switch, the child is still refreshed, even one that is hidden and stays
        // so.
        child.DoInvalidate();
    } else if (show) {
        child.Show(true);
    } else {
        child.Close();
    }
}

void WidgetWindow::DestroyOnClear() {
    for (const auto& child : std::vector(windows())) {
        if (!child || !child->destroyOnClear) continue;
        child->object()->setActive(false);
        // Checked again, because deactivating the child runs handlers that may already have
        // destroyed it.
        if (child) child->Destroy();
    }
}

} // namespace game
