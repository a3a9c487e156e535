/*
 * Shows a page on a surface in the window when the page program's file exists, and gives it to the
 * base class when there is no such file or no surface starts. Scripts reach only views that
 * already have a surface.
 */
#include "engine/screen/pages/WindowPages.h"

#include "engine/objects/Scenes.h"
#include "engine/screen/pages/PageSurface.h"

namespace game {

bool WindowPages::isAvailable() {
    return std::filesystem::exists(PageSurface::program());
}

void WindowPages::load(WebView& view) {
    PageSurface* const surface = isAvailable() ? PageSurface::on(view) : nullptr;
    if (!surface) return WebPages::load(view);
    if (!view.userAgent.empty()) surface->tell("agent", view.userAgent);
    surface->tell("load", view.address());
}

void WindowPages::runScript(WebView& view, const std::string& script) {
    if (PageSurface* const surface = PageSurface::of(view)) surface->tell("script", script);
}

void WindowPages::clearCookies() {
    const std::vector<PageSurface*> surfaces = Scenes::all<PageSurface>();
    for (PageSurface* surface : surfaces) surface->tell("forget");
    std::error_code ignored;
    // The folder is removed only while no surface is there to use it; a failure is passed over.
    if (surfaces.empty()) std::filesystem::remove_all(PageSurface::folder(), ignored);
}

} // namespace game
