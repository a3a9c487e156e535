#pragma once

#include <functional>
#include <string>

#include "core/generic/Event.h"

namespace game {

class Texture;

// Pictures that hold many small ones. They have tags, since nobody knows where they lie until the game's data
// is there.
class SpriteAtlas {
public:
    using Answer = std::function<void(Texture& atlas)>;

    // Somebody shows a part of the one with that tag. The answer may come at once, later or never.
    inline static Event<const std::string& /*tag*/, const Answer&> requested;
};

} // namespace game
