#pragma once

#include <string>

#include "client/platform/AppHelper.h"
#include "engine/objects/Component.h"

namespace game {

// Presses what a new player presses, from the title screen into the game, where nobody sees it: he is a
// guest, and takes the first of his characters or makes one.
class Guest : public Component {
public:
    bool isPlaying() const; // he is in a field
    // What the client tells him of a failure; empty while all goes well.
    std::string error() const;
    // Ends the program. A player would be asked first, and nobody is here to answer.
    static void leave() { AppHelper::Quit(); }

    void onFrame() override;

private:
    void writeName();

    int32_t names_ = 0; // that he has tried
};

} // namespace game
