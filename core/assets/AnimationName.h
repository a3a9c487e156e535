#pragma once

#include <string>

namespace game {

// An animation by its name.
struct AnimationName {
    std::string name;
};

} // namespace game
