#include "sync/XmlElement.h"

#include <algorithm>

#include "core/text/Format.h"

namespace game {

namespace {

bool isNameStart(char c) {
    return std::isalpha(static_cast<unsigned char>(c)) || c == '_' || c == ':' || c < 0;
}

bool isName(std::string_view text) {
    return !text.empty() && isNameStart(text[0]) && std::all_of(text.begin(), text.end(), [](char c) {
        return isNameStart(c) || std::isdigit(static_cast<unsigned char>(c)) || c == '-' || c == '.';
    });
}

std::string escaped(std::string_view text) {
    std::string result;
    for (const char c : text) {
        // Control characters too: a plain line break would be read as a blank.
        if (std::string_view("&<>\"").find(c) != std::string_view::npos || (c >= 0 && c < ' ')) {
            result += format("&#{0};", static_cast<int>(c));
        } else {
            result += c;
        }
    }
    return result;
}

} // namespace

void XmlElement::SetAttribute(std::string_view name, std::string value) {
    if (!isName(name)) throw ArgumentException(format("'{0}' is no name of an XML attribute.", name));
    attributes_[std::string(name)] = std::move(value);
}

std::string XmlElement::ToString() const {
    std::string text = "<" + name_;
    for (const auto& [name, value] : attributes_) text += " " + name + "=\"" + escaped(value) + "\"";
    return text + " />";
}

} // namespace game
