#pragma once

#include <cstddef>
#include <cstdint>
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
    int32_t timeout = 0;  // milliseconds for all of it; 0: as long as the server is not silent
    std::size_t maxReply = 64 * 1024 * 1024; // bytes; a longer answer is an error
};

} // namespace game
