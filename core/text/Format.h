#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

#include "core/text/NumberText.h"

namespace game {

template <class T>
struct EnumUtil;

// One value for a placeholder: a number, a text, a flag, a member of an enumeration (include EnumUtil.h) or
// an object with a ToString.
class FormatArg {
public:
    FormatArg(std::integral auto value) : number_(value), isNumber_(true) {}
    FormatArg(std::floating_point auto value) : number_(value), isNumber_(true) {}
    FormatArg(bool value) : text_(toText(value)) {}
    FormatArg(char value) : text_(1, value) {}
    FormatArg(const char* value) : text_(value) {}
    FormatArg(const void*) = delete;
    template <class T>
    requires std::convertible_to<const T&, std::string_view> FormatArg(const T& value)
        : text_(std::string_view(value)) {}
    template <class T>
    requires std::is_enum_v<T> FormatArg(T value) : text_(EnumUtil<T>::ToString(value)) {}
    template <class T>
    requires(!std::convertible_to<const T&, std::string_view> &&
             requires(const T& value) { value.ToString(); }) FormatArg(const T& value)
        : text_(value.ToString()) {}

    std::string text(std::string_view format) const { return isNumber_ ? number_.text(format) : text_; }

private:
    Decimal number_ = 0;
    std::string text_;
    bool isNumber_ = false;
};

// The text that "{0}" gives.
inline std::string toText(const FormatArg& value) {
    return value.text({});
}

std::string formatList(std::string_view format, std::initializer_list<FormatArg> args);

// Fills the places of a text: format("{0} of {1:F1}", 3, 2.5f) gives "3 of 2.5". A place may name a width
// ("{0,5}", negative for left) and a number format (see Decimal::text); "{{" and "}}" stand for braces.
// Throws FormatException when the format is malformed or names a value that is not there, so a format may
// come from outside.
template <class... Args>
std::string format(std::string_view format, const Args&... args) {
    return formatList(format, {FormatArg(args)...});
}

} // namespace game
