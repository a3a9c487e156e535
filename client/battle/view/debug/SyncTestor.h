#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Stands where the server has a monster. Developers put it into a scene by hand.
class SyncTestor : public Component {
public:
    uint64_t monsterUid = 0;
    float refreshDelay = 1; // seconds between two questions

    void onStart() override { start(ask()); }
    COMPONENT

private:
    Routine ask();
};

} // namespace game
