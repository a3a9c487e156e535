#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/text/WebRequest.h"

namespace game {

// The fields of a post, in order. As soon as there is a file it is sent in parts, else URL-encoded.
class WebForm {
public:
    WebForm& add(std::string key, std::string value);
    // The bytes as a file of this name. The type is that of HTTP: "image/png".
    WebForm& addFile(std::string key, std::string fileName, std::string type, std::string bytes);
    WebForm& inParts() { // also without a file
        isInParts_ = true;
        return *this;
    }

    // Headers and a time-out may still be added to it.
    WebRequest post(std::string url) const;

private:
    struct Field {
        std::string key, value;
        std::string fileName, type; // empty for a text
    };
    std::string encoded() const;
    std::string parts(std::string_view boundary) const;

    std::vector<Field> fields_;
    bool isInParts_ = false;
};

} // namespace game
