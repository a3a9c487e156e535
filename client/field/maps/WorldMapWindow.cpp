/*
 * Joins the map of the world with the map of one field. A click on a point comes back through
 * onPointClicked to ShowFieldInfo, which sets the field in regionMap. Show either takes a new
 * field from the parameters or, without one, refreshes what was there before.
 */
#include "client/field/maps/WorldMapWindow.h"

#include "client/field/maps/RegionMapWindow.h"
#include "client/field/maps/WorldMapWidget.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldData.h"
#include "engine/device/Input.h"

namespace game {

AUTHORED(WorldMapWindow, WidgetWindow, worldmap, regionMap, optional(Tab_world))

constinit Event<> WorldMapWindow::toggled;

void WorldMapWindow::onCreate() {
    worldmap->onPointClicked = [this](const std::string& fieldId, bool initShow, const Vector3&) {
        // Show has to come before ShowFieldInfo: it hides the map of an open field, and the Set
        // that follows brings it up.
        if (!regionMap->isActive()) regionMap->Show(true); // until now the player only looked for a field
        ShowFieldInfo(fieldId, initShow);
    };
    if (Tab_world) Tab_world->callback = [this](TabMenu&) { ShowFieldInfo("", true); };
}

void WorldMapWindow::Show(bool show) {
    WidgetWindow::Show(show);
    toggled();
    if (!show) return;
    if (!param.has_value() && regionMap->fieldData()) return refreshRegion();
    const auto fieldId = getParam<std::string>();
    const bool onlyLooks = !fieldId.empty() && fieldId == getParamEx<std::string>();
    // Both are read before they are cleared. Cleared they must be, so that a later Show without a
    // parameter comes to refreshRegion.
    param.reset();
    paramEx.reset();
    worldmap->Select(fieldId);
    if (onlyLooks) regionMap->Show(false);
    ShowFieldInfo(fieldId, !onlyLooks);
}

// Another window has covered it. What the player has chosen before is still there, but the hero may be
// elsewhere and have other warp points.
void WorldMapWindow::refreshRegion() {
    // Set would also bring up a map that Show has hidden, so it is called only for a visible one.
    // The warp points are refreshed in either case.
    if (regionMap->minimap->isActive()) regionMap->Set(regionMap->fieldData()->id, true);
    regionMap->DoInvalidate();
}

void WorldMapWindow::ShowFieldInfo(const std::string& fieldId, bool initShow) {
    if (!fieldId.empty()) {
        regionMap->Set(fieldId, true);
        if (initShow) regionMap->Show(true);
    }
    Invalidate();
}

void WorldMapWindow::DoInvalidate() {
    worldmap->Invalidate();
}

void WorldMapWindow::onFrame() {
    if (Attention::wentDown(Key::m)) {
        Input::use(Key::m);
        Close();
    }
    WidgetWindow::onFrame();
}

} // namespace game
