#pragma once

#include <string>

#include "core/containers/Dictionary.h"

namespace game {

// What requests say of a body of JSON.
class GameClientConfig {
public:
    static constexpr const char* ContentType = "application/json";
    inline static const Dictionary<std::string, std::string> Headers{{"Content-Type", ContentType}};
};

} // namespace game
