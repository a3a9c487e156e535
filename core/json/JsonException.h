#pragma once

#include <string>
#include <string_view>

#include "core/generic/Exception.h"

namespace game {

// A JSON text is malformed or does not fit what is read from it. The message ends with the place.
class JsonException : public FormatException {
public:
    // "{0}" in the problem stands for the value, a piece of the text.
    JsonException(std::string_view problem, std::string_view value, int line, int position);

    // The message without any piece of the text, for texts that may hold secrets.
    const std::string& withoutValue() const { return withoutValue_; }

private:
    std::string withoutValue_;
};

} // namespace game
