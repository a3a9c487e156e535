#include "core/containers/ExtensionMethod.h"

#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"

namespace game::ExtensionMethod {

namespace {

bool isInteger(std::string_view text) {
    text = trim(text);
    if (text.starts_with('-') || text.starts_with('+')) text.remove_prefix(1);
    return !text.empty() && text.find_first_not_of("0123456789") == std::string_view::npos;
}

} // namespace

int32_t ToInt(const Text& s) {
    if (s.absent()) return 0;
    int32_t value = 0;
    if (tryParse(s, value)) return value;
    if (isInteger(s)) throw OverflowException("Value was either too large or too small for an Int32.");
    throwUnreadableNumber(s);
}

} // namespace game::ExtensionMethod
