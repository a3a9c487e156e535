#pragma once

#include <functional>

#include "engine/assets/Picture.h"
#include "engine/loop/Task.h"

namespace game {

// A picture of what the next frame shows, which holds up no frame: unlike Screen::photograph it draws nothing
// again, and comes some frames later. Without the interface it is what the cameras see. Empty without a
// window; a test says by Screen::photographer and Camera::photographer what there is to see. Its opacity
// means nothing.
class FramePicture {
public:
    static Answer<Picture> take(bool withInterface);

    // The window's.
    using Taker = std::function<void(bool withInterface, Answer<Picture> answer)>;
    inline static Taker taker;
};

} // namespace game
