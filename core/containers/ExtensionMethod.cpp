/*
 * Turns text into an int32_t, testing for absence before it parses.
 */
#include "core/containers/ExtensionMethod.h"

#include "core/text/NumberText.h"

namespace game::ExtensionMethod {

int32_t ToInt(const Text& s) {
    return s.absent() ? 0 : parse<int32_t>(s);
}

} // namespace game::ExtensionMethod
