#pragma once

namespace game {

class MainUI;

// Something that waits until the interface can show it: one after the other, in the order in which they came.
class IPopupQueue {
public:
    virtual ~IPopupQueue() = default;
    // False: not yet. It is asked again in the next frame, and all behind it wait.
    virtual bool show(MainUI& ui) = 0;
    virtual void hide(MainUI& ui) = 0; // the player went back, or something more important comes
    virtual bool isCompleted(MainUI& ui) = 0;
};

} // namespace game
