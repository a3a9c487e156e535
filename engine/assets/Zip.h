#pragma once

#include <string>
#include <string_view>

// Archives that everybody can open.
namespace game::Zip {

// An archive of one file, as small as can be. Without a password anybody reads it. Throws when it cannot be
// made.
std::string pack(const std::string& name, std::string_view content, const std::string& password = {});

} // namespace game::Zip
