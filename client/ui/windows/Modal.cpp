/*
 * Keeps a stack of windows, of which the top one hangs under the active pivot and the others under
 * the inactive one. Show() parks what is there and pushes the new window with its former parent.
 * Close(), AllClose() and onFrame() take entries off and hand them to DoClose(), which moves the
 * window back, hides it and calls back. ShowLast() then brings up the new top, or turns the whole
 * object off once the stack is empty.
 */
#include "client/ui/windows/Modal.h"

#include <algorithm>
#include <utility>

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/Overlays.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Modal, Component, bg, inactivePivot, activePivot)

Modal* Modal::instance() {
    const WindowManager* const manager = WindowManager::instance();
    return manager ? manager->modal.get() : nullptr;
}

void Modal::onCreate() {
    GUIHelper::AddButtonHandler(bg, [this] { Close(); });
}

static void show(SceneObject& wnd, bool show) {
    auto* const widget = wnd.get<WidgetBase>();
    if (!widget) {
        wnd.setActive(show);
    } else if (show) {
        widget->Show(true);
    } else {
        widget->Close();
    }
}

// Puts all modal windows above the overlays if one of them belongs to an overlay, else below them.
static void takePlace(SceneObject& modal, const auto& entries) {
    const SceneObject* const overlays = Overlays::root();
    if (!overlays || overlays->parent() != modal.parent()) return;
    const bool isAbove =
        std::ranges::any_of(entries, [](const auto& entry) { return Overlays::around(entry.linked); });
    // One call serves both directions: the object takes the index of the overlays, and only if it
    // stands on the wrong side of them.
    if (isAbove != (modal.index() > overlays->index())) modal.setIndex(overlays->index());
}

void Modal::Show(SceneObject& wnd, SceneObject* linked, std::function<void()> onClose, bool resetPosition) {
    for (const ModalWnd& each : wnds_) {
        if (each.wnd) each.wnd->setParent(inactivePivot);
    }
    // The third value tells a window that never had a parent from one whose parent is destroyed
    // later: parentBackup is null for both.
    wnds_.push_back({&wnd, wnd.parent(), !wnd.parent(), linked, std::move(onClose)});
    takePlace(*object(), wnds_);
    Attention::comesUp(*object());
    object()->setActive(true);
    wnd.setParent(activePivot);
    show(wnd, true);
    if (!resetPosition) return;
    wnd.setLocalPosition({});
    wnd.setLocalScale(Vector3::one);
}

// Puts the window back where it was before. If that place is gone, the window is destroyed.
void Modal::DoClose(const ModalWnd& entry) {
    SceneObject* const wnd = entry.wnd;
    if (!wnd) return;
    const bool hasPlace = entry.parentBackup || entry.wasAtTop;
    if (hasPlace) wnd->setParent(entry.parentBackup);
    show(*wnd, false);
    if (!hasPlace) wnd->destroy();
    if (entry.onClose) entry.onClose();
}

void Modal::Close() {
    if (wnds_.empty()) return;
    const ModalWnd last = std::move(wnds_.back());
    // The entry leaves the stack before DoClose(), whose callback may itself show or close modal
    // windows.
    wnds_.pop_back();
    DoClose(last);
    ShowLast();
}

void Modal::ShowLast() {
    RemoveInvalids();
    takePlace(*object(), wnds_);
    if (!wnds_.empty()) wnds_.back().wnd->setParent(activePivot);
    object()->setActive(!wnds_.empty());
}

void Modal::AllClose() {
    // The list is emptied first, so a window that a callback shows meanwhile lands in a new one
    // and stays.
    for (const ModalWnd& each : std::exchange(wnds_, {})) DoClose(each);
    ShowLast();
}

void Modal::RemoveInvalids() {
    std::erase_if(wnds_, [](const ModalWnd& each) { return !each.wnd; });
}

void Modal::onFrame() {
    const auto isShown = [](const SceneObject* each) { return each && each->active(); };
    for (std::size_t i = 0; i < wnds_.size();) {
        if (isShown(wnds_[i].wnd) && isShown(wnds_[i].linked)) {
            ++i;
            continue;
        }
        // A copy, as the entry is erased before its callback runs. The index stays, for the next
        // entry has moved into its place.
        const ModalWnd gone = wnds_[i];
        wnds_.erase(wnds_.begin() + static_cast<std::ptrdiff_t>(i));
        DoClose(gone);
        ShowLast();
    }
}

} // namespace game
