#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace game {

// Presses what a new player presses, from the title screen into the game, where nobody sees it: he is a
// guest, and takes the first of his characters or makes one.
class Guest : public Component {
public:
    bool isPlaying() const; // he is in a field
    // What the client tells him of a failure; empty while all goes well.
    std::string error() const;

    void onFrame() override;
};

} // namespace game
