#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Closes the window of its object as soon as that opens, while the operators want it so.
class ForceCloseWindow : public Component {
public:
    bool closeWidgetBase = true; // as the window closes itself; else the object is hidden,
    bool closeObject = false;    // if wanted
    bool showToast = false;      // that the content is locked

    void onEnable() override;
    COMPONENT
};

// Opens the window of its object again after it was closed, while the operators want it so.
class ForceOpenWindow : public Component {
public:
    bool openWidgetBase = true;  // as the window opens itself; else the object is shown,
    bool openObject = false;     // if wanted
    bool skipToast = false;      // what is told goes
    bool openCloseToggle = true; // only each other time, so that the player can close it at last

    void onDisable() override;
    COMPONENT

private:
    static Routine open(Ref<SceneObject> window, bool asWidget);

    bool doForceOpen_ = false;
};

} // namespace game
