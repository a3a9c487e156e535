/*
 * Builds the text of a ray from its two vectors, passing numberFormat to both.
 */
#include "core/math/Ray.h"

#include "core/text/Format.h"

namespace game {

std::string Ray::ToString(std::string_view numberFormat) const {
    return format("Origin: {0}, Dir: {1}", origin.ToString(numberFormat), direction_.ToString(numberFormat));
}

} // namespace game
