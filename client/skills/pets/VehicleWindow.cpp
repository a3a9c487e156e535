/*
 * Closes the window of vehicles when the last one has run out, and ends an open sale whenever the
 * window is left.
 */
#include "client/skills/pets/VehicleWindow.h"

#include "client/news/PeriodItemManager.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(VehicleWindow, CompanionWindowBase, desc)

void VehicleWindow::onEnable() {
    listen(PeriodItemManager::processEndPeriod_Vehicle, [this] {
        processEndPeriodCheck();
        if (!mine().hasVehicle()) Close();
    });
}

bool VehicleWindow::Close() {
    // Here one call closes both the sale and the window, whereas PetWindow takes one call for
    // each.
    if (auto* const selling = sale(); selling && selling->isActive()) selling->Close();
    return CompanionWindow::Close();
}

} // namespace game
