/*
 * Formats a column's time as a date; only a value held as uint32 passes, and an int32 is refused
 * rather than converted.
 */
#include "records/base/OperToolFormatAttribute.h"

#include "core/generic/Exception.h"
#include "core/time/TimeStringUtil.h"

namespace game {

std::string UTimeAttribute::Build(const DbValue& value) const {
    const auto* const usec = std::get_if<uint32_t>(&value);
    if (!usec) throw InvalidCastException("Specified cast is not valid.");
    return TimeStringUtil::ConvertToDateString(*usec);
}

} // namespace game
