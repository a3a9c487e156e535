#pragma once

#include <string>

#include "core/containers/Dictionary.h"

namespace game {

// A request to a web address, ready to be sent.
struct WebRequest {
    std::string url;
    std::string method = "GET";
    Dictionary<std::string, std::string> headers;
    std::string body;
    bool useCache = true; // false: the answer is neither read from a cache nor stored in one
};

} // namespace game
