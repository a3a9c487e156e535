/*
 * Shows or hides badges by how much waits behind them. A badge registers once with whatever can
 * change its number; each Invalidate then counts anew through count(), which gives 0 while the
 * content is locked, and sets icon and label. A menu's badge gathers the badges in its tree,
 * registers itself wherever they do and shows their sum.
 */
#include "client/news/badges/NotifierWidget.h"

#include "client/ui/buttons/ContentLocks.h"
#include "core/text/Format.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NotifierWidget, INotifierWidget, types, content, optional(notifyIcon), optional(tmp_countLabel))
AUTHORED(MenuNotifierWidget, NotifierWidget, optional(childParent))

void NotifierWidget::Register() {
    // The flag is set first, as a menu may register a badge before its own onStart does so again.
    if (std::exchange(registered_, true)) return;
    DoRegister(*this);
    Invalidate();
}
void NotifierWidget::DoRegister(NotifierWidget& other) {
    for (const NotifyType type : types) NotifierManager::RegisterWidget(type, other);
}
void NotifierWidget::onEnable() {
    if (registered_) Invalidate();
}

int32_t NotifierWidget::count() {
    return content == ContentType::None || ContentLocks::isOpen(content) ? Check() : 0;
}

void NotifierWidget::Invalidate() {
    const int32_t waiting = count();
    (notifyIcon ? notifyIcon.get() : object())->setActive(waiting > 0);
    if (tmp_countLabel) tmp_countLabel->setText(toText(waiting));
}
void NotifierWidget::SetOff() {
    (notifyIcon ? notifyIcon.get() : object())->setActive(false);
}

// --- Of a whole menu ---

const std::vector<Ref<NotifierWidget>>& MenuNotifierWidget::childs() {
    if (!childs_.empty()) return childs_;
    const SceneObject& menu = childParent ? *childParent : *object();
    for (NotifierWidget* const each : menu.allInTree<NotifierWidget>(true)) {
        // Without this test Check() would count itself without end.
        if (each != this) childs_.emplace_back(each);
    }
    return childs_;
}

void MenuNotifierWidget::Register() {
    // Children may be hidden and not started yet, so the menu registers them itself. Then each one
    // enters the menu where it listens, and a change there redraws both.
    if (registered()) return;
    for (const auto& each : childs()) {
        if (!each) continue;
        each->Register();
        each->DoRegister(*this);
    }
    NotifierWidget::Register();
}

int32_t MenuNotifierWidget::Check() {
    int32_t sum = 0;
    // Asks count() and not Check(), so that locked children add nothing.
    for (const auto& each : childs()) sum += each ? each->count() : 0;
    return sum;
}

void MenuNotifierWidget::onEnable() {
    start(refreshEachMinute());
}
Routine MenuNotifierWidget::refreshEachMinute() {
    for (;;) {
        NotifierManager::Notify(NotifyType::Mission); // nobody tells that he has played long enough
        Invalidate();
        for (const auto& each : childs()) {
            if (each) each->Invalidate();
        }
        co_await seconds(60);
    }
}

} // namespace game
