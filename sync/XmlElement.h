#pragma once

#include <string>
#include <string_view>

#include "core/containers/Dictionary.h"

namespace game {

// An element of an XML document that holds nothing but attributes.
class XmlElement {
public:
    explicit XmlElement(std::string name) : name_(std::move(name)) {}

    // Replaces the attribute where it is already there. Throws ArgumentException for a name that XML does not
    // allow.
    void SetAttribute(std::string_view name, std::string value);

    // <Item id="7" name="a &#38; b" />
    std::string ToString() const;

private:
    std::string name_;
    Dictionary<std::string, std::string> attributes_;
};

} // namespace game
