#pragma once

#include <string>
#include <typeinfo>

namespace game {

// The type's own name, without namespace and class: "GradeType". For messages: what is stored or looked up
// has a name of its own.
std::string typeName(const std::type_info& type);

} // namespace game
