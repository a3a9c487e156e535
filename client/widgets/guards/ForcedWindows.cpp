/*
 * Two guards act on the window of their own object, each behind a flag of the server status: one
 * closes it on being enabled, the other opens it again after being disabled. Without an
 * initialized version check, both do nothing.
 */
#include "client/widgets/guards/ForcedWindows.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ForceCloseWindow, Component, closeWidgetBase, closeObject, showToast)
AUTHORED(ForceOpenWindow, Component, openWidgetBase, openObject, skipToast, openCloseToggle)

static bool isWanted(bool ServerInfo::*setting) {
    const VersionCheckModule* const module = VersionCheckModule::Instance;
    return module && module->Initialized() && VersionCheckModule::serverstatus().ServerInfo.*setting;
}

void ForceCloseWindow::onEnable() {
    if (!isWanted(&ServerInfo::UseForceCloseWindow)) return;
    auto* const widget = closeWidgetBase ? object()->get<WidgetBase>() : nullptr;
    // A close that is refused, or that leaves the object active, is followed by hiding the object
    // directly.
    const bool isClosed = widget && widget->Close() && !object()->activeSelf();
    if (!isClosed && (closeWidgetBase || closeObject)) object()->setActive(false);
    if (showToast) Toast::ShowMsg(Toast::Key("contents.locked.lock"));
}

void ForceOpenWindow::onDisable() {
    if (!isWanted(&ServerInfo::UseForceOpenWindow)) return;
    // Flips at each disabling: with openCloseToggle the first closing is undone, the second stays,
    // the third is undone again.
    doForceOpen_ = !doForceOpen_;
    if (skipToast) Toast::SkipToast();
    const bool opens = doForceOpen_ || !openCloseToggle;
    if (opens && (openWidgetBase || openObject)) GlobalRoutine::Get(open(object(), openWidgetBase));
}
Routine ForceOpenWindow::open(Ref<SceneObject> window, bool asWidget) {
    co_await nextFrame();
    // A frame has passed since the window was disabled, so it may have been destroyed meanwhile.
    if (!window || !window->alive()) co_return;
    auto* const widget = asWidget ? window->get<WidgetBase>() : nullptr;
    widget ? widget->Show(true) : window->setActive(true);
}

} // namespace game
