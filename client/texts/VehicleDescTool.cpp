/*
 * Looks up the texts on vehicles by id, with a category for each kind of text.
 */
#include "client/texts/VehicleDescTool.h"

#include "client/ui/windows/Window.h"

namespace game {

std::string VehicleDescTool::buildName(std::string_view id) {
    return textOf("vehiclenames", id);
}
std::string VehicleDescTool::buildDesc(std::string_view id) {
    return textOf("vehicledescs", id);
}
std::string VehicleDescTool::buildHistory(std::string_view id) {
    // Histories are in the category for characters, under the vehicle's id.
    return textOf("characterdescs", id);
}
std::string VehicleDescTool::buildStatus(const VehicleSchemaBase&, bool riding) {
    // Only `riding` decides; the vehicle is not read.
    return textOf("vehiclestatus", riding ? "riding" : "waiting");
}

} // namespace game
