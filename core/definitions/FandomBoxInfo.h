#pragma once

#include <string>

namespace game {

// The fan-community tag that an account is linked to.
struct FandomBoxInfo {
    std::string ggTag;
};

} // namespace game
