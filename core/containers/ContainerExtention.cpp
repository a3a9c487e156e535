#include "core/containers/ContainerExtention.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

#include "core/text/Format.h"

namespace game::internal {

void requireNotNegative(int32_t value, const char* name) {
    if (value < 0) throw ArgumentException(format("{0} is negative: {1}", name, value));
}

void throwInvalidElement(const std::type_info& elementType) {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(elementType.name(), nullptr, nullptr, nullptr), &std::free);
    throw Exception(
        format("Invalid type of list<{0}> element {1}", name ? name.get() : elementType.name(), ""));
}

} // namespace game::internal
