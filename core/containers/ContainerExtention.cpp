/*
 * Raises the errors of the container templates, keeping text formatting and type names out of
 * their header.
 */
#include "core/containers/ContainerExtention.h"

#include "core/generic/Type.h"
#include "core/text/Format.h"

namespace game::internal {

void requireNotNegative(int32_t value, const char* name) {
    // Zero passes; -1 throws.
    if (value < 0) throw ArgumentException(format("{0} is negative: {1}", name, value));
}

void throwInvalidElement(const std::type_info& elementType) {
    throw Exception(format("Invalid type of list<{0}> element {1}", Type::named(elementType).fullName, ""));
}

} // namespace game::internal
