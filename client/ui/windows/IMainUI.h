#pragma once

#include "engine/objects/Ref.h"

namespace game {

// What the windows ask of the interface around them, which is there while a character is in the game.
class IMainUI {
public:
    inline static Ref<IMainUI> instance;

    // It is being put away: what closes now uncovers nothing.
    virtual bool isClearing() const = 0;
    // The last window has closed.
    virtual void openMainMenu() = 0;
    // Lets what is bright in the interface glow.
    virtual void enableBloomToUICamera(bool /*enable*/) {}

protected:
    ~IMainUI() = default;
};

} // namespace game
