#pragma once

#include <string>

namespace game {

// The account's link to the outside fan community.
struct FandomBoxInfo {
    std::string ggTag; // the player's tag there, without its "G-"
};

} // namespace game
