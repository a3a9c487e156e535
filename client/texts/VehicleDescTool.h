#pragma once

#include <string>
#include <string_view>

namespace game {

class VehicleSchemaBase;

// What players read of vehicles.
namespace VehicleDescTool {

std::string buildName(std::string_view id);
std::string buildDesc(std::string_view id);
std::string buildHistory(std::string_view id);
std::string buildStatus(const VehicleSchemaBase& vehicle, bool riding);

} // namespace VehicleDescTool
} // namespace game
