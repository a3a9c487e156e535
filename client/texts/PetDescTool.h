#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace game {

class MonsterInfo;
class PetSchemaBase;

// What players read of pets.
namespace PetDescTool {

std::string buildName(std::string_view id);
// What its owner calls it, or whose pet it is. Empty without either name.
std::string buildCustomName(std::string_view customName, std::string_view teamName);
std::string buildFullName(const PetSchemaBase& pet, std::string_view teamName); // both, on two lines
std::string buildDesc(const std::shared_ptr<MonsterInfo>& monster);             // what its skills do
std::string buildStatus(const PetSchemaBase& pet, bool riding);

} // namespace PetDescTool
} // namespace game
