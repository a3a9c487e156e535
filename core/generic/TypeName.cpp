#include "core/generic/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace game {

std::string typeName(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    const std::string full = name ? name.get() : type.name();
    return full.substr(full.rfind(':') + 1);
}

} // namespace game
